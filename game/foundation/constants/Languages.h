#pragma once

// The twelve languages of the game.

namespace Constants::LanguageCodes {
inline constexpr auto ENGLISH = "en";
inline constexpr auto FRENCH = "fr";
inline constexpr auto PORTUGUESE = "pt";
inline constexpr auto GERMAN = "de";
inline constexpr auto JAPANESE = "ja";
inline constexpr auto SPANISH = "es";
inline constexpr auto RUSSIAN = "ru";
inline constexpr auto ITALIAN = "it";
inline constexpr auto DUTCH = "nl";
inline constexpr auto TURKISH = "tr";
inline constexpr auto POLISH = "pl";
inline constexpr auto KOREAN = "ko";
}

namespace Constants::LanguageNames {
inline constexpr auto ENGLISH = "English";
inline constexpr auto FRENCH = "French";
inline constexpr auto PORTUGUESE = "Portuguese";
inline constexpr auto GERMAN = "German";
inline constexpr auto JAPANESE = "Japanese";
inline constexpr auto SPANISH = "Spanish";
inline constexpr auto RUSSIAN = "Russian";
inline constexpr auto ITALIAN = "Italian";
inline constexpr auto DUTCH = "Dutch";
inline constexpr auto TURKISH = "Turkish";
inline constexpr auto POLISH = "Polish";
inline constexpr auto KOREAN = "Korean";
}
