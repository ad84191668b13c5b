/*
 * Checks how amounts of coins become short texts. One form shortens from a thousand on; the other
 * groups the digits up to a million, with a separator that depends on the current language of
 * LocalizationManager once a game is running.
 */
#include "game/foundation/Money.h"

#include <gtest/gtest.h>

#include "game/localization/LocalizationManager.h"
#include "tests/Game.h"

TEST(MoneyTest, RewardsAreShortenedFromAThousandOn) {
    // The unit is chosen before rounding, so 999999 reads "1000K" and not "1M". Thousands keep one
    // decimal and larger units two, with halves going to the even digit: 12250 gives 12.2K, 12350
    // gives 12.4K.
    const std::pair<int, const char*> cases[] = {{0, "0"},         {999, "999"},       {1000, "1K"},     {1500, "1.5K"},
                                                 {12345, "12.3K"}, {12250, "12.2K"},   {12350, "12.4K"}, {999999, "1000K"},
                                                 {1000000, "1M"},  {2345678, "2.35M"}, {1005000, "1M"},  {2147483647, "2.15B"},
                                                 {-5000, "-5K"},   {-999, "-1K"}};
    for (const auto& [coins, text] : cases) EXPECT_EQ(Money::ToMoney(coins, true), text) << coins;
}

TEST(MoneyTest, PricesKeepTheirDigitsUpToAMillionAsTheLanguageGroupsThem) {
    // With no game started yet, the comma is used as it is.
    EXPECT_EQ(Money::ToMoney(12345, MoneyFormatSeperator::Comma), "12,345");
    Game game("Startup/Persistent");
    LocalizationManager& manager = *LocalizationManager::Instance;
    // French groups with a narrow no-break space, Russian and Polish with a no-break space; both
    // look like a plain space in a failure message.
    const std::pair<const char*, const char*> cases[] = {{"en", "12,345"},      {"fr", "12\u202F345"}, {"pt", "12.345"},
                                                         {"de", "12.345"},      {"ja", "12,345"},      {"es", "12.345"},
                                                         {"ru", "12\u00A0345"}, {"it", "12.345"},      {"nl", "12.345"},
                                                         {"tr", "12.345"},      {"pl", "12\u00A0345"}, {"ko", "12,345"}};
    for (const auto& [language, text] : cases) {
        manager.currentLanguageCode = language;
        EXPECT_EQ(Money::ToMoney(12345, MoneyFormatSeperator::Comma), text) << language;
        EXPECT_EQ(Money::ToMoney(12345, MoneyFormatSeperator::Space), "12 345");
        EXPECT_EQ(Money::ToMoney(1234567, MoneyFormatSeperator::Comma), "1.23M");
    }
    EXPECT_EQ(Money::ToMoney(999, MoneyFormatSeperator::Space), "999");
    EXPECT_EQ(Money::ToMoney(-999, MoneyFormatSeperator::Space), "-999");
}
