/*
 * These tests cover the progress that a player has in live events, kept in one collection with a
 * slot for each kind of event. An event's id selects the slot, and the functions that meet an
 * event return the record found there or make a new one from the event's details. The tests work
 * on the collection inside the player's constant data, and some set it to null first to show that
 * it is made when needed.
 */
#include "game/playerdata/record/EventUserProgressCollection.h"

#include <typeinfo>

#include "engine/data/Problem.h"
#include "game/events/EventVersionDetails.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/rewards/Payment.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using namespace FirebaseData;

class EventProgress : public PlayerDataTest {
protected:
    static EventUserProgressCollection& Slots() { return *Constant().UserEventProgressList; }
    // The instance 4 and the variant 2 differ from each other, so a test can tell which detail
    // reached the new record.
    static Zadivavor::EventVersionDetails Event(const char* id) {
        Zadivavor::EventVersionDetails event;
        event.id = id;
        event.instanceId = 4;
        event.variantId = 2;
        return event;
    }
};

TEST_F(EventProgress, EveryEventFindsItsSlotByItsId) {
    auto shown = MakeShared<EventUserProgress>();
    // Ids 001 and 011 lead to the same slot. What is stored under one is found and removed under
    // the other.
    Slots().SetDetailsForEvent("001", shown);
    EXPECT_EQ(Slots().GetDetailsForEvent("011"), Shared<IEventUserProgress>(shown));
    Slots().RemoveDetailsForEvent("011");
    EXPECT_FALSE(Slots().ZuziruzUzazu);

    // With an unknown id, storing does nothing and reading gives null. The id must match in full,
    // so "1" does not stand for "001".
    for (const char* unknown : {"014", "1", ""}) {
        Slots().SetDetailsForEvent(unknown, shown);
        EXPECT_FALSE(Slots().GetDetailsForEvent(unknown));
    }
    auto challenge = MakeShared<VozudChallengeEventUserProgress>();
    Slots().SetDetailsForEvent("002", challenge);
    // A progress of the wrong type is refused before the slot changes, so the challenge stored
    // earlier is still there afterwards.
    EXPECT_THROW(Slots().SetDetailsForEvent("002", MakeShared<MonthlyPassEventUserProgress>()), std::bad_cast);
    EXPECT_EQ(Slots().VozudChallenge, challenge);
}

TEST_F(EventProgress, TheStartedChallengeIsTheRunningOne) {
    Slots().VozudChallenge = MakeShared<VozudChallengeEventUserProgress>();
    Slots().VozudChallengeV2 = MakeShared<VozudChallengeEventUserProgress>();
    // Having a record is not enough. While neither challenge is started the answer is null, and
    // then it is the one whose flag is set.
    EXPECT_FALSE(Slots().GetRunningVozudChallengeProgress());
    Slots().VozudChallengeV2->IsEventStarted = true;
    EXPECT_EQ(Slots().GetRunningVozudChallengeProgress(), Slots().VozudChallengeV2);
}

TEST_F(EventProgress, ACopyIsIndependent) {
    Slots().SkyDash = MakeShared<SkyDashEventUserProgress>();
    Slots().SkyDash->MilestoneRewardsStatus = {MilestoneRewardStatus::CLAIMED};
    auto copy = Slots().DeepCopy();
    // The change is made inside a list of a nested object, where a copy that shared its slots with
    // the original would show it too.
    Slots().SkyDash->MilestoneRewardsStatus[0] = MilestoneRewardStatus::ACHIEVED;
    EXPECT_EQ(copy->SkyDash->MilestoneRewardsStatus[0], MilestoneRewardStatus::CLAIMED);
}

