#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/ads/AdAfterLevel.h"
#include "game/ads/InterfaceData.h"
#include "game/attempt/PlayingHandle.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/board/Table.h"

using namespace WithAds;
using enum InterstitialAdPlacement;

TEST(AdGating, DecidesByTheRangeOfTheLevel) {
    struct Before {
        InterstitialAdPlacement placement = OnLevelSuccess;
        int sinceAd = 0, secondsSinceAd = 1000;
        bool suppressed = false, isFirstOfDay = false;
    };
    struct Case {
        const char* range;  // from level 10 on
        int level;
        Before before;
        bool shows;
        int sinceAd;
        std::string reasons = "";
        bool suppressed = false;
    };
    const Case cases[] = {
        {R"("LF": 3)", 12, {}, true, 0},
        {R"("LF": 3)", 13, {}, false, 1, "exploratory_pause_skip"},
        {R"("LF": -3)", 15, {}, true, 0},
        {R"("LF": -1)", 13, {}, true, 0},
        {R"("LF": 0)", 12, {}, false, 1, "exploratory_pause_skip"},
        {R"("LF": -1)", 9, {}, false, 0},
        {R"("LF": -1, "TCD": 120)", 12, {.secondsSinceAd = 120}, false, 0},
        {R"("LF": -1, "TCD": 120)", 12, {.secondsSinceAd = 121}, true, 0},
        {R"("LF": -1)", 12, {OnLevelQuit}, false, 1, "level_lose_ad_disabled"},
        {R"("LF": -1, "SSAOLL": true)", 12, {OnLevelFailed}, true, 0},
        {R"("LF": 3, "SSAOLL": true)", 13, {OnLevelFailed}, false, 1},
        {R"("TYP": "attempt_since_ad", "MNAS": 2)", 12, {.sinceAd = 1}, false, 2, "ASAS_threashold_not_reached2"},
        {R"("TYP": "attempt_since_ad", "MNAS": 2)", 12, {.sinceAd = 2}, true, 2},
        {R"("TYP": "other")", 11, {}, false, 1},
        {R"("LF": -1)", 12, {.isFirstOfDay = true}, false, 1, "first_level_of_the_day", true},
        {R"("LF": -1, "SSAFFAOTD": true)", 12, {.isFirstOfDay = true}, true, 0},
        {R"("LF": 0, "IASE": true)",
         12,
         {.placement = OnLevelFailed, .suppressed = true},
         true,
         0,
         "level_lose_ad_disabled",
         true},
        {R"("LF": 0)", 12, {.suppressed = true}, false, 1, "exploratory_pause_skip", true},
    };
    Game game;
    Arrive(game);
    ServerDataConfig::CurrentUpdatedData& attempt = *ServerDataConfig::Data()->CurrentData;
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::Message() << one.range << " on level " << one.level);
        const auto pauses = MakeShared<ExploratoryPausesValue>(FromJson<ExploratoryPausesValue>(
            std::string(R"({"IsEnabled": true, "LevelRanges": [{"SR": 1, "ER": 9}, {"SR": 1, "ER": 9, "DA": true, "LF": -1},
                            {"SR": 10, "ER": -1, "DA": true, )") +
            one.range + "}]}"));
        const bool isWin = one.before.placement == OnLevelSuccess;
        Player().CurrentLevelIndex = one.level + isWin;
        attempt.AttemptNumber = !isWin;
        attempt.AttemptSinceAdShown = one.before.sinceAd;
        Player().WasPreviousAdSuppressed = one.before.suppressed;
        Player().IsFirstAttemptOfTheDay = one.before.isFirstOfDay;
        Preferences::SetInt("LastAdSeenTimeStamp", int(Device::UtcNow().ToUnixSeconds()) - one.before.secondsSinceAd);
        const size_t before = Told("ad_suppress_max").size();

        EXPECT_EQ(AdAfterLevel::ShouldShowInterstitialAd(pauses, one.before.placement), one.shows);
        std::string reasons;
        const std::vector<EventProperties> skips = Told("ad_suppress_max");
        for (size_t i = before; i < skips.size(); ++i) reasons += *skips[i].phylum + *skips[i].analyticsClass;
        EXPECT_EQ(reasons, one.reasons);
        EXPECT_EQ(attempt.AttemptSinceAdShown, one.sinceAd);
        EXPECT_EQ(Player().WasPreviousAdSuppressed, one.suppressed);
        EXPECT_FALSE(Player().IsFirstAttemptOfTheDay);
    }
}

TEST(AdGating, WhoHasWatchedOneForTheLevelIsSparedTheNext) {
    Table table(20);
    const auto pauses = MakeShared<ExploratoryPausesValue>(FromJson<ExploratoryPausesValue>(
        R"({"IsEnabled": true, "LevelRanges": [{"SR": 1, "ER": -1, "DA": true, "LF": -1, "SSAFFAOTD": true}]})"));
    const auto shows = [&] { return AdAfterLevel::ShouldShowInterstitialAd(pauses, OnLevelSuccess); };
    EXPECT_TRUE(shows());
    for (bool PlayingHandle::*watched : {&PlayingHandle::HasWatchedRewardedAd, &PlayingHandle::HasWatchedPlus3Ad}) {
        const Hold one((*PlayingHandle::Instance).*watched);
        EXPECT_FALSE(shows());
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
