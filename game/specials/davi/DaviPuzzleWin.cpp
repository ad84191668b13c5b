/*
 * Turns a solved puzzle into progress and a celebration. RecordDaviWin writes the longer streak
 * and should come before the meter, whose event reports the streak from the same record. The title
 * runs for two seconds and then moves the celebration on; after the dog's walk ShowAffectionMeter
 * plays the hearts, and their end offers the tap that leads out. Failures in the display or in
 * analytics are logged and the flow goes on.
 */
#include "game/specials/davi/DaviPuzzleWin.h"

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/events/davi/AffectionMeterController.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/Localize.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/specials/davi/DaviPath.h"
#include "game/win/Celebration.h"

COMPONENT(DaviPuzzleWin);

// The dog came home: its streak of days grows, and the puzzle can't be won again from a snapshot.
void DaviPuzzleWin::RecordDaviWin() {
    // The flag is raised before any work, so a second call can't add another day to the streak.
    if (hasDaviLevelWon) return;
    hasDaviLevelWon = true;
    // Sent before the counters below move on, so that it describes the level just won and the
    // attempts it took.
    LogDaviLevelWinEvent();
    FirebaseData::DaviDailyPuzzleProgress& progress = Davi::Progress();
    progress.HasSeenDaviInGameFTUE = true;
    GameStateManager::ResetSaveState("OnGameComplete_Davi");
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    Preferences::SetInt(Constants::PlayerPrefsKeys::DAVI_LEVEL_SAVE_STATE, 0);
    ++progress.CurrentStreak;
    ++progress.CurrentLevel;
    // The win belongs to the day the level was started: begun at 23:50 and solved at 00:10, it
    // counts for the earlier day. Without a start date, today is taken.
    progress.LastLevelWonDate =
        progress.LevelStartDate.empty() ? Davi::Today().ToText(Davi::DayPattern) : progress.LevelStartDate;
    progress.FailedAttemptsOnDay = 0;
    // Two days after the credited day, so a win on the 5th gives the 7th. If the stored text can't
    // be read as a date, the count runs from today.
    progress.StreakChanceDateLimit =
        DateTime::Parse(progress.LastLevelWonDate, Davi::DayPattern).value_or(Davi::Today()).AddDays(2).ToText(Davi::DayPattern);
    // Cleared only now, since the won date above is taken from it. The save must follow all the
    // changes, or the stored record would miss some.
    progress.LevelStartDate.clear();
    ServerConfig::Instance->SaveLocalData();
    DaviDailyPuzzleController::ScheduleDaviDailyPuzzleNotifications();
}

// Catches its own errors because RecordDaviWin calls it before saving; a failed event mustn't cost
// the player the win.
void DaviPuzzleWin::LogDaviLevelWinEvent() try {
    const BoardManager& board = *BoardManager::Instance;
    VezavOrerezAnalytics::LogActivityWithEocFallback(Constants::AnalyticsEvents::LEVEL_WIN,
                                                     {.kingdom = Constants::AnalyticsConstants::Home::DAILY_PUZZLE,
                                                      .order = std::to_string(ServerDataConfig::CurrentDaviLevelIndex()),
                                                      .family = std::to_string(ServerDataConfig::CurrentDaviLevelAttempts()),
                                                      .value = GameManager::Instance->moveNumber,
                                                      .value2 = float(board.Deck_Cards.Count()),
                                                      .value3 = std::to_string(board.GetMapCardCount())});
} catch (...) {
    AnalyticsSDK::LogException("GameManager.LogDaviLevelWinEvent");
}

GameWinType DaviPuzzleWin::DaviPuzzleWinTextAnim() {
    using enum GameWinType;
    const std::pair<GameWinType, Ref<SceneObject>> titles[] = {
        {PAWSOME, PawsomeWinAnim}, {BELOVED, BelovedWinAnim}, {CHERISHED, CherishedWinAnim}};
    // The draw is 0, 1 or 2, an index into the titles above; a new title needs a higher bound as
    // well.
    const auto& [type, title] = titles[Random::Range(0, 3)];
    try {
        CoinCounter::Instance->CoinButton->Object().SetActive(false);
        PlayingUI::Instance->NoAdsToggleObject->SetActive(false);
        OutOfMoves::Instance->End_Game_Btn->Object().SetActive(false);
        title->SetActive(true);
    } catch (...) {
        AnalyticsSDK::LogException("GameUIManager.DaviPuzzleWinTextAnim");
    }
    // Started outside the try and not awaited: the chosen type is returned at once, and the flow
    // continues even if the title couldn't be shown.
    Run(ContinueDaviWinFlow());
    return type;
}

// Calls the skip handler itself after two seconds, so the title passes without a tap.
Task<> DaviPuzzleWin::ContinueDaviWinFlow() {
    co_await Seconds(2);
    Celebration::Instance->OnTapToSkipClick();
}

static void OfferToLeave() {
    // Set before the tap is offered, so that even a quick tap finds it true.
    DaviPuzzleWin::Instance->IsDogAffectionShown = true;
    Celebration::Instance->OfferTap(Localize::TAP_TO_CONTINUE);
}

// The hearts end in OfferToLeave, and so does the error branch; otherwise a meter that fails would
// leave the player with no way on.
void DaviPuzzleWin::ShowAffectionMeter() try {
    const DaviPath& path = *DaviPath::Instance;
    path.dogAnim->SetLifts(true);  // above what the meter dims
    AffectionMeterOverlay->SetActive(true);
    AffectionMeterObject->SetActive(true);
    LogDaviStreakIncrease();
    AffectionMeter->HeartAnimationSync(path.dogRect->Child(0), OfferToLeave);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.ShowAffectionMeter");
    OfferToLeave();
}

// Reports the streak with the safe points around it, and 0 where there is none on that side. Its
// errors stay inside, so the hearts are still started.
void DaviPuzzleWin::LogDaviStreakIncrease() try {
    const int streak = Davi::Progress().CurrentStreak;
    AnalyticsSDK::LogUIViewedEvent(Constants::AnalyticsConstants::Game::STREAK_INCREASE,
                                   {.phylum = std::to_string(streak),
                                    .analyticsClass = std::to_string(Davi::SafePointBelow(streak).value_or(0)),
                                    .order = std::to_string(Davi::SafePointAbove(streak).value_or(0))});
} catch (...) {
    AnalyticsSDK::LogException("LogDaviStreakIncrease");
}
