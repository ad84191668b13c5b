#include "engine/draw/RightToLeft.h"

#include <unicode/ubidi.h>
#include <unicode/unistr.h>
#include <unicode/ushape.h>

#include <algorithm>
#include <memory>
#include <numeric>

// In UTF-8, the letters from Hebrew to Thaana begin with these bytes, and so does nothing else that the fonts have.
bool RightToLeft::IsIn(std::string_view text) {
    return std::ranges::any_of(text, [](char byte) { return uint8_t(byte) >= 0xd6 && uint8_t(byte) <= 0xdf; });
}

std::string RightToLeft::Joined(std::string_view text) {
    const icu::UnicodeString letters = icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())});
    icu::UnicodeString joined;
    UErrorCode error = U_ZERO_ERROR;
    const int32_t length =
        u_shapeArabic(letters.getBuffer(), letters.length(), joined.getBuffer(letters.length()), letters.length(),
                      U_SHAPE_LETTERS_SHAPE | U_SHAPE_TEXT_DIRECTION_LOGICAL | U_SHAPE_LENGTH_GROW_SHRINK, &error);
    joined.releaseBuffer(U_SUCCESS(error) ? length : 0);
    std::string result;
    return U_SUCCESS(error) ? joined.toUTF8String(result) : std::string(text);
}

std::vector<size_t> RightToLeft::Order(std::u32string_view line) {
    std::u16string letters;
    for (const char32_t letter : line) letters += letter == 0 || letter > 0xffff ? u'\ufffc' : char16_t(letter);
    std::vector<int32_t> order(line.size());
    std::iota(order.begin(), order.end(), 0);

    const std::unique_ptr<UBiDi, void (*)(UBiDi*)> rules(ubidi_open(), ubidi_close);
    UErrorCode error = U_ZERO_ERROR;
    ubidi_setPara(rules.get(), letters.data(), int32_t(letters.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
    ubidi_getVisualMap(rules.get(), order.data(), &error);
    return {order.begin(), order.end()};
}
