/*
 * Keeps the player's language and carries out a change of it. All lookups go through LocaleInfos,
 * which ties a stored id to a name, a code and a culture, and English stands in where a lookup
 * finds nothing usable. ChangeLanguage sets the current code and the profile at once and then
 * starts SetLanguageRoutine, which waits, checks that the language has tables, and only then saves
 * the id, switches the strings and reports completion.
 */
#include "game/localization/LocalizationManager.h"

#include <algorithm>

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Attribution.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/foundation/Culture.h"
#include "game/foundation/Persist.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Languages.h"
#include "game/localization/LocalizationHelper.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"

COMPONENT(LocalizationManager);

namespace {

using LocaleInfo = LocalizationManager::LocaleInfo;

namespace Name = Constants::LanguageNames;
namespace Code = Constants::LanguageCodes;

// The ids are written to the preferences, so an id in use must not pass to another language. The
// codes are in small letters because lookups lower their input first.
constexpr LocaleInfo LocaleInfos[] = {
    {0, Name::ENGLISH, Code::ENGLISH, "en-US"},       {1, Name::FRENCH, Code::FRENCH, "fr-FR"},
    {2, Name::PORTUGUESE, Code::PORTUGUESE, "pt-BR"}, {3, Name::GERMAN, Code::GERMAN, "de-DE"},
    {4, Name::JAPANESE, Code::JAPANESE, "ja-JP"},     {5, Name::SPANISH, Code::SPANISH, "es-ES"},
    {6, Name::RUSSIAN, Code::RUSSIAN, "ru-RU"},       {7, Name::ITALIAN, Code::ITALIAN, "it-IT"},
    {8, Name::DUTCH, Code::DUTCH, "nl-NL"},           {9, Name::TURKISH, Code::TURKISH, "tr-TR"},
    {10, Name::POLISH, Code::POLISH, "pl-PL"},        {11, Name::KOREAN, Code::KOREAN, "ko-KR"},
};
// Taken by position, so English has to remain the first entry.
constexpr LocaleInfo English = LocaleInfos[0];

// One search for ids, names and codes alike. Value is deduced from the field alone, which lets a
// std::string be passed where the field is a string_view. The result is a copy whose views point
// at constants, so it may outlive the argument.
template <class Value>
std::optional<LocaleInfo> Find(Value LocaleInfo::* field, std::type_identity_t<Value> value) {
    const auto found = std::ranges::find(LocaleInfos, value, field);
    return found == std::end(LocaleInfos) ? std::nullopt : std::optional(*found);
}

std::string InSmallLetters(std::string_view text) {
    std::string small(text);
    for (char& letter : small) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return small;
}

// Does nothing while the server data or its profile is not there yet.
void NoteInProfile(std::string_view code) {
    if (ServerDataConfig::Data() && ServerDataConfig::Data()->UserProfileData)
        ServerDataConfig::Data()->UserProfileData->Language = std::string(code);
}

}

void LocalizationManager::OnCreate() {
    // An object that Persist turns down is destroyed before it reads the saved choice.
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    // Without a saved choice the code stays "en"; the device's language is not consulted here.
    if (Preferences::Has(StaticData::Localization))
        currentLanguageCode = GetLanguageCode(Preferences::GetInt(StaticData::Localization));
}

Culture LocalizationManager::GetCultureInfo() const {
    return {std::string(Find(&LocaleInfo::Code, currentLanguageCode).value_or(English).CultureName)};
}

// ---- The languages ----

std::optional<LocaleInfo> LocalizationManager::TryGetLocaleInfo(int languageId) { return Find(&LocaleInfo::Id, languageId); }

std::string LocalizationManager::GetLanguageCode(int languageId) {
    return std::string(TryGetLocaleInfo(languageId).value_or(English).Code);
}

std::string LocalizationManager::GetLanguageName(int languageId) {
    const auto locale = TryGetLocaleInfo(languageId);
    return std::string(locale ? locale->Name : "Language not found");
}

int LocalizationManager::GetLanguageIdFromDeviceCode(std::string_view code) {
    const auto locale = Find(&LocaleInfo::Code, InSmallLetters(code));
    return locale ? locale->Id : -1;
}

