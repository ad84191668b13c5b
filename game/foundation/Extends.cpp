#include "game/foundation/Extends.h"

#include <charconv>
#include <cmath>
#include <optional>

#include "engine/data/Log.h"

namespace Extends {

namespace {

// A number's parts as they stand in a text: -1,25e2 has the digits 125 and the power 0.
struct Written {
    bool isNegative = false;
    std::string digits;
    int power = 0;
};

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::optional<Written> Read(std::string_view text) {
    constexpr std::string_view spaces = " \t\r\n\v\f";
    const size_t first = text.find_first_not_of(spaces);
    if (first == std::string_view::npos) return {};
    text = text.substr(first, text.find_last_not_of(spaces) + 1 - first);

    Written number;
    if (text[0] == '-' || text[0] == '+') {
        number.isNegative = text[0] == '-';
        text.remove_prefix(1);
    }
    bool isFraction = false;
    while (!text.empty() && (IsDigit(text[0]) || ((text[0] == '.' || text[0] == ',') && !isFraction))) {
        if (IsDigit(text[0])) {
            number.digits += text[0];
            number.power -= isFraction;
        } else {
            isFraction = true;
        }
        text.remove_prefix(1);
    }
    if (number.digits.empty()) return {};
    if (text.empty()) return number;

    if (text[0] != 'e' && text[0] != 'E') return {};
    text.remove_prefix(1);
    if (text.starts_with('+')) text.remove_prefix(1);
    int exponent = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), exponent);
    if (error != std::errc() || end != text.data() + text.size() || std::abs(exponent) > 1000) return {};
    number.power += exponent;
    return number;
}

template <class Whole>
Whole ToWhole(std::string_view text) {
    std::optional<Written> number = Read(text);
    if (!number) return 0;
    std::string digits = number->digits;
    for (int power = number->power; power < 0; ++power) {
        if (!digits.empty() && digits.back() != '0') return 0;  // a fraction is no whole number
        if (!digits.empty()) digits.pop_back();
    }
    digits.erase(0, digits.find_first_not_of('0'));
    if (digits.empty()) return 0;
    if (number->power > 0) digits.append(number->power, '0');
    if (number->isNegative) digits.insert(0, "-");
    Whole value = 0;
    return std::from_chars(digits.data(), digits.data() + digits.size(), value).ec == std::errc() ? value : 0;
}

}

int IntConversion(std::string_view text) { return ToWhole<int>(text); }
std::int64_t LongConversion(std::string_view text) { return ToWhole<std::int64_t>(text); }

template <class Fraction>
static std::optional<Fraction> ToFraction(std::string_view text) {
    const std::optional<Written> number = Read(text);
    if (!number) return {};
    const std::string plain = number->digits + "e" + std::to_string(number->power);
    Fraction value = 0;
    if (std::from_chars(plain.data(), plain.data() + plain.size(), value).ec != std::errc()) return {};
    return number->isNegative ? -value : value;
}

double DoubleConversion(std::string_view text) { return ToFraction<double>(text).value_or(0); }

float FloatConversion(std::string_view text) {
    if (const std::optional<float> value = ToFraction<float>(text)) return *value;
    Log::Error("Converted String Not Able To Convert To Float > {}", text);
    return 0;
}

float Slabs(float score) { return std::nearbyint(score / 1000) * 1000; }

}
