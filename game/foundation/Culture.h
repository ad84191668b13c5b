#pragma once

#include <string>

#include "engine/data/DateTime.h"

// How numbers and dates are written in a language, such as "de-DE". Without a name: the form that is the same everywhere.
struct Culture {
    std::string Name;

    static Culture Invariant() { return {}; }

    std::string GroupSeparator() const;
    std::string DecimalSeparator() const;
    std::string ShortDate(DateTime date) const;  // "12/26/2026" in "en-US"
};
