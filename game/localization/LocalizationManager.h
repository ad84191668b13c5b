#pragma once

#include <string>

struct Culture;

// Knows which of the twelve languages the player reads.
class LocalizationManager {
public:
    static inline LocalizationManager* Instance = nullptr;

    std::string currentLanguageCode = "en";

    // How that language writes numbers and dates; English for a code outside the twelve
    Culture GetCultureInfo() const;
};
