#include "game/win/LevelWin.h"

#include <algorithm>
#include <ranges>

#include "engine/data/DateTime.h"
#include "engine/data/Preferences.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/dashboard/rewards/CreditController.h"
#include "game/events/EventManager.h"
#include "game/events/IEventUserProgress.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/royalchallenge/VozudChallengeEvent.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PlayerAnalytics.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(LevelWin);

namespace Keys = Constants::PlayerPrefsKeys;
namespace Words = Constants::AnalyticsConstants;

using ServerDataConfig::Player;
static ServerDataConfig::CurrentUpdatedData& Attempt() { return *ServerDataConfig::Data()->CurrentData; }
static bool IsDogPuzzle() { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); }

// ---- What the level pays ----

// Each card left in the talon pays a little more than the one before, a wild card twice.
int LevelWin::GetTalonCoins() const {
    if (!BoardManager::Instance) return 0;
    const FirebaseData::LevelCostData& economy = FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex());
    int value = economy.GetxRemainingCardRewardsStartValue(), coins = 0;
    for (const Ref<Card>& card : std::views::reverse(BoardManager::Instance->Deck_Cards)) {
        coins += card->Is_WildCard ? 2 * value : value;
        value += economy.GetxRemainingCardRewardsIncrementValue();
    }
    return coins;
}

int LevelWin::GetWalletCoins() const {
    const int reward = Preferences::GetInt(Keys::LEVEL_REWARD_COINS);
    if (reward != 0) return reward;
    return Wallet::Instance ? Wallet::Instance->walletValue : 0;
}

void LevelWin::UpdateGameState() try {
    // Nobody hands out a puzzle's coins, and they would take the place of the next level's.
    if (IsDogPuzzle()) return OnLevelComplete();
    // The home screen hasn't handed out the last reward yet: that one stays.
    if (isOnLevelCompleteCalled || Preferences::GetInt(Keys::LEVEL_REWARD_COINS) >= 1) return;
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    const int coins = Wallet::Instance->WithAwaited() + GetTalonCoins() + int(FirebaseData::GetLevelRewards(level));
    OneSave::Of([&] {
        RewardController::SetRewardCoins(LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(level) * coins);
        OnLevelComplete();
    });
} catch (const std::exception& problem) {
    ReportToDevelopers("UpdateGameState", problem);
}

// ---- The win goes into the player's record ----

void LevelWin::OnLevelComplete() {
    if (isOnLevelCompleteCalled) return;
    isOnLevelCompleteCalled = true;
    try {
        OneSave::Of([this] { RecordWin(); });
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnLevelComplete", problem);
    }
}

void LevelWin::RecordWin() {
    const bool isDogPuzzle = IsDogPuzzle();
    const int level = ServerDataConfig::CurrentLevelIndex();
    const Ref<AppsFlyerManager>& attribution = AppsFlyerManager::Instance;
    if (level == Constants::Appsflyer::LEVEL_INDEX_FOR_GAME_ASSIST && attribution)
        attribution->onGameAssistOnLevel1(FirstTimeUserInterface::Instance->gameAssistCount);
    if (EventManager::Instance && !isDogPuzzle) EventManager::Instance->CheckForProgressOnGameEnd();
    PlayingHandle::NotifyTrainRace(TrainRaceLogic::OnLevelWin, "GameUIManager.CommitTrainRaceLevelWin");
    if (level == 3) {
        Player().IsCreditActivated = true;
        if (CreditController::Instance) CreditController::Instance->IsCreditAvailable = true;
    }
    if (!isDogPuzzle) {
        RewardController::SetStarWaiting();
        ServerDataConfig::UpdateWeeklyWins();
        CountWildRushStreak();
    }

    Attempt().ResetSkyDashCurrentMilestoneOnLevelLose = false;
    Attempt().HasUserStartedLevel = false;
    Attempt().LifeDecrementedOnLevelLose = true;
    if (const auto& progress = Player().LevelEndProgressData; progress && progress->LevelPlayData)
        progress->LevelPlayData->HasWonLevel = true;
    if (GameManager::Instance->IsBonusLevel) Preferences::SetInt(StaticData::RatingPopupViewInLevel, 0);

    if (attribution) attribution->OnLevelCompleted(level);
    if (!isDogPuzzle && level == Constants::Appsflyer::FIVE_PUZZLE_COMPLETE_COUNT) {
        using namespace Constants::Appsflyer::Events;
        if (attribution) attribution->sendCustomEvent(FIVE_LEVELS_COMPLETE, {});
        AnalyticsSDK::LogActivityEvent(APPSFLYER_POSTBACK, {.kingdom = FIVE_LEVELS_COMPLETE});
        AdEventTracker::TrackTutorialComplete();
    }
    ServerDataConfig::SetLastLevelWonDetails();
    lastWonLevelDifficultyRewardMultiplier =
        LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(ServerDataConfig::LastLevelWonIndex());
    if (!isDogPuzzle) {
        TakeChallengeTrophies();
        AdvanceLevel();
    }
    if (const Ref<PlayerAnalytics>& habits = PlayerAnalytics::Instance;
        !isDogPuzzle && habits && habits->IsNewDayNewSessionManipulationEnable())
        habits->ManipulateLevelCount++;
}

