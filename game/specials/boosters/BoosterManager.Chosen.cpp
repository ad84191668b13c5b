#include "game/specials/boosters/BoosterManager.h"

#include "engine/data/Preferences.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/PlayingUI.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/slicer/Slicer.h"
#include "game/specials/windmill/Windmill.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

// The boosters that the player chose before the level come one after the other: the end of each starts the next.

// What is left of the dice's timed period as analytics count it: against the length of the gift.
static int DiceSecondsLeft() { return FirebaseData::ConstantData()->DiceInfinitePowerTime - TimedPeriod::Dice.Elapsed(); }

static bool IsSelected(Boosters kind) { return Booster::Of(kind).IsSelected(); }
static bool IsThunderSelected() { return Preferences::GetInt("IsThunderBoosterSelected") == 1; }

static bool& ActivatedFlag(BoosterData& used, Boosters kind, bool isTimed) {
    if (kind == Boosters::Dice) return isTimed ? used.IsTimedDiceBoosterActivated : used.IsDiceBoosterActivated;
    if (kind == Boosters::Crumpled) return isTimed ? used.IsTimedSlicerBoosterActivated : used.IsSlicerBoosterActivated;
    return isTimed ? used.IsTimedWindmillBoosterActivated : used.IsWindmillBoosterActivated;
}

// What was chosen is reported, and counts for the attempt.
void BoosterManager::LevelStart() {
    const BoardManager& board = *BoardManager::Instance;
    for (const Booster& booster : Booster::All()) {
        if (!booster.IsSelected()) continue;
        const bool isTimed = booster.Stock()->IsInfinite;
        const bool isFirst =
            booster.Stock()->Counts == (*FirebaseData::ConstantData()).*booster.FirstCount && booster.IsUnlockLevel();
        const std::string source = isTimed   ? Words::PreBooster::TIMED
                                   : isFirst ? Words::PreBooster::FTUE
                                             : Words::PreBooster::USER;
        const std::string level = ServerDataConfig::LevelIndexForAnalytics();
        const std::string attempts = ServerDataConfig::LevelAttemptsForPreBoardAnalytics();
        std::optional<int> secondsLeft;
        if (isTimed && booster.Kind == Boosters::Dice) secondsLeft = DiceSecondsLeft();
        VezavOrerezAnalytics::LogActivityWithEocFallback(Events::LEVEL_PREP, {.kingdom = Words::Game::BOOSTER_SELECTED,
                                                                              .phylum = booster.Name,
                                                                              .order = level,
                                                                              .family = attempts,
                                                                              .value = secondsLeft,
                                                                              .value3 = source});
        VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::LEVEL_PREP, booster.Name, Words::Economy::SPEND,
                                                        {.kingdom = Words::Game::BOOSTER_SELECTED,
                                                         .phylum = booster.Name,
                                                         .analyticsClass = source,
                                                         .order = level,
                                                         .family = attempts,
                                                         .value = 1,
                                                         .value2 = 0,
                                                         .totalValue = booster.Stock()->Counts - 1});
        if (!isTimed)
            GameStateManager::SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(
                ++ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount);
        if (!board.isRestoring) ActivatedFlag(board.LevelPlayData->BoosterData, booster.Kind, isTimed) = true;
    }
}

Task<> BoosterManager::CheckAndTriggerBooster() {
    co_await Seconds(0.2);
    co_await TriggerBooster();
}

Task<> BoosterManager::TriggerBooster() {
    if (!IsWildRushRewardGiven && !DaviDailyPuzzleController::IsDaviPuzzleLevel() && WildRush::IsUnlocked()) {
        co_await PlayingUI::Instance->WildRushPouchRewardAnim();
        IsWildRushRewardGiven = true;
        co_await Seconds(0.4);
    } else if (!IsWindmillRewardGiven && IsSelected(Boosters::WindMill)) {
        Windmill::Instance->AddWindMillBooster();
        IsWindmillRewardGiven = true;
    } else if (!IsDiceRewardGiven && IsSelected(Boosters::Dice)) {
        DiceBooster();
        IsDiceRewardGiven = true;
    } else if (!IsSlicerRewardGiven && IsSelected(Boosters::Crumpled)) {
        if (!LevelMapData::Instance->map.data->DataOfRope.empty()) co_await Seconds(0.5);
        Slicer::Instance->CrumpledPaper_Booster();
        IsSlicerRewardGiven = true;
    } else if (IsThunderSelected()) {
        Thunder_Booster();
    } else {
        Run(OnBoosterAnimationComplete());
    }
}

void BoosterManager::ContinueBoosters() {
    if (IsThunderSelected())
        Thunder_Booster();
    else
        Run(CheckAndTriggerBooster());
}

Task<> BoosterManager::OnBoosterAnimationComplete() {
    co_await Seconds(0.1);
    BoardManager::Instance->isRestoring = false;
    // The slicer may have won the level.
    if (GameManager::Instance->Current_Game_State >= Game_States::WIN) co_return;
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    Plus::SendOpenPlusCards();
}
