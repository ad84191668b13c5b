/*
 * Writes texts and numbers as JSON at the end of a string that the caller owns, and checks whether
 * bytes are sound text. AppendQuoted and IsSoundText both step through their input with
 * CharacterAt, so they agree on what UTF-8 is.
 */
#include "engine/data/JsonText.h"

#include <charconv>
#include <cmath>

namespace {

// The length of the character that starts here, or 0 when it is no valid UTF-8.
size_t CharacterAt(std::string_view text, size_t at) {
    // Past the end this gives 0, which is no following byte, so a character cut off by the end of
    // the text is invalid.
    auto byte = [&](size_t i) { return at + i < text.size() ? static_cast<unsigned char>(text[at + i]) : 0; };
    auto follows = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
    unsigned char first = byte(0);
    if (first < 0x80) return 1;
    if (first >= 0xC2 && first <= 0xDF) return follows(1) ? 2 : 0;
    if (first >= 0xE0 && first <= 0xEF) {
        // After E0 a second byte below A0 would be a longer spelling of a shorter character; after
        // ED one above 9F would be half a surrogate pair.
        bool valid = follows(1) && follows(2) && !(first == 0xE0 && byte(1) < 0xA0) && !(first == 0xED && byte(1) > 0x9F);
        return valid ? 3 : 0;
    }
    if (first >= 0xF0 && first <= 0xF4) {
        // F0 has the same lower bound against longer spellings, and F4 the upper one that keeps
        // characters within U+10FFFF.
        bool valid =
            follows(1) && follows(2) && follows(3) && !(first == 0xF0 && byte(1) < 0x90) && !(first == 0xF4 && byte(1) > 0x8F);
        return valid ? 4 : 0;
    }
    return 0;
}

template <class T>
void AppendDigits(std::string& to, T value) {
    char digits[32];
    to.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}

// JSON has no number for NaN or the infinities, so they become texts. Whole values below 1e15 go
// through int64_t, exactly and without an exponent: 100000 becomes 100000.0, not 1e+05. T stays
// float for a float, so that 0.1f is written as 0.1 and not with the digits of the nearest double.
template <class T>
void AppendFraction(std::string& to, T value) {
    if (!std::isfinite(value)) {
        to += std::isnan(value) ? "\"NaN\"" : value > 0 ? "\"Infinity\"" : "\"-Infinity\"";
    } else if (value == std::trunc(value) && std::abs(value) < T(1e15)) {
        // The integer has no negative zero, so its sign is written by hand.
        if (value == 0 && std::signbit(value)) to += '-';
        AppendDigits(to, static_cast<int64_t>(value));
        to += ".0";
    } else {
        AppendDigits(to, value);
    }
}

}

void AppendQuoted(std::string& to, std::string_view text) {
    to += '"';
    // Everything before copied is already in the output. Bytes that need no change are only
    // stepped over and go out in one piece before the next escape or at the end.
    size_t copied = 0;
    for (size_t i = 0; i < text.size();) {
        auto c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c < 0x80 && c != '"' && c != '\\') {
            ++i;
            continue;
        }
        if (c >= 0x80) {
            if (size_t length = CharacterAt(text, i)) {
                i += length;
                continue;
            }
        }
        to.append(text, copied, i - copied);
        switch (c) {
            case '"': to += "\\\""; break;
            case '\\': to += "\\\\"; break;
            case '\n': to += "\\n"; break;
            case '\r': to += "\\r"; break;
            case '\t': to += "\\t"; break;
            case '\b': to += "\\b"; break;
            case '\f': to += "\\f"; break;
            default:
                // Only this one byte is replaced and reading goes on at the next, so E2 82 without
                // its third byte gives two U+FFFD.
                if (c >= 0x80) {
                    to += "\xEF\xBF\xBD";
                } else {
                    const char* hex = "0123456789abcdef";
                    to += "\\u00";
                    to += hex[c >> 4];
                    to += hex[c & 15];
                }
        }
        copied = ++i;
    }
    to.append(text, copied);
    to += '"';
}

void AppendNumber(std::string& to, int64_t value) { AppendDigits(to, value); }
void AppendNumber(std::string& to, uint64_t value) { AppendDigits(to, value); }
void AppendNumber(std::string& to, double value) { AppendFraction(to, value); }
void AppendNumber(std::string& to, float value) { AppendFraction(to, value); }

bool IsSoundText(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        const unsigned char byte = text[at];
        const size_t length = CharacterAt(text, at);
        if (length == 0 || (byte < 0x20 && byte != '\t' && byte != '\n' && byte != '\r')) return false;
        at += length;
    }
    return true;
}
