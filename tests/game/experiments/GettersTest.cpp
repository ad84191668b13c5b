#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ConfigOverrides.h"
#include "game/experiments/DevoreExperimentHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/GameStoreValue.h"
#include "game/experiments/HintConfig.h"
#include "game/experiments/LevelOverrideConfig.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/experiments/NewUserFlowImprovementVariableValue.h"
#include "game/experiments/W2ERecoveryVariableValue.h"
#include "game/experiments/loading/State.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "tests/Payloads.h"
#include "tests/game/experiments/Configured.h"

using ServerDataConfig::Player;

using namespace ExperimentHelper;

namespace {

struct Getters : testing::Test {
    Game game{"Startup/Persistent"};
    Getters() { FirebaseConfig::Instance->OnSplashSceneLoaded(); }
};

}

TEST_F(Getters, HaveFixedAnswersWithoutPayloads) {
    EXPECT_EQ((std::vector{GetInitialCoins(), GetDiceUnlockIndex(), GetDailyBonusVersion(), GetSpinUnlockedIndex(),
                           GetCrateDropLevelIndex()}),
              std::vector(5, -1));
    EXPECT_EQ((std::vector{WildRushUnlockLevel(), GetNoAdsToggleUnlockLevel(), EventForeshadowUnlockLevel(),
                           GetNoAdsOfferDuration(), GetTimedVozudOfferWalletThreshold(), GetDaviNotifEveningTime()}),
              (std::vector{40, 21, 9, 900, 2000, 1800}));
    EXPECT_TRUE(ShouldShowPlusCardsWithAdOption() && IsNoAdsOfferApplicable() && ShouldShowDailyBonusOnAppOpen() &&
                IsEventForeshadowApplicable());
    EXPECT_FALSE(IsNoBuyInEconomyAssigned() || HasTalonCard(9) || ShouldShowHint(0) || IsWildRushApplicable() ||
                 ShouldShowPlus3Option(1, 9));
    EXPECT_EQ(GetShowAutoPopupAfterTaskFTUE(), std::nullopt);
    EXPECT_EQ(GetW2EContinuationWaitTime(), 5);
}

TEST_F(Getters, ReadTheCopyOnTheDeviceOnce) {
    using Configured::ReplaceCopy;
    ReplaceCopy("no_ads_popup_trigger", R"({"VariableValue": {"IsEnabled": true}})");
    ReplaceCopy("devore_ad", R"({"variableValue": {"isEnabled": true}})");
    ReplaceCopy("d0_optimisation", R"({"variableValue": {"SpinUnlockedIndex": 4}, "ShouldApplyExperiment": false})");
    ReplaceCopy("no_buy_in_v2", R"({"variableValue": {"isNoBuyIn": true, "walletShowLevel": 3}})");
    EXPECT_TRUE(IsConfigurableAdTriggerApplicable());
    EXPECT_EQ(GetSpinUnlockedIndex(), -1);
    EXPECT_FALSE(IsNoBuyInEconomyAssigned() || DevoreValue()) << "these never look for a file";
    EXPECT_TRUE(GetNoBuyInEconomyValue() && IsNoBuyInEconomyAssigned());
    EXPECT_TRUE(ShouldShowWallet(3) && !ShouldShowWallet(2));
    EXPECT_TRUE(DevoreExperimentHelper::IsDevoreEnabled());

    ReplaceCopy("devore_ad", "{");
    Problems::Expect("ExperimentHelper.LoadDevoreValueFromCache");
    LoadDevoreValueFromCache();
    EXPECT_EQ(Problems::All().size(), 1u);
    ReplaceCopy("devore_ad", R"({"variableValue": {"isEnabled": false}})");
    EXPECT_TRUE(DevoreExperimentHelper::IsDevoreEnabled());
    LoadDevoreValueFromCache();
    EXPECT_FALSE(DevoreExperimentHelper::IsDevoreEnabled());
}

