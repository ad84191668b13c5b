#pragma once

#include <optional>

#include "engine/data/List.h"
#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

struct TrainRaceEventUserProgress;

// How many rivals of each kind race: Near ones keep close to the player, Slight and Far ones fall behind.
struct TrainRaceStageBotConfig {
    int NearCount = 0, SlightCount = 0, FarCount = 0;

    FIELDS(NearCount, SlightCount, FarCount)
};

// A station as it is for the players of a range of levels; with both bounds -1, for all others.
struct TrainRaceStageConfig {
    int LevelStart = -1, LevelEnd = -1;
    int PlayerCount = 0;  // trains on the track
    int TicketTarget = 0;
    int MaxWins = 0, MaxLosses = 0;  // levels; the station is lost with the last of either
    std::optional<TrainRaceStageBotConfig> Bot;
    std::optional<MilestoneReward> Reward;
    List<OptionalMilestone> OptionalRewards;

    FIELDS(LevelStart, LevelEnd, PlayerCount, TicketTarget, MaxWins, MaxLosses, Bot, Reward, OptionalRewards)
};

// The ranks of a station's popups in the home screen's queue, in place of those of the remote config.
struct TrainRacePopupConfig {
    std::optional<int> EntryPriority, ProgressPriority, EndPriority;
    std::optional<int> ProgressDelay;  // seconds after the station was entered

    FIELDS(EntryPriority, ProgressPriority, EndPriority, ProgressDelay)
};

struct TrainRaceStage {
    Shared<TrainRacePopupConfig> Popup;
    List<Shared<TrainRaceStageConfig>> Buckets;

    FIELDS(Popup, Buckets)
};

// Rivals don't play: they follow the player's tickets.
struct TrainRaceGlobalBotConfig {
    float NearMultiplier = 0.85f, SlightMultiplier = 0.55f, FarMultiplier = 0.3f;
    float Noise = 1;         // whole tickets more or less, by chance
    int FirstLevelBump = 2;  // they take the player for so much further after a station's first won level
    float SlightFinalMultiplier = 0.75f, FarFinalMultiplier = 0.3f;  // of the target, when the player has lost

    FIELDS(NearMultiplier, SlightMultiplier, FarMultiplier, Noise, FirstLevelBump, SlightFinalMultiplier, FarFinalMultiplier)
};

// A race of little trains over three stations, driven by the tickets that streaks earn. Its rules are TrainRaceLogic.
struct TrainRaceEvent : EventBase {
    int TicketsPerStreak = 1;
    int LossCooldownMinutes = 30, WinCooldownMinutes = 360;
    int IdleTimeoutMinutes = 15;      // without the end of a level, until the station is lost; 0: never
    int EntryPopupLevelCadence = 10;  // levels between two invitations
    List<Shared<TrainRaceStage>> Stages;
    std::optional<TrainRaceGlobalBotConfig> Bot;

    FIELDS_AFTER(EventBase, TicketsPerStreak, LossCooldownMinutes, WinCooldownMinutes, IdleTimeoutMinutes, EntryPopupLevelCadence,
                 Stages, Bot)

    // ---- The player's part in it ----

    Shared<TrainRaceEventUserProgress> TrainRaceProgress() const;  // the attached record, or else the stored one
    void SetUserProgress() override;
    void JoinEvent() override;
    void StampWindow(TrainRaceEventUserProgress& progress) const;
    TimeSpan RemainingPlayableEventTime() const override;
    bool CheckEntryCondition() const override;
    bool StaysAfterItsTime(const IEventUserProgress& run) const override;

    // ---- Its stations; none for one that isn't there ----

    int StageCount() const { return Stages.Count(); }
    Shared<TrainRaceStageConfig> GetStageConfig(int stageIndex, int level) const;
    Shared<TrainRaceStageConfig> GetResolvedStage(int stageIndex) const;  // for the level at which the run began
    Shared<TrainRacePopupConfig> GetStagePopup(int stageIndex) const;

private:
    void EnsureEventWindowStamped();
};
