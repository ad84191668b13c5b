/*
 * Asks ICU for a language's separators and short date, and falls back to a fixed form when the
 * culture has no name or ICU reports a failure. Each call builds its ICU object anew, so nothing
 * is cached between calls.
 */
#include "game/foundation/Culture.h"

#include <unicode/dcfmtsym.h>
#include <unicode/smpdtfmt.h>

#include <memory>

static std::string Symbol(const std::string& culture, icu::DecimalFormatSymbols::ENumberFormatSymbol symbol, const char* plain) {
    if (culture.empty()) return plain;
    UErrorCode status = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols symbols(icu::Locale(culture.c_str()), status);
    if (U_FAILURE(status)) return plain;
    std::string text;
    symbols.getSymbol(symbol).toUTF8String(text);
    return text;
}

std::string Culture::GroupSeparator() const { return Symbol(Name, icu::DecimalFormatSymbols::kGroupingSeparatorSymbol, ","); }

std::string Culture::DecimalSeparator() const { return Symbol(Name, icu::DecimalFormatSymbols::kDecimalSeparatorSymbol, "."); }

std::string Culture::ShortDate(DateTime date) const {
    UErrorCode status = U_ZERO_ERROR;
    // The skeleton only names the fields year, month and day; the locale decides their order and
    // separators.
    const std::unique_ptr<icu::DateFormat> format(
        Name.empty() ? nullptr : icu::DateFormat::createInstanceForSkeleton("yMd", icu::Locale(Name.c_str()), status));
    if (!format || U_FAILURE(status)) return date.ToText("MM/dd/yyyy");
    // The date as it stands, whatever its zone
    format->setTimeZone(*icu::TimeZone::getGMT());
    icu::UnicodeString text;
    std::string utf8;
    // Reading the date as UTC and formatting it in GMT cancel out, so no zone offset can move it
    // to a neighbouring day.
    return format->format(double(date.As(DateTime::Kind::Utc).ToUnixMilliseconds()), text).toUTF8String(utf8);
}
