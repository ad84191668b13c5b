#pragma once

#include <string>

#include "engine/data/Fields.h"

// A text in all twelve languages, as downloaded themes carry it. What a language lacks is said in English.
struct LocalizedString {
    std::string en, fr, pt, de, ja, es, ru, it, nl, tr, pl, ko;

    const std::string& GetLocalizedString() const;  // in the player's language
    const std::string& Fallback(const std::string& text) const { return text.empty() ? en : text; }

    FIELDS(en, fr, pt, de, ja, es, ru, it, nl, tr, pl, ko)
};