TEST_F(Getters, APayloadMayBeMeantForSomeVersionsOnly) {
    struct Case {
        const char *running, *base, *supported;
        bool allowsUpdated, applies;
    };
    for (const Case& one : {Case{"1.60", "1.40", "1.50", false, false},
                            {"1.60", "1.40", "1.50", true, true},
                            {"1.45", "1.40", "1.50", true, false},
                            {"1.10", "1.9", "1.9", false, true},
                            {"1.65", "1.65", "1.65.0", true, false},
                            {"1.80", "1.80", "1", true, false},
                            {"1.80", "1.80", "1.", true, false},
                            {"1.80", "1.80", "1.-2", true, false},
                            {"1.80", "1.80", "1.0.0.0.0", true, false},
                            {"1.80", "1.80", "", true, false}}) {
        Configured::InstallVersion(one.running);
        SetBaseAppVersion(one.base);
        EXPECT_EQ(ShouldApplyExperiment(one.supported, one.allowsUpdated), one.applies)
            << one.running << " for " << one.supported;
    }
}

TEST_F(Getters, LivesGoByTheVersionThatThePlayerBeganWith) {
    FirebaseConfig::Instance->FirebaseStaticData->LivesData =
        MakeShared<LivesVariableValue>(LivesVariableValue{true, 20, 900, 2});
    Problems::Expect("no live asking lives rifil");
    struct Case {
        const char* base;
        bool hadThemInTrial, hasLives;
    };
    for (const Case& one :
         {Case{"1.64", true, false}, {"1.65", true, true}, {"1.70", false, false}, {"1.71", false, true}, {"new", false, true}}) {
        Preferences::SetText("BaseAppVersion", one.base);
        Preferences::SetInt("is_life_applicable", one.hadThemInTrial);
        Init();
        EXPECT_EQ(IsLivesApplicable(), one.hasLives) << one.base;
        EXPECT_EQ(LivesRefillCoinCost(), one.hasLives ? 900 : 5400) << one.base;
    }
    EXPECT_EQ(Problems::All().size(), 1u);
    SetExperimentData();
    SetIsBuyInUser(0);
    EXPECT_EQ(CurrentUserType, UserType::NO_BUY_IN_WITH_LIVES);
}

TEST_F(Getters, RetriesAddCards) {
    UsePayload("retry_optimisation", R"({"isEnabled": true, "ro": {"dflt": {"p3s": 1, "rost": 3, "roinc": 2},
        "lr": [{"range": {"start": 10, "end": 20}, "rost": 1, "roinc": 1}, {"range": {"start": 20, "end": 30}, "rost": 9}]}})");
    for (const auto& [retries, cards] : {std::pair{2, 0}, {3, 2}, {5, 6}})
        EXPECT_EQ(GetCardCountForOptimisation(31, retries), cards);
    EXPECT_EQ(GetCardCountForOptimisation(20, 3), 3);
    EXPECT_TRUE(ShouldShowPlus3Option(31, 2) && !ShouldShowPlus3Option(31, 1));
    UsePayload("retry_optimisation", R"({"isEnabled": false})");
    EXPECT_EQ(GetCardCountForOptimisation(31, 9) + GetMaxCapForTalonOptimistion(), 0);

    UsePayload("table_algo_difficulty", R"({"isEnabled": true, "ep_ooc": true, "ep_wp3": false})");
    EXPECT_TRUE(ShouldMakeTableDifficultyEasyPostPlus3Ad());
}

TEST_F(Getters, TheFirstRangeWithConfigsDecidesAboutALevel) {
    UsePayload("levels_experiment", R"({"isEnabled": true, "ranges": [null, {"startLevel": 1, "endLevel": 99},
        {"startLevel": 10, "endLevel": 20, "configs": [{"Ease": 2}, {"NML": 4}]}, {"startLevel": 12, "endLevel": 20, "configs": [{}]}]})");
    EXPECT_EQ(GetLevelExperimentOverride(10)->Ease, 2);
    EXPECT_EQ(GetLevelExperimentOverride(11)->Ease, -1);
    EXPECT_FALSE(GetLevelExperimentOverride(12) || GetLevelExperimentOverride(9));
}

