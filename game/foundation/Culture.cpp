#include "game/foundation/Culture.h"

#include <unicode/dcfmtsym.h>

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
