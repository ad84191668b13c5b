#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/ads/InterfaceData.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"

using namespace WithAds;
using enum InterstitialAdPlacement;

TEST(AdGating, DecidesByTheRangeOfTheLevel) {
    struct Case {
        const char* range;  // from level 10, with ads, unless it says otherwise
        int level;
        bool shows;
        std::string reasons = "";
        InterstitialAdPlacement placement = OnLevelSuccess;
        int sinceAd = 0, sinceAdAfter = 0;
        bool suppressed = false, suppressedAfter = false, isFirstOfDay = false;
        int secondsSinceAd = 1000;
    };
    const Case cases[] = {
        {R"("LF": 3)", 12, true},
        {R"("LF": 3)", 13, false, "exploratory_pause_skip", .sinceAdAfter = 1},
        {R"("LF": -3)", 15, true},
        {R"("LF": -1)", 13, true},
        {R"("LF": 0)", 12, false, "exploratory_pause_skip", .sinceAdAfter = 1},
        {R"("LF": -1)", 9, false},
        {R"("LF": -1, "TCD": 120)", 12, false, .secondsSinceAd = 120},
        {R"("LF": -1, "TCD": 120)", 12, true, .secondsSinceAd = 121},
        {R"("LF": -1)", 12, false, "level_lose_ad_disabled", OnLevelQuit, .sinceAdAfter = 1},
        {R"("LF": -1, "SSAOLL": true)", 12, true, "", OnLevelFailed},
        {R"("LF": 3, "SSAOLL": true)", 13, false, "", OnLevelFailed, .sinceAdAfter = 1},
        {R"("TYP": "attempt_since_ad", "MNAS": 2)", 12, false, "ASAS_threashold_not_reached2", .sinceAd = 1, .sinceAdAfter = 2},
        {R"("TYP": "attempt_since_ad", "MNAS": 2)", 12, true, .sinceAd = 2, .sinceAdAfter = 2},
        {R"("TYP": "other")", 11, false, .sinceAdAfter = 1},
        {R"("LF": -1)", 12, false, "first_level_of_the_day", .sinceAdAfter = 1, .suppressedAfter = true, .isFirstOfDay = true},
        {R"("LF": -1, "SSAFFAOTD": true)", 12, true, .isFirstOfDay = true},
        {R"("LF": 0, "IASE": true)", 12, true, "level_lose_ad_disabled", OnLevelFailed, .suppressed = true, .suppressedAfter = true},
        {R"("LF": 0)", 12, false, "exploratory_pause_skip", .sinceAdAfter = 1, .suppressed = true, .suppressedAfter = true},
    };
    Game game;
    Arrive(game);
    ServerDataConfig::CurrentUpdatedData& attempt = *ServerDataConfig::Data()->CurrentData;
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::Message() << one.range << " on level " << one.level);
        const auto pauses = MakeShared<ExploratoryPausesValue>(FromJson<ExploratoryPausesValue>(
            std::string(R"({"IsEnabled": true, "LevelRanges": [{"SR": 1, "ER": 9}, {"SR": 1, "ER": 9, "DA": true, "LF": -1},
                            {"SR": 10, "ER": -1, "DA": true, )") + one.range + "}]}"));
        const bool isWin = one.placement == OnLevelSuccess;
        Player().CurrentLevelIndex = one.level + isWin;
        attempt.AttemptNumber = !isWin;
        attempt.AttemptSinceAdShown = one.sinceAd;
        Player().WasPreviousAdSuppressed = one.suppressed;
        Player().IsFirstAttemptOfTheDay = one.isFirstOfDay;
        Preferences::SetInt("LastAdSeenTimeStamp", int(Device::UtcNow().ToUnixSeconds()) - one.secondsSinceAd);
        const size_t before = Events("ad_suppress_max").size();

        EXPECT_EQ(InterfaceData::ShouldShowInterstitialAd(pauses, one.placement), one.shows);
        std::string reasons;
        const std::vector<EventProperties> skips = Events("ad_suppress_max");
        for (size_t i = before; i < skips.size(); ++i) reasons += *skips[i].phylum + *skips[i].analyticsClass;
        EXPECT_EQ(reasons, one.reasons);
        EXPECT_EQ(attempt.AttemptSinceAdShown, one.sinceAdAfter);
        EXPECT_EQ(Player().WasPreviousAdSuppressed, one.suppressedAfter);
        EXPECT_FALSE(Player().IsFirstAttemptOfTheDay);
    }
}

TEST(AdGating, LuckComesInTenths) {
    for (const auto& [percentage, tenths] : {std::pair{0.f, 0}, {-5, 0}, {0.5f, 1}, {50, 5}, {55, 6}, {100, 10}}) {
        int wins = 0;
        for (int i = 0; i < 20'000; ++i) wins += InterfaceData::IsAdProbabilityPositive(percentage);
        EXPECT_NEAR(wins, tenths * 2000, tenths % 10 == 0 ? 0 : 500) << percentage;
    }
}

TEST(AdGating, WithoutPausesTheRemoteTablesDecide) {
    Game game;
    Begin(game);
    UsePayload("exploratory_pauses", R"({"IsEnabled": false})");
    EXPECT_TRUE(AdManager::WillShowInterstitial(3, OnLevelSuccess));
    EXPECT_FALSE(AdManager::WillShowInterstitial(2, OnLevelSuccess));
    EXPECT_FALSE(AdManager::WillShowInterstitial(4, OnLevelSuccess));
    ServerDataConfig::Data()->InAppPurchaseData->IsRemoveAdsPurchase = true;
    EXPECT_FALSE(AdManager::WillShowInterstitial(3, OnLevelSuccess));

    Player().ExtraCardWatchAdsCounts = 1;
    EXPECT_TRUE(AdManager::IsEnableExtraCardsWithRewarded());
    Player().ExtraCardWatchAdsCounts = 2;
    EXPECT_FALSE(AdManager::IsEnableExtraCardsWithRewarded());
    EXPECT_TRUE(AdManager::IsEnable500CoinsWithRewarded());
    Player().CurrentLevelIndex = 14;
    EXPECT_FALSE(AdManager::IsEnable500CoinsWithRewarded());
}
