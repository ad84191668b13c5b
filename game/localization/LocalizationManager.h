#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

struct Culture;

// Knows which of the twelve languages the player reads, and changes it.
class LocalizationManager : public Component {
public:
    static inline Ref<LocalizationManager> Instance;

    struct LocaleInfo {
        int Id;  // as the preferences keep it
        std::string_view Name, Code, CultureName;
    };

    // Follows a change at once; the string tables follow a frame later.
    std::string currentLanguageCode = "en";
    const std::string& GetCurrentLanguageCode() const { return currentLanguageCode; }
    Culture GetCultureInfo() const;  // how that language writes numbers and dates

    // ---- The twelve; a code may be in capitals ----
    static std::optional<LocaleInfo> TryGetLocaleInfo(int languageId);
    static std::string GetLanguageCode(int languageId);  // "en" for another id
    static std::string GetLanguageName(int languageId);
    static int GetLanguageIdFromDeviceCode(std::string_view code);  // -1 for another code
    static int GetLanguageIdFromCode(std::string_view code) { return GetLanguageIdFromDeviceCode(code); }
    static std::string GetLanguageNameFromDeviceCode(std::string_view code);

    // ---- The device's language; English for one that the game doesn't speak ----
    static std::string GetDeviceLanguageCode();
    static std::string NormalizeAndValidateLanguageCode(const std::string& code);  // of "pt-BR"
    static std::string MapSystemLanguageToCode(std::string_view systemLanguage);   // of "Dutch"; may be none of the twelve
    void SetAppsFlyerDeviceLanguage();

    // ---- The change; once it is complete the choice is kept in any case ----
    void ChangeLanguage(const std::string& code, bool updatePlayerPrefs, std::function<void()> onComplete);
    void SetLanguage(int languageId, std::function<void()> onComplete);  // leaves the profile as it is

private:
    void OnCreate() override;
    Task<> SetLanguageRoutine(int languageId, std::function<void()> onComplete);
};
