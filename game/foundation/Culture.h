#pragma once

#include <string>

// How numbers are written in a language, such as "de-DE". Without a name: the form that is the same everywhere.
struct Culture {
    std::string Name;

    static Culture Invariant() { return {}; }

    std::string GroupSeparator() const;
    std::string DecimalSeparator() const;
};
