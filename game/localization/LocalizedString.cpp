#include "game/localization/LocalizedString.h"

#include <string_view>
#include <utility>

#include "game/localization/LocalizationManager.h"

const std::string& LocalizedString::GetLocalizedString() const {
    if (!LocalizationManager::Instance) return en;
    const std::pair<std::string_view, const std::string&> texts[] = {{"fr", fr}, {"pt", pt}, {"de", de}, {"ja", ja},
                                                                     {"es", es}, {"ru", ru}, {"it", it}, {"nl", nl},
                                                                     {"tr", tr}, {"pl", pl}, {"ko", ko}};
    for (const auto& [code, text] : texts)
        if (code == LocalizationManager::Instance->currentLanguageCode) return Fallback(text);
    return en;
}
