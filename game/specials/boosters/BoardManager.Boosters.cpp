#include "game/board/BoardManager.h"
#include "engine/data/Preferences.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/StaticData.h"
#include "game/hud/PlayingUI.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/BoosterManager.h"

// The boosters that the player chose before the level come one after the other: the end of each starts the next.

namespace {

bool IsSelected(const char* booster) { return Preferences::GetInt(booster) == 1; }

struct SelectedBooster {
    const char* key;
    const char* name;
    Shared<ServerDataConfig::PowersData> owned;
    int givenAtUnlock, unlockLevel;
    bool& isActivated;
    bool& isTimedActivated;
};

// What is left of the dice's timed period, in seconds.
int DiceSecondsLeft() {
    const DateTime start = ServerDataConfig::ReadTimestamp(ServerDataConfig::GetDiceLostTime(), GameClock::Now());
    return FirebaseData::ConstantData()->DiceInfinitePowerTime - static_cast<int>((GameClock::Now() - start).TotalSeconds());
}

}

// When the level starts: what was chosen is reported, and counts for the attempt.
void BoardManager::NoteSelectedBoosters() {
    const FirebaseData::Constants& constants = *FirebaseData::ConstantData();
    BoosterData& used = LevelPlayData->BoosterData;
    const SelectedBooster all[] = {
        {StaticData::DiceSelect, "lucky_dice", ServerDataConfig::DiceData(), constants.DiceCounts, constants.DiceUnlockedIndex,
         used.IsDiceBoosterActivated, used.IsTimedDiceBoosterActivated},
        {StaticData::CrumpledSelect, "slicer", ServerDataConfig::CrumpledData(), constants.CrumpledCounts,
         constants.CrumpedUnlockedIndex, used.IsSlicerBoosterActivated, used.IsTimedSlicerBoosterActivated},
        {StaticData::WindMillSelect, "windmill", ServerDataConfig::WindMillCardData(), constants.WindMillCardCount,
         constants.WindMillUnlockedIndex, used.IsWindmillBoosterActivated, used.IsTimedWindmillBoosterActivated}};

    for (const SelectedBooster& booster : all) {
        if (!IsSelected(booster.key)) continue;
        const bool isTimed = booster.owned->IsInfinite;
        const bool isFirst =
            booster.owned->Counts == booster.givenAtUnlock && ServerDataConfig::CurrentLevelIndex() == booster.unlockLevel;
        const std::string source = isTimed ? "timed" : isFirst ? "ftue" : "user";
        const std::string level = ServerDataConfig::LevelIndexForAnalytics();
        const std::string attempts = ServerDataConfig::LevelAttemptsForPreBoardAnalytics();
        std::optional<int> secondsLeft;
        if (isTimed && booster.key == StaticData::DiceSelect) secondsLeft = DiceSecondsLeft();
        VezavOrerezAnalytics::LogActivityWithEocFallback(
            "level_prep",
            AnalyticsSDK::GetProperties("booster_selected", booster.name, {}, level, attempts, secondsLeft, {}, source));
        VezavOrerezAnalytics::LogEconomyWithEocFallback(
            "level_prep", booster.name, "spend",
            AnalyticsSDK::GetProperties("booster_selected", booster.name, source, level, attempts, 1, 0, {},
                                        booster.owned->Counts - 1));
        if (!isTimed)
            GameStateManager::SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(
                ++ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount);
        if (!isRestoring) (isTimed ? booster.isTimedActivated : booster.isActivated) = true;
    }
}

Task<> BoardManager::CheckAndTriggerBooster() {
    co_await Seconds(0.2);
    co_await TriggerBooster();
}

Task<> BoardManager::TriggerBooster() {
    if (!IsWildRushRewardGiven && !DaviDailyPuzzleController::IsDaviPuzzleLevel() &&
        ServerDataConfig::CurrentLevelIndex() > ExperimentHelper::WildRushUnlockLevel() &&
        ExperimentHelper::IsWildRushApplicable()) {
        co_await PlayingUI::Instance->WildRushPouchRewardAnim();
        IsWildRushRewardGiven = true;
        co_await Seconds(0.4);
    } else if (!IsWindmillRewardGiven && IsSelected(StaticData::WindMillSelect)) {
        AddWindMillBooster();
        IsWindmillRewardGiven = true;
    } else if (!IsDiceRewardGiven && IsSelected(StaticData::DiceSelect)) {
        BoosterManager::Instance->DiceBooster();
        IsDiceRewardGiven = true;
    } else if (!IsSlicerRewardGiven && IsSelected(StaticData::CrumpledSelect)) {
        if (!LevelMapData::Instance->map.data->DataOfRope.empty()) co_await Seconds(0.5);
        CrumpledPaper_Booster();
        IsSlicerRewardGiven = true;
    } else if (IsSelected("IsThunderBoosterSelected")) {
        BoosterManager::Instance->Thunder_Booster();
    } else {
        Run(OnBoosterAnimationComplete());
    }
}

Task<> BoardManager::OnBoosterAnimationComplete() {
    co_await Seconds(0.1);
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    ProcessConfig::Instance->IsAnimationPlaying = false;
    isRestoring = false;
}
