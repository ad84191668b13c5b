/*
 * Ties a key of the preference store to one type of value. Get and Set pick the matching store
 * call at compile time, so one constant cannot write a text and read it back as a number.
 */
#pragma once

#include <concepts>
#include <string>

#include "engine/data/Preferences.h"

template <class T>
concept Preferable = std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, std::string>;

// A key of the preference store together with the type of its value:
//   constexpr Preference<bool> IsNew{"IS_NEW"};
//   if (IsNew.Get(true)) IsNew.Set(false);
template <Preferable T>
struct Preference {
    // Only the pointer is held: the characters must outlive the preference, as a literal does.
    const char* Key;

    bool Exists() const { return Preferences::Has(Key); }

    // A bool is kept as an int, and 1 alone reads as true: a stored 2 gives false.
    T Get(const T& otherwise = {}) const {
        if constexpr (std::same_as<T, std::string>)
            return Preferences::GetText(Key, otherwise);
        else if constexpr (std::same_as<T, float>)
            return Preferences::GetFloat(Key, otherwise);
        else if constexpr (std::same_as<T, bool>)
            return Preferences::GetInt(Key, otherwise) == 1;
        else
            return Preferences::GetInt(Key, otherwise);
    }

    void Set(const T& value) const {
        if constexpr (std::same_as<T, std::string>)
            Preferences::SetText(Key, value);
        else if constexpr (std::same_as<T, float>)
            Preferences::SetFloat(Key, value);
        else
            Preferences::SetInt(Key, value);
    }
};