// Levels won in a row, up to the highest tier
void LevelWin::CountWildRushStreak() {
    if (!ExperimentHelper::IsWildRushApplicable() ||
        ServerDataConfig::CurrentLevelIndex() < ExperimentHelper::WildRushUnlockLevel())
        return;
    constexpr int Tiers = Constants::Size::WILD_RUSH_TIER_COUNT;
    const int streak = Player().LevelWinStreak + 1;
    ProcessConfig::Instance->IsPersistingOnLastWildRushReward = streak == Tiers + 1;
    Player().LevelWinStreak = std::clamp(streak, 0, Tiers);
    if (streak == Tiers && PersonalisedLevelTuningManager::Instance)
        PersonalisedLevelTuningManager::Instance->ZoneActionOccurred(ZoneAction::WildRushIsComplete, Tiers);
}

static Shared<UserLevelPlayData> PlayedLevel() {
    if (BoardManager::Instance) return BoardManager::Instance->LevelPlayData;
    const auto& won = Player().LevelEndProgressData;
    return won ? won->LevelPlayData : nullptr;
}

bool LevelWin::IsDoubled() {
    const Shared<UserLevelPlayData> level = PlayedLevel();
    return (level && level->Is2xPowerActivated) || Preferences::GetInt(Keys::IS_2X_INFINITE) == 1;
}

// The home screen's challenge takes them from here.
void LevelWin::TakeChallengeTrophies() {
    const auto challenge = EventManager::Instance ? EventManager::Instance->GetVozudChallengeEvent() : nullptr;
    if (!challenge) return;
    const auto& events = Player().UserEventProgressList;
    const Shared<IEventUserProgress> progress = events ? events->GetDetailsForEvent(challenge->Id) : nullptr;
    const bool mayCount = ServerDataConfig::TotalTrophies() > 0 || NetworkData::IsOnline();
    // Those that are won when the player's own is over wait for the next.
    const bool isOpen = progress && (!progress->IsEventTimeOver() || EventManager::IsWithinTimeRange(*challenge));
    if (mayCount && isOpen)
        RewardController::SetTrophiesWaiting(RewardController::TrophiesWaiting() +
                                             lastWonLevelDifficultyRewardMultiplier * (IsDoubled() ? 2 : 1));
    else if (!NetworkData::IsOnline())
        LogLeaderboardFailedToStartEvent();
}