std::string LocalizationManager::GetLanguageNameFromDeviceCode(std::string_view code) {
    const int id = GetLanguageIdFromDeviceCode(code);
    return id < 0 ? "Unknown" : GetLanguageName(id);
}

// ---- The device's language ----

std::string LocalizationManager::GetDeviceLanguageCode() { return NormalizeAndValidateLanguageCode(Device::Facts().Language); }

std::string LocalizationManager::NormalizeAndValidateLanguageCode(const std::string& code) {
    // Only the first two letters count: "pt-BR" becomes "pt", which is known, and is returned in
    // that form.
    const std::string language = InSmallLetters(code.substr(0, 2));
    if (GetLanguageIdFromDeviceCode(language) >= 0) return language;
    // An unknown code is logged, both whole and shortened, before English takes its place. An
    // empty one goes to English without an event.
    if (!code.empty())
        AnalyticsSDK::LogActivityEvent(
            Constants::AnalyticsEvents::DEV_EVENT,
            {.kingdom = "NormalizeAndValidateLanguageCode", .phylum = code, .analyticsClass = language});
    return std::string(English.Code);
}

std::string LocalizationManager::MapSystemLanguageToCode(std::string_view systemLanguage) {
    if (const auto locale = Find(&LocaleInfo::Name, systemLanguage)) return std::string(locale->Code);
    // A name that is not in the list is cut to its first two letters, so "Swedish" gives "sw".
    // Callers that need one of the game's languages have to check the result.
    return InSmallLetters(systemLanguage.size() < 2 ? English.Code : systemLanguage.substr(0, 2));
}

void LocalizationManager::SetAppsFlyerDeviceLanguage() try {
    // The device code has already been validated, so this is the name of a language in the list
    // and not "Unknown".
    const std::string name = GetLanguageNameFromDeviceCode(GetDeviceLanguageCode());
    Attribution::SetCurrentDeviceLanguage(name);
    // Logged with the event to tell whether the language was set before or after the start.
    const bool hasStarted = AppsFlyerManager::Instance && AppsFlyerManager::Instance->hasAppsFlyerStarted;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::APPSFLYER_DEVICE_LANGUAGE_SET,
                                   {.kingdom = name, .phylum = hasStarted ? "True" : "False"});
} catch (...) {
    AnalyticsSDK::LogException("LocalizationManager.SetAppsFlyerDeviceLanguage");
}

// ---- The change ----

void LocalizationManager::ChangeLanguage(const std::string& code, bool updatePlayerPrefs, std::function<void()> onComplete) try {
    // An unknown code has the id -1, which must not be saved; it becomes 0 for English. "DE" is
    // found as 3.
    const int known = GetLanguageIdFromDeviceCode(code), id = known < 0 ? English.Id : known;
    if (updatePlayerPrefs) Preferences::SetInt(StaticData::Localization, id);
    // Set before the routine starts, so that whoever asks during the wait gets the new language.
    currentLanguageCode = known < 0 ? English.Code : code;
    NoteInProfile(currentLanguageCode);
    SetLanguage(id, std::move(onComplete));
} catch (...) {
    AnalyticsSDK::LogException("LocalizationManager.ChangeLanguage");
}

void LocalizationManager::SetLanguage(int languageId, std::function<void()> onComplete) {
    Run(SetLanguageRoutine(languageId, std::move(onComplete)));
}

Task<> LocalizationManager::SetLanguageRoutine(int languageId, std::function<void()> onComplete) {
    co_await LocalizationHelper::WaitForInitialization();
    LocaleInfo locale = TryGetLocaleInfo(languageId).value_or(English);
    // Without its tables the screens would be English, and the themes and numbers not.
    if (Strings::TableOf(locale.Code).empty()) {
        locale = English;
        // ChangeLanguage has already noted the wanted language in the profile, so the note is
        // corrected.
        NoteInProfile(locale.Code);
    }
    // Saved whatever updatePlayerPrefs was, and after the check, so that the stored id is the
    // language really shown. The code is set again too, which replaces one given in capitals by
    // the form in the list.
    Preferences::SetInt(StaticData::Localization, locale.Id);
    currentLanguageCode = locale.Code;
    Strings::SetLanguage(locale.Code);
    // Called last, so the callback already finds the new strings.
    if (onComplete) onComplete();
}
