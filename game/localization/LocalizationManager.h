#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"

struct Culture;

// Knows which of the twelve languages the player reads.
class LocalizationManager {
public:
    static inline LocalizationManager* Instance = nullptr;

    std::string currentLanguageCode = "en";

    static std::string GetLanguageCode(int languageId);
    static std::string GetDeviceLanguageCode();  // English for a language that the game doesn't speak

    void ChangeLanguage(const std::string& /*code*/, bool /*updatePlayerPrefs*/, std::function<void()> /*onComplete*/) {
        NotBuiltYet();
    }
    void SetAppsFlyerDeviceLanguage() { NotBuiltYet(); }

    // How that language writes numbers and dates; English for a code outside the twelve
    Culture GetCultureInfo() const;
};
