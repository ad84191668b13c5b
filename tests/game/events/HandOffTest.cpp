#include "game/events/HandOff.h"

#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "tests/Payloads.h"
#include "tests/game/events/EventsTest.h"

namespace {

std::string heard;

template <char Name, int Tenths>
HandOff::Part PartOf(const char* id) {
    return {id, [] { return true; },
            []() -> Task<> {
                heard += Name;
                co_await Seconds(Tenths / 10.0);
                heard += {'~', Name};
            },
            [] { heard += {'>', Name}; }};
}

struct AfterAWin : EventsTest {
    void SetUp() override {
        EventsTest::SetUp();
        HandOff::Events = {};
        Player().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
        Player().LevelEndProgressData->LevelPlayData = MakeShared<UserLevelPlayData>();
    }
};

}

TEST_F(AfterAWin, TheTopBarPlaysAloneThenTheOthersSideBySide) {
    for (const auto& part : {PartOf<'j', 1>("008"), PartOf<'p', 10>("003"), PartOf<'t', 10>("011")}) HandOff::Events.Add(part);
    catalogue.ShowEventProgressOnGameStart();
    game.Pass(1.9);
    EXPECT_EQ(heard, "t~tpj~j");
    EXPECT_TRUE(Player().LevelEndProgressData);
    game.Pass(0.3);
    EXPECT_FALSE(Player().LevelEndProgressData);
}

TEST_F(AfterAWin, AKindThatNoOrderNamesPlaysLastAndIsSkippedLast) {
    for (const auto& part : {PartOf<'n', 1>("new"), PartOf<'t', 10>("011"), PartOf<'j', 1>("008")}) HandOff::Events.Add(part);
    catalogue.ShowEventProgressOnGameStart();
    game.Pass(3);
    EXPECT_EQ(heard, "t~tj~jn~n");
    heard.clear();
    DashboardAutoOpen::OnVisitEnds();
    EXPECT_EQ(heard, ">t>j>n");
}

TEST_F(AfterAWin, WithoutAnyEventTheResultIsStillPutAway) {
    catalogue.ShowEventProgressOnGameStart();
    game.Pass(0.1);
    EXPECT_FALSE(Player().LevelEndProgressData);
}

TEST_F(AfterAWin, LeavingInTheMiddleEndsTheShowAndTakesTheRestIn) {
    for (const auto& part : {PartOf<'p', 10>("003"), PartOf<'t', 10>("011")}) HandOff::Events.Add(part);
    DashboardAutoOpen::OnVisitBegins();
    catalogue.ShowEventProgressOnGameStart();
    Player().LevelEndProgressData->LevelPlayData->BoardData.NumberOfHeartCards = 9;
    EXPECT_EQ(catalogue.copyLevelEndProgressData->LevelPlayData->BoardData.NumberOfHeartCards, 0);
    game.Pass(0.5);
    DashboardAutoOpen::OnVisitEnds();
    game.Pass(3);
    EXPECT_EQ(heard, "t>t>p");
    EXPECT_FALSE(Player().LevelEndProgressData || catalogue.copyLevelEndProgressData);
}

TEST_F(AfterAWin, ALevelGivesNoMoreRedCardsThanTheCap) {
    UserLevelPlayData level{.BoardData = {.NumberOfHeartCards = 100, .NumberOfDiamondCards = 50}};
    EXPECT_EQ(EventManager::GetMilestoneRequirementCurrency(level, "red_cards"), 144);
    EXPECT_EQ(EventManager::GetMilestoneRequirementCurrency(level, "trophies"), 0);
    EventManager::UseMilestoneRequirementCurrency(level, "red_cards", 104);
    EXPECT_EQ(level.BoardData.NumberOfDiamondCards, 46);
    EXPECT_EQ(EventManager::GetMilestoneRequirementCurrency(level, "red_cards"), 40);
}

TEST_F(AfterAWin, AHardLevelHasOneDrawForAnEnvelope) {
    const auto album = EventManager::AllProgress().StampCollection = MakeShared<StampCollectionEventUserProgress>();
    album->Id = "010";
    album->SetEndTime(March(30, 0));
    album->IsEventStarted = album->HasSeenEventStartPopup = Player().hasSeenStampFTUI = true;
    Define<StampCollectionEvent>("010")->SetExistingUserProgress();
    RunningNow();
    FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty->HardLevels = {
        ServerDataConfig::LastLevelWonIndex()};
    bool& isDrawn = Player().LevelEndProgressData->LevelPlayData->HasGivenEnvelopeRewardOnLevelWin;

    for (const int chance : {0, 1}) {
        UsePayload("stamp_reward_config", R"({"HardLevelConfig": {"EnvelopeReward": "blue_envelope", "FirstWinOnly": false,
            "EnvelopeDropProbability": )" + std::to_string(chance) +
                                              "}}");
        isDrawn = false;
        catalogue.CheckAndAddHardLevelEnvelopeReward();
        EXPECT_TRUE(isDrawn);
        EXPECT_EQ(EventManager::GetRewardCurrentCount("blue_envelope"), chance);
    }
}
