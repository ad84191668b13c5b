#pragma once

#include "game/events/EventBase.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/events/jigsaw/PuzzleDetails.h"

struct JigsawPuzzleEventUserProgress;

// A week in which won levels give tokens, and tokens uncover the pieces of six pictures. The weeks come from a schedule of their
// own; who finishes early may play the same pictures again as XL.
struct JigsawPuzzleEvent : EventBase {
    using Puzzles = List<Shared<::PuzzleDetails>>;
    using Weeks = List<Shared<JigsawPuzzleInstance>>;
    static constexpr int MinimumPuzzlePiecesThatCanBeCompletedForAutoPopupDefault = 1;
    static constexpr int CooldownPeriodForAutoPopupInSecondsDefault = 900;

    int ShowEventAfterCompleteForTime = 0;  // minutes
    Weeks Instances;
    List<Shared<JigsawThemeDetails>> ThemeDetails;
    Puzzles PuzzleDetails, XLPuzzleDetails;
    List<OptionalMilestone> OptionalMilestones, OptionalXLMilestones;                      // join a puzzle's reward
    List<OptionalMilestone> OptionalGrandPrizeMilestones, OptionalGrandPrizeXLMilestones;  // replace one in the grand prize
    int EventForeshadowLevel = 0;
    int MinimumPuzzlePiecesThatCanBeCompletedForAutoPopup = 0;
    int CooldownPeriodForAutoPopupInSeconds = 0;
    bool ConsiderPowerupUsageInLevelForAutoPopup = false;

    int GetCooldownPeriodForAutoPopupInSeconds() const;
    int GetMinimumPuzzlePiecesThatCanBeCompletedForAutoPopup() const;

    // ---- The schedule ----

    void SetInstanceDetails() override;
    // The week that runs, else the next to start, else the first. None when a start can't be read.
    Shared<JigsawPuzzleInstance> GetRunningOrNearestEvent(const Weeks& weeks) const;
    Shared<JigsawPuzzleInstance> GetRunningOrNearestEvent() const { return GetRunningOrNearestEvent(Instances); }
    Shared<JigsawPuzzleInstance> GetNextRunningEventInstance() const;
    std::string GetBundleName() const;
    std::string GetBundleVersion() const;
    DateTime GetEventStartTime() const override;  // these two in UTC
    DateTime GetEventEndTime() const override;
    TimeSpan RemainingPlayableEventTime() const override;  // none before the week starts
    TimeSpan RemainingPlayableEventTime1() const;
    bool IsWithinTimeRange() const override;

    // ---- The puzzles of the run, normal or XL ----

    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;
    const Puzzles& GetPuzzleDetails() const;
    int GetPuzzlesCount() const { return GetPuzzleDetails().Count(); }
    const Puzzles& GetNormalPuzzleDetails() const { return PuzzleDetails; }
    int GetNormalPuzzlesCount() const { return PuzzleDetails.Count(); }
    bool HasXLPuzzles() const { return !XLPuzzleDetails.empty(); }

    Shared<::PuzzleDetails> GetCurrentPuzzle() const;  // the last one, for an index beyond the list
    PieceMatrix GetCurrentPuzzlePieceRequirements() const;
    std::optional<Zadivavor::RewardByUserType> GetCurrentPuzzleRewards() const;
    std::optional<MilestoneReward> GetCurrentPuzzleRewardForUserType(UserType userType) const;

    // ---- The player's part. None of these saves. ----

    void SetUserProgress() override;
    bool IsPlayed() const override;
    bool Collects() const override;
    std::optional<RoomForXL> GetRoomForXL() const override;
    Shared<JigsawPuzzleEventUserProgress> JigsawPuzzleProgress() const;
    Shared<JigsawPuzzleEventUserProgress> GetNewUserProgressForJigsawPuzzle() const;  // the stored one, if there is one

    const PieceMatrix& GetCurrentPuzzleProgress() const;
    void UpdatePuzzleProgress(PieceMatrix states);
    void UpdatePuzzleProgress(int row, int column, int state);
    void AdvanceToNextPuzzle();

    int GetAvailablePuzzleTokens() const;
    void SetAvailablePuzzleTokens(int count);
    void AddPuzzleTokens(int count) { SetAvailablePuzzleTokens(GetAvailablePuzzleTokens() + count); }
    void ConsumePuzzleToken();

    bool HasUserCompletedAllPuzzles() const;
    bool HasSeenFTUE() const;
    bool IsXLVersionRunning() const;
    bool IsEventOver() const;
    bool HasEventTimerEnded() const;
    void SetHasSeenFTUE(bool hasSeen);
    void SetFirstPlayedThemeFromCurrentPuzzle();

    std::string DooberSprite() const override;
    std::optional<LostItem> LostOnQuit() const override;

    FIELDS_AFTER(EventBase, ShowEventAfterCompleteForTime, Instances, ThemeDetails, PuzzleDetails, XLPuzzleDetails,
                 OptionalMilestones, OptionalXLMilestones, OptionalGrandPrizeMilestones, OptionalGrandPrizeXLMilestones,
                 EventForeshadowLevel, (MinimumPuzzlePiecesThatCanBeCompletedForAutoPopup, Key("ppcfap")),
                 (CooldownPeriodForAutoPopupInSeconds, Key("cd")), (ConsiderPowerupUsageInLevelForAutoPopup, Key("lwp")))
};