TEST_F(Getters, NoAdsIsOfferedOnItsLevelAndAfterItsAds) {
    struct Case {
        int target, lastLevel, lastCount;
        std::optional<int> level, count;
        bool isOffered;
    };
    for (const Case& one : {Case{-1, 0, 2, {}, 3, true},
                            {-1, 0, 3, {}, 3, false},
                            {-1, 0, 2, 5, {}, false},
                            {12, 0, 0, 12, {}, true},
                            {12, 12, 0, 12, 1, false},
                            {12, 12, 2, 13, 3, true},
                            {12, 0, 2, 11, 3, false},
                            {12, 0, 2, {}, 3, false}}) {
        UsePayload("no_ads_popup_trigger",
                   Json::Object({{"IsEnabled", true}, {"target_level", one.target}, {"ad_count", 3}}).Text());
        EXPECT_EQ(CanShowNoAdsPopupTrigger(one.lastLevel, one.lastCount, one.level, one.count), one.isOffered);
    }
    for (const int level : {12, 13}) {
        Player().CurrentLevelIndex = level;
        EXPECT_EQ(ShouldUpdateAdCountForConfigurablePopup(), level == 13);
    }
}

TEST_F(Getters, OffersAskTheOtherFeatures) {
    static bool isInitialized, isReady, isExhausted, isOfferRunning;
    (Ask::AreAdsInitialized = {}).Add([] { return isInitialized; });
    (Ask::IsRewardedAdReady = {}).Add([] { return isReady; });
    (Ask::AreRewardedAdsExhausted = {}).Add([] { return isExhausted; });
    (Ask::IsVozudOfferRunning = {}).Add([] { return isOfferRunning; });
    for (int facts = 0; facts < 16; facts++) {
        isInitialized = facts & 1, isReady = facts & 2, isExhausted = facts & 4;
        UsePayload("w2e_continuation", Json::Object({{"w2e_continuation_enabled", facts >= 8}}).Text());
        EXPECT_EQ(ShouldShowRewardedAdOption(), (List<int>{3, 7, 9, 11, 15}.Contains(facts))) << facts;
    }

    UsePayload("starter_pack", R"({"IsEnabled": true})");
    for (const bool isNoBuyIn : {false, true}) {
        UseNoBuyIn(isNoBuyIn);
        EXPECT_EQ(IsStarterPackApplicable(), isNoBuyIn);
    }
    isOfferRunning = true;
    EXPECT_FALSE(IsStarterPackApplicable());

    UsePayload("timed_vozud_offer", R"({"NWT": 1, "PWT": 2, "NRCP": 10, "PRCP": 20})");
    EXPECT_EQ(GetTimedVozudOfferWalletThreshold() + GetTimedVozudOfferCooldownTime(), 11);
    Player().isAPaidUser = true;
    EXPECT_EQ(GetTimedVozudOfferWalletThreshold() + GetTimedVozudOfferCooldownTime(), 22);
}

TEST_F(Getters, TheDogLearnsWithTheStreak) {
    UsePayload("davi_daily_puzzle", R"({"IsEnabled": false, "ssp": [5], "nmt": 900})");
    EXPECT_TRUE(IsDaviActivityUnlocked("FEED", 0) && !IsDaviActivityUnlocked("PLAY", 99));
    EXPECT_EQ(GetDaviCheckpointLevels(), List<int>{5});
    EXPECT_EQ(GetDaviDailyPuzzleSafePoints(), std::nullopt);
    EXPECT_EQ(GetDaviNotifMorningTime(), 1000);

    UsePayload("davi_daily_puzzle", R"({"IsEnabled": true, "aum": {"FEED": 0, "PLAY": 5}, "dpat": 2})");
    EXPECT_TRUE(IsDaviActivityUnlocked("PLAY", 5) && ShouldShowAdsPostDaviLevel());
    EXPECT_FALSE(IsDaviActivityUnlocked("PLAY", 4) || IsDaviActivityUnlocked("FEED", 9) || IsDaviActivityUnlocked("SWIM", 9));
}

