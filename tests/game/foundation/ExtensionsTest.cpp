/*
 * Checks the free text and number helpers of Extensions by feeding them literal inputs and
 * comparing whole results. Most are called without any setup; countdown texts also depend on the
 * language held by Strings, and original prices on a Culture passed in. Odd inputs such as
 * unreadable dates, empty lists and blank prices are expected to give an empty or unchanged value
 * rather than an error.
 */
#include "game/foundation/Extensions.h"

#include <gtest/gtest.h>

#include "engine/content/Strings.h"

using namespace Extensions;

// Folds days into hours, since the TimeSpan built here takes hours, minutes and seconds: Days(45,
// 3) becomes 1083 hours.
static TimeSpan Days(int days, int hours = 0, int minutes = 0, int seconds = 0) {
    return TimeSpan(days * 24 + hours, minutes, seconds);
}

TEST(ExtensionsTest, CountdownsShowTheTwoLargestUnits) {
    // From 30 days on the hours are left out; below that the second unit stays even when it is
    // zero, and smaller units are cut, not rounded: 29 days 23:59 reads "29d 23h".
    const std::pair<TimeSpan, const char*> cases[] = {
        {Days(45, 3), "45 days"},      {Days(30), "30 days"},    {Days(29, 23, 59), "29d 23h"}, {Days(1), "1d 0h"},
        {Days(0, 1), "1h 0m"},         {Days(0, 5, 9), "5h 9m"}, {Days(0, 0, 1), "1m 0s"},      {Days(0, 0, 0, 59), "59s"},
        {Days(0, 0, 12, 5), "12m 5s"}, {Days(0), "0s"}};
    for (const auto& [span, text] : cases) EXPECT_EQ(FormatTimeSpan(span), text);

    EXPECT_EQ(FormatTimeSpanColon(Days(1, 1)), "01:00:00");
    // Units that are zero are skipped, here the hours, but a span of nothing still shows its
    // seconds.
    EXPECT_EQ(FormatTimeSpanWithLocalizedUnits(Days(2, 0, 5, 1)), "02days 05m 01s");
    EXPECT_EQ(FormatTimeSpanWithLocalizedUnits(Days(0)), "00s");
}

TEST(ExtensionsTest, CountdownsSpeakEveryLanguage) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"en", "45 days", "3d 4h"},   {"fr", "45 jours", "3j 4h"}, {"pt", "45 dias", "3d 4h"}, {"de", "45 Tage", "3T 4h"},
        {"ja", "45 日", "3日 4時間"}, {"es", "45 días", "3d 4h"},  {"ru", "45 дн.", "3д 4ч"},  {"it", "45 giorni", "3g 4h"},
        {"nl", "45 dagen", "3d 4u"},  {"tr", "45 gün", "3g 4sa"},  {"pl", "45 dni", "3d 4h"},  {"ko", "45 일", "3일 4시간"}};
    for (const auto& [language, many, few] : cases) {
        Strings::SetLanguage(language);
        EXPECT_EQ(FormatTimeSpan(Days(45)), many);
        EXPECT_EQ(FormatTimeSpan(Days(3, 4)), few);
    }
}

TEST(ExtensionsTest, PricesComeApartAtTheirFirstDigit) {
    // A sign after the digits is left unmarked, and a text without digits comes back unchanged.
    EXPECT_EQ(ApplyCurrencyFont("US$4.99", "<a>", "</a>"), "<a>US$</a>4.99");
    EXPECT_EQ(ApplyCurrencyFont("4,99 €", "<a>", "</a>"), "4,99 €");
    EXPECT_EQ(ApplyCurrencyFont("Free", "<a>", "</a>"), "Free");
    EXPECT_EQ(ExtractCurrencyPrefix("₹ 89.00"), "₹ ");
    EXPECT_EQ(TrimTrailingZeroDecimals(" 9,00 "), "9");
    // Decimals go just when all are zero, so the last zero of 9.50 stays.
    EXPECT_EQ(TrimTrailingZeroDecimals("9.50"), "9.50");
    EXPECT_EQ(TrimTrailingZeroDecimals("  "), "");
}

TEST(ExtensionsTest, ThePriceBeforeADiscountIsExact) {
    const Culture english{"en-US"}, german{"de-DE"};
    EXPECT_EQ(CalculateOriginalPrice(4.99, 50, english), "9.98");
    EXPECT_EQ(CalculateOriginalPrice(5, 50, english), "10");
    // 7 / 0.7 must come out as a plain 10, without the tail that binary fractions can leave.
    EXPECT_EQ(CalculateOriginalPrice(7, 30, english), "10");
    EXPECT_EQ(CalculateOriginalPrice(4.99, 30, english), "7.13");
    EXPECT_EQ(CalculateOriginalPrice(1200, 50, english), "2,400");
    EXPECT_EQ(CalculateOriginalPrice(1234.5, 50, german), "2.469");
    EXPECT_EQ(CalculateOriginalPrice(1234.56, 50, german), "2.469,12");
    // A discount of 100 would mean dividing by zero, so percentages outside 1 to 99 return the
    // price itself.
    for (int outside : {0, 100, -5}) EXPECT_EQ(CalculateOriginalPrice(4.99, outside, english), "4.99");
}

TEST(ExtensionsTest, TheMonthOfASignUp) {
    EXPECT_EQ(FormatDateMMyyyy("2026-07-15T10:00:00.000Z"), "07/2026");
    EXPECT_EQ(FormatDateMMyyyy("soon"), "");
    EXPECT_EQ(FormatDateMMyyyy(""), "");
}

TEST(ExtensionsTest, TextsAreCutBetweenLetters) {
    // Length counts letters, not bytes: "Üb" is two letters but three bytes in UTF-8.
    EXPECT_EQ(TrimToMaxLength("Übergröße", 2), "Üb");
    EXPECT_EQ(TrimToMaxLength("Übergröße", 9), "Übergröße");
    EXPECT_EQ(TrimToMaxLength("abc", 0), "");
}

TEST(ExtensionsTest, NamesTakeLettersOfAnyScript) {
    // Looping over a literal also visits its closing U'\0', which satisfies both loops because the
    // expected answer is U'\0' either way.
    for (char32_t good : U"aZ7é 한я") EXPECT_EQ(ValidateChar(good), good);
    for (char32_t bad : U"-_.!😀<") EXPECT_EQ(ValidateChar(bad), U'\0');
}

TEST(ExtensionsTest, AnEmptyListGivesAnEmptyEntry) {
    EXPECT_EQ(GetRandom(List<int>{7}), 7);
    EXPECT_EQ(GetRandom(List<std::string>()), "");
}
