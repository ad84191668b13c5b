#include "engine/data/Problem.h"
#include "game/playerdata/record/PowersData.h"
#include "tests/game/playerdata/StartTest.h"

class FirebaseConfigTest : public StartTest {
protected:
    FirebaseConfigTest() { Begin(); }
    static FirebaseConfig& Firebase() { return *FirebaseConfig::Instance; }
};

TEST_F(FirebaseConfigTest, ADocumentThatCantBeReadChangesNothing) {
    Problems::Expect("FirebaseConfig.SetData");
    const auto before = Firebase().FirebaseStaticData;
    ASSERT_TRUE(before->ConstantData);
    for (const char* text : {"", "<html>", "{}", "[]", R"({"ConstantData":7})"}) {
        Firebase().SetData(text);
        EXPECT_EQ(Firebase().FirebaseStaticData, before) << text;
    }
    Firebase().SetData(R"({"ConstantData":{"InitialCoins":123},"EventsV2":[{"Id":"003"},5]})");
    EXPECT_EQ(Config().ConstantData->InitialCoins, 123);
    EXPECT_EQ(Config().EventsV2.Count(), 1);
    EXPECT_TRUE(Config().EconomyData && Config().LevelManipulationData && Config().DailyBonusData &&
                Config().WalletMysteryRewardData);
}

TEST_F(FirebaseConfigTest, ABoosterThatWasUsedIsntIntroducedAgain) {
    Config().ConstantData->DiceUnlockedIndex = 10;
    struct {
        int level, count, marker;
    } cases[] = {{9, 2, 0}, {10, 3, 0}, {10, 2, 1}, {11, 3, 1}};
    for (auto [level, count, marker] : cases) {
        Preferences::Delete("DiceUnlocked");
        Constant().CurrentLevelIndex = level;
        ServerDataConfig::DiceData()->Counts = count;
        Firebase().RestoreData();
        EXPECT_EQ(Preferences::GetInt("DiceUnlocked"), marker) << level << " " << count;
    }
}

TEST_F(FirebaseConfigTest, EachNewVersionOfTheConfigIsToldOnce) {
    Preferences::Delete("remoteConfigVersion");
    for (const int version : {1, 1, 4, 4}) {
        Config().ConstantData->ConfigVersion = version;
        Firebase().CheckAndLogRemoteConfigVersionUpdate();
    }
    std::string told;
    for (const auto& event : AnalyticsSDK::Reported("remote_config"))
        if (event.Properties.family != std::nullopt && event.Properties.value3 != std::nullopt)
            told += *event.Properties.kingdom + " " + *event.Properties.family + " " + *event.Properties.value3 + ", ";
    EXPECT_EQ(told, "first_open 0 1, update 1 4, ");
    EXPECT_EQ(Preferences::GetInt("remoteConfigVersion"), 4);
}

TEST_F(FirebaseConfigTest, TheStartingWalletFollowsTheConfigButCoinsThatWereBoughtStay) {
    Config().ConstantData->InitialCoins = 1234;
    Firebase().RestoreData();
    EXPECT_EQ(Constant().TotolCoins, 1234);
    Constant().isAPaidUser = true;
    Constant().TotolCoins = 90000;
    Firebase().RestoreData();
    Player().SetFirebaseData();
    EXPECT_EQ(Constant().TotolCoins, 90000);
}

TEST_F(FirebaseConfigTest, WhatAPlayerGotOnTheFirstLevelStaysWhenTheStartingAmountsChange) {
    Config().ConstantData->InitialCoins = 1000;
    Config().ConstantData->UndoCounts = 3;
    Player().SetFirebaseData();
    Constant().TotolCoins += 500;  // a gift
    ServerDataConfig::UndoData()->Counts += 2;
    const auto start = [] {
        Firebase().RestoreData();
        Player().SetFirebaseData();
        return std::pair(Constant().TotolCoins, ServerDataConfig::UndoData()->Counts);
    };
    EXPECT_EQ(start(), std::pair(1500, 5));
    Config().ConstantData->InitialCoins = 3000;
    Config().ConstantData->UndoCounts = 1;
    EXPECT_EQ(start(), std::pair(3500, 3));
    EXPECT_EQ(start(), std::pair(3500, 3));
}

TEST_F(FirebaseConfigTest, TheServicesComeUpOnceAndTakeTheConsentAlong) {
    PushMessages::State& device = PushMessages::TheDevice();
    device.Dependencies = PushMessages::Status::UnavailableMissing;
    Firebase().SyncFirebaseAnalyticsConsent(false);
    Firebase().SyncFirebaseAnalyticsConsent(true);
    Firebase().Init();
    Pass(0.5);
    EXPECT_FALSE(Firebase().IsFirebaseInitialized);
    device.Dependencies = PushMessages::Status::Available;
    Stage::Pause(true);
    Stage::Pause(false);  // back in the game, it tries again
    Firebase().Init();
    Pass(0.5);
    EXPECT_TRUE(Firebase().IsFirebaseInitialized);
    EXPECT_TRUE(device.IsConsentGranted);
    EXPECT_EQ(device.ConsentChanges, 1);
    EXPECT_EQ(device.UserId, Preferences::GetText("user_unique_id"));
    EXPECT_EQ(Reported("dev_event", "InitFirebase", "Info"), 1);
}

TEST_F(FirebaseConfigTest, ReportsMessagesOfTheGame) {
    Problems::Expect("FirebaseConfig.OnMessageReceived");
    PushMessages::Deliver({.Data = {{"data", R"({"id":"7","title":"Hi"})"}}, .Title = "x", .Body = "Come back"});
    PushMessages::Deliver({.Data = {{"data", "{}"}, {"af-uinstall-tracking", "true"}}});
    PushMessages::Deliver({.Data = {{"data", "no JSON"}}});
    PushMessages::Deliver({});
    const auto events = AnalyticsSDK::Reported("notif");
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].Properties.order, "7");
    EXPECT_EQ(events[0].Properties.value3, "Hi;Come back;;");
}
