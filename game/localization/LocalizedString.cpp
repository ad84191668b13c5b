#include "game/localization/LocalizedString.h"

#include <string_view>
#include <utility>

#include "game/foundation/constants/Languages.h"
#include "game/localization/LocalizationManager.h"

namespace Code = Constants::LanguageCodes;

const std::string& LocalizedString::GetLocalizedString() const {
    if (!LocalizationManager::Instance) return en;
    const std::pair<std::string_view, const std::string&> texts[] = {
        {Code::FRENCH, fr},  {Code::PORTUGUESE, pt}, {Code::GERMAN, de},  {Code::JAPANESE, ja},
        {Code::SPANISH, es}, {Code::RUSSIAN, ru},    {Code::ITALIAN, it}, {Code::DUTCH, nl},
        {Code::TURKISH, tr}, {Code::POLISH, pl},     {Code::KOREAN, ko}};
    for (const auto& [code, text] : texts)
        if (code == LocalizationManager::Instance->currentLanguageCode) return Fallback(text);
    return en;
}