TEST_F(Getters, AThemeGetsTheInstancesThatItNames) {
    UsePayload("jigsaw_puzzle_instance", R"({"Instances": [null, {"BundleIdentifier": "a", "StartDate": "2027-03-01",
        "StartTime": "08:00"}, {"BundleIdentifier": "b", "StartDate": "2027-03-08", "StartTime": "08:00"}],
        "ThemeDetails": [{"Puzzles": [{"BundleIdentifier": "b"}, {"BundleIdentifier": "gone"}, {}, null]}]})");
    EXPECT_EQ(GetJigsawThemeDetailsVariableValue()[0]->Puzzles,
              List<Shared<JigsawPuzzleInstance>>{GetJigsawPuzzleInstanceVariableValue()[1]});
}

TEST_F(Getters, AnItemOfTheStoreIsWhatFitsThePlayer) {
    static bool isRunning;
    Ask::IsEventRunning.Add([](const std::string& id) { return isRunning && id == "008"; });
    const auto itemFor = [](UserType type) {
        auto store = FromJson<GameStoreValue>(R"({"StorePacks": [{"items": [{"DefaultItem": {"name": "default", "quantity": 1},
            "BuyInUserItem": {"name": "buy-in", "quantity": 2}, "NoBuyInUserWithLivesItem": {"quantity": 3}, "OptionalItems": [
            {"Condition": {"Type": "event", "EventId": "008"}, "RewardByUserType": {"Default": {"name": "never"}}},
            {"Condition": {"Type": "Event", "EventId": "008"}, "RewardByUserType": {"NoBuyInUserItem": {"name": "piece", "quantity": 4}}}]}]}]})");
        store.SetStorePackForUser(type);
        const PackItem& item = store.StorePacks[0].items[0];
        return item.name + std::to_string(item.quantity);
    };
    EXPECT_EQ(itemFor(UserType::NO_BUY_IN), "default1");
    EXPECT_EQ(itemFor(UserType::NO_BUY_IN_WITH_LIVES), "default1");
    isRunning = true;
    EXPECT_EQ(itemFor(UserType::NO_BUY_IN), "piece4");
    EXPECT_EQ(itemFor(UserType::BUY_IN), "buy-in2");

    UsePayload("game_store", R"({"StorePacks": [], "BuyInStorePacks": [{"id": "fee"}], "NoBuyInStorePacks": [{"id": "free"}]})");
    EXPECT_EQ(GetGameStorePacks()[0].id, "fee");
    UseNoBuyIn(true);
    EXPECT_EQ(GetGameStorePacks()[0].id, "free");
}

TEST(Payloads, KeepTheirDefaultsWhereADocumentSaysNothing) {
    const auto hints = FromJson<HintConfig>(R"({"ranges": [{"start": 3, "end": 5}], "defaultRange": {"end": 9}})");
    EXPECT_EQ(hints.GetDefaultHintRange()->firstHintDelayTime, 3);
    EXPECT_EQ(hints.GetDefaultHintRange()->end, 9);
    EXPECT_TRUE(hints.GetHintRangeForLevel(5) && !hints.GetHintRangeForLevel(6) && !hints.GetHintRangeForOutOfTalon(5));

    const auto recovery = FromJson<W2ERecoveryVariableValue>(R"({"w2e_recovery_os_kill_reason_codes": [5]})");
    EXPECT_EQ(FromJson<W2ERecoveryVariableValue>(ToJson(recovery)).OsKillReasonCodes, (List<int>{2, 3, 8, 9, 12, 13, 14, 5}));

    const auto flow = FromJson<NewUserFlowImprovementVariableValue>(
        R"({"sdtl": 0, "sap": [{"pn": "Spin", "lr": [{"sr": 1, "er": 2}, {"sr": 5, "er": -1}]}]})");
    EXPECT_EQ(flow.GetSkipDashboardTillLevel(), 1);
    EXPECT_TRUE(flow.ShouldSkipAutoPopup("SPIN", 2) && flow.ShouldSkipAutoPopup("spin", 900));
    EXPECT_FALSE(flow.ShouldSkipAutoPopup("SPIN", 3) || flow.ShouldSkipAutoPopup("RATE", 1));
}
