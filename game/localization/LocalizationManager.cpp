#include "game/localization/LocalizationManager.h"

#include <map>

#include "game/foundation/Culture.h"

Culture LocalizationManager::GetCultureInfo() const {
    static const std::map<std::string, const char*> cultures = {
        {"en", "en-US"}, {"fr", "fr-FR"}, {"pt", "pt-BR"}, {"de", "de-DE"}, {"ja", "ja-JP"}, {"es", "es-ES"},
        {"ru", "ru-RU"}, {"it", "it-IT"}, {"nl", "nl-NL"}, {"tr", "tr-TR"}, {"pl", "pl-PL"}, {"ko", "ko-KR"}};
    const auto found = cultures.find(currentLanguageCode);
    return {found == cultures.end() ? "en-US" : found->second};
}