static void AdvanceInLeague() {
    const int shields = LevelWin::GetVezavOrerezShieldCountForWin(ServerDataConfig::CurrentVezavOrerezRoundIndex(),
                                                                  ServerDataConfig::CurrentVezavOrerezlevelIndex());
    VezavOrerezEventUserProgress& league = *Player().UserEventProgressList->VezavOrerez;
    league.ShieldCount += shields;
    league.RoundNumber++;
    if (league.LevelEndIndex >= 1 && league.CurrentLevelIndex + 1 > league.LevelEndIndex) league.IsOverflowStarted = true;
    league.CurrentLevelIndex = league.IsOverflowStarted && LevelManipulator::Instance
                                   ? LevelManipulator::Instance->PickOverflowLevel()
                                   : league.CurrentLevelIndex + 1;
}

void LevelWin::AdvanceLevel() {
    const Ref<VezavOrerezEventController>& controller = VezavOrerezEventController::Instance;
    const bool isLeagueRunning = ServerDataConfig::IsVezavOrerezRunning();
    const bool isCycleOver = controller ? controller->IsCycleEndedForProgress() : ServerDataConfig::IsVezavOrerezCycleOver();
    if (!isLeagueRunning)
        Player().CurrentLevelIndex++;
    else if (!isCycleOver)
        AdvanceInLeague();

    Player().LastLevelCompletedAt = AnalyticsSDK::Now();
    AnalyticsSDK::ShouldUseCurrentLevel = false;
    Preferences::SetInt(StaticData::Mistakes, 0);
    if (!isLeagueRunning) PlayingScore::Instance->AddStars(1);
    Preferences::SetInt(Keys::SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL, 0);
    Preferences::SetInt(Keys::KENNEL::SHOULD_SHOW_USER_LEVEL_PROGRESS, 1);
    Attempt().TurnToNextLevel();
}

int LevelWin::GetVezavOrerezShieldCountForWin(int round, int level) {
    const LevelDifficulty ofRound = LevelDifficultyIndicator::GetLevelDifficulty(round);
    int shields = 1;
    if (LevelDifficultyIndicator::GetLevelDifficulty(level) == LevelDifficulty::BONUS || ofRound == LevelDifficulty::SUPER_HARD)
        shields = 3;
    else if (ofRound == LevelDifficulty::HARD)
        shields = 2;
    return IsDoubled() ? 2 * shields : shields;
}

void LevelWin::LogLeaderboardFailedToStartEvent() {
    AnalyticsSDK::Text id, start;
    if (const auto challenge = EventManager::Instance->GetVozudChallengeEvent()) {
        id = challenge->Id;
        if (const auto& events = Player().UserEventProgressList)
            if (const Shared<IEventUserProgress> progress = events->GetDetailsForEvent(challenge->Id))
                start = progress->EventStartTimeInUTCString;
    }
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::EVENT_START_FAILED,
                                   {.kingdom = Words::VOZUD_CHALLENGE, .phylum = id, .family = start, .value3 = Words::OFFLINE});
}

// ---- What the wallet earned, for analytics ----

LevelWin::WonLevel LevelWin::GetWonLevel() {
    if (IsDogPuzzle())
        return {std::to_string(ServerDataConfig::CurrentDaviLevelIndex()),
                std::to_string(ServerDataConfig::CurrentDaviLevelAttempts())};
    return {std::to_string(ServerDataConfig::LastLevelWonIndex()), std::to_string(ServerDataConfig::LastLevelWonAttemptsCount())};
}

static void LogEarned(const char* kingdom, int coinsEarned, int walletValue) {
    const auto [level, attempts] = LevelWin::GetWonLevel();
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Constants::AnalyticsEvents::LEVEL_WIN, Words::Rewards::CLUTCH,
                                                    Words::Economy::EARN,
                                                    {.kingdom = kingdom,
                                                     .order = level,
                                                     .family = attempts,
                                                     .value = coinsEarned,
                                                     .value2 = float(coinsEarned),
                                                     .totalValue = walletValue});
}

void LevelWin::LogTalonRewardEconomy(int coinsEarned, int walletValue) {
    LogEarned(Words::Game::TALON_REWARD, coinsEarned, walletValue);
}
void LevelWin::LogLevelRewardEconomy(int coinsEarned, int walletValue) {
    LogEarned(Words::Game::LEVEL_REWARD, coinsEarned, walletValue);
}