TEST_F(EventProgress, MeetingAnEventMakesItsRecordOnce) {
    Constant().UserEventProgressList = nullptr;
    auto pass = GetEventUserProgressForMonthlyPass(Event("003"), 30);
    EXPECT_EQ(pass->VIPRewardsStatus, List<MilestoneRewardStatus>(30, MilestoneRewardStatus::UNACHIEVED));
    EXPECT_EQ(pass->EventEndTimeInUTCString, "2026-03-31 23:59:59");
    EXPECT_EQ(pass->EventInstanceId, 4);
    // The count matters only when a record is made. Asking again with 12 returns the same object,
    // with its 30 rewards.
    EXPECT_EQ(GetEventUserProgressForMonthlyPass(Event("003"), 12), pass);

    pass->Id.clear();  // counts as none
    EXPECT_EQ(GetEventUserProgressForMonthlyPass(Event("003"), 12)->FreeRewardsStatus.Count(), 12);

    Constant().CurrentLevelIndex = 45;
    EXPECT_EQ(GetEventUserProgressForZuziruzUzazu(Event("011"))->JoinLevel, 45);
    EXPECT_EQ(GetEventUserProgressForZerirarCastle(Event("004"))->CurrentEventRemainingParticipantsCount, 100);
    // A general progress does not fit the typed slot of 006, hence the bad_cast. The unknown id
    // 099 has no such slot and gets a record with the variant of its details.
    EXPECT_THROW(GetEventUserProgress(Event("006")), std::bad_cast);
    EXPECT_EQ(GetEventUserProgress(Event("099"))->Variant, 2);
}

TEST_F(EventProgress, AJigsawStartsWithAllPiecesCovered) {
    Problems::Expect("FirebaseData.GetEventUserProgressForJigsawPuzzle");
    auto puzzle = GetEventUserProgressForJigsawPuzzle(Event("008"), 6, {{3, 3, 4}, {4, 5, 5}});
    // The given grid sets only the shape: two rows of three numbers become two rows of three
    // zeros.
    EXPECT_EQ(puzzle->CurrentPuzzleProgress, (List<List<int>>{{0, 0, 0}, {0, 0, 0}}));
    EXPECT_TRUE(puzzle->ShouldShowLastChance);
    // The slot must be emptied first, or the puzzle made above would be returned. Rows of unequal
    // length, here two and one, give no progress grid at all.
    Slots().JigsawPuzzle = nullptr;
    EXPECT_TRUE(GetEventUserProgressForJigsawPuzzle(Event("008"), 6, {{3, 3}, {4}})->CurrentPuzzleProgress.empty());
}

TEST_F(EventProgress, TakesOverWhatWasGivenToAPlayerWhoHadntMetTheEvent) {
    Constant().UserEventProgressList = nullptr;
    // The player has no collection yet, so these gifts must be kept until the events are met.
    // Pieces add up to 3 + 4 = 7, while two envelopes become two entries in a list.
    Pay({{"jigsaw_puzzle_piece", 3}, {"red_envelope", 2}});
    Pay({{"jigsaw_puzzle_piece", 4}});
    EXPECT_EQ(GetEventUserProgressForJigsawPuzzle(Event("008"), 1, {{1}})->AvailablePuzzleTokens, 7);
    EXPECT_EQ(GetEventUserProgressForStampCollection(Event("010"))->RewardEnvelopeDetailsList.Count(), 2);
}

TEST_F(EventProgress, AnEventIsOverOnlyAfterItsLastSecond) {
    EventUserProgress progress;
    // A progress without an end time counts as over.
    EXPECT_TRUE(progress.IsEventOver());
    progress.EventEndTimeInUTCString = "2026-03-10 12:00:00";
    GameClock::SetTime(DateTime(2026, 3, 10, 11, 59, 59, DateTime::Kind::Utc));
    EXPECT_FALSE(progress.IsEventOver());
    GameClock::SetTime(DateTime(2026, 3, 10, 12, 0, 1, DateTime::Kind::Utc));
    EXPECT_TRUE(progress.IsEventOver());

    // The current milestone is the one being worked on, so the last completed is 4 - 1 = 3. Once
    // the event is completed, the fourth counts too.
    progress.CurrentMilestoneOrder = 4;
    EXPECT_EQ(progress.GetLastCompletedMilestoneOrder(), 3);
    progress.IsEventCompleted = true;
    EXPECT_EQ(progress.GetLastCompletedMilestoneOrder(), 4);
}
