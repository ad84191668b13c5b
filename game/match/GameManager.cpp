#include "game/match/GameManager.h"

#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/GivingUp.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/AIManager.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FTUEManager.h"
#include "game/win/LevelWin.h"

COMPONENT(GameManager);

ENLIST(ParticlePoolHelper::Level, []() -> Ref<Component> { return GameManager::Instance; });
ENLIST(Ask::IsLevelBeingRestored,
       [] { return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::RESTORE; });
ENLIST(ProcessConfig::BusyReasons,
       [] { return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::PAUSE; });

static const Unrest::Kind deal{"deal", Unrest::Play | Unrest::Buttons,
                               [] { return GameManager::Instance->Current_Game_State < Game_States::PLAY; }};
static const Unrest::Kind state{"Current_Game_State", Unrest::Taps,
                                [] { return GameManager::Instance->Current_Game_State != Game_States::PLAY; }};

namespace Events = Constants::AnalyticsEvents;
namespace Keys = Constants::PlayerPrefsKeys;
namespace Words = Constants::AnalyticsConstants;

void GameManager::OnCreate() { Instance = this; }

void GameManager::LevelStart() {
    HintStatus wish = ServerDataConfig::Player().hintStatus;
    int level = ServerDataConfig::CurrentLoadLevelIndex();
    IsHintEnabled = wish == HintStatus::NONE ? ExperimentHelper::HasHintRangeForLevel(level) : wish == HintStatus::ENABLED;
    IsBonusLevel = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty->IsBonusLevel(level);

    if (const auto& tuning = PersonalisedLevelTuningManager::Instance) tuning->SetUserLevelTuning(false);
    GameStateManager::Initialize();
    GameStateManager::SetMoveNumber(moveNumber);  // the level may be left before its first move
    if (ZovoraziBoosters::Instance) ZovoraziBoosters::Instance->CheckTimerEvents();
}

void GameManager::RefreshIsHintEnabled() { IsHintEnabled = ServerDataConfig::Player().hintStatus == HintStatus::ENABLED; }

// ---- The app goes to the background ----

void GameManager::OnPause(bool paused) {
    if (paused)
        SaveAtPause();
    else
        // Only a game that was killed in the background goes on where it was.
        Preferences::SetInt(Keys::GAME_STATE_SAVE_SUCCESS, 0);
}

void GameManager::SaveAtPause() {
    Ref<BoardManager> board = BoardManager::Instance;
    LevelWin& win = *LevelWin::Instance;
    if (board->isLevelLoaded && board->GetMapCardCount() == 0) {
        const TrainLevel& train = *TrainLevel::Instance;
        bool isMidway =
            train.IsCurrentLevelTrainLevel() && (!train.IsCurrentTrainSegmentLast() || !GameStateManager::GetIsSegmentLoaded());
        if (!isMidway) win.UpdateGameState();
    }
    const bool isUserLost = GivingUp::Instance->isUserLost;
    if (!win.isOnLevelCompleteCalled && !Bombs::Instance->IsBombExplodeAnimationRunning && !isUserLost) {
        GameStateManager::SaveData();
        return;
    }
    const char* reason = win.isOnLevelCompleteCalled ? "level completed" : isUserLost ? "User Lost" : "bomb exploded";
    AnalyticsSDK::LogActivityEvent(Events::SAVE_STATE,
                                   {.kingdom = Constants::AnalyticsConstants::Game::SAVE_DATA, .value = 0, .value3 = reason});
}

// ---- What the level asks of others ----

bool GameManager::IsTalonValuesDefined() const { return !LevelMapData::Instance->map.data->TalonSequence.empty(); }

std::pair<bool, std::string> GameManager::ShouldPersonalizedTalonChangeSkipped() const {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return {true, "skipped_DAVI"};
    int level = ServerDataConfig::CurrentLoadLevelIndex();
    if (FTUEManager::IsFTUELevel(level)) return {true, "skipped_FTUE1"};
    if (FTUEManager::IsFTUELevel(level - 1)) return {true, "skipped_FTUE2"};
    if (IsBonusLevel) return {true, "skipped_BONUS"};
    if (ServerDataConfig::CurrentLevelRetries() != 0 && PersonalisedLevelTuningManager::Instance &&
        PersonalisedLevelTuningManager::Instance->GetNextLevelTalonChange() < 0 && ExperimentHelper::ShouldRestoreTalonOnRetry())
        return {true, "skipped_retry"};
    return {false, ""};
}

bool GameManager::ShouldShowWildCardOption() {
    const char* step = "c1";
    try {
        Ref<BoardManager> board = BoardManager::Instance;
        if (TrainLevel::IsCurrentLevelTrainLevel() && !TrainLevel::Instance->IsCurrentTrainSegmentLast()) return false;
        step = "c3";
        Shared<ServerDataConfig::PowersData> extraCards = ServerDataConfig::ExtraCardData();
        if (extraCards->Counts >= 1 || !ExperimentHelper::IsSmartEndCardApplicable()) return false;
        if (ServerDataConfig::WildCardData()->Counts < 1) return false;
        Ref<Card> wildCard = board->Wild_Card_Parent->GetBelow<Card>();
        if (!wildCard) return false;  // the last one still flies, or the level is only coming back
        Ref<AIManager> search = AIManager::Instance;
        int left = search->GetOpenThreadsCount(*wildCard) + search->GetClosedCardsCount();
        return left < ExperimentHelper::SmartEndCardThreshold();
    } catch (const std::exception& problem) {
        AnalyticsSDK::LogActivityEvent(Events::DEV_EXCEPTION_EVENT, {.kingdom = "GameManager.ShouldShowWildCardOption",
                                                                     .phylum = "Exception",
                                                                     .analyticsClass = problem.what(),
                                                                     .order = step,
                                                                     .family = AnalyticsSDK::NowText()});
        return false;
    }
}

void GameManager::LogValidMoveEconomy(Ref<Card> /*card*/, int /*coinsEarned*/) {
    BoardManager::Instance->lastRevealedCards.clear();
}

Task<> GameManager::Shake(Ref<SceneObject> object) {
    co_await RotateTo(object, -5, 0.05);
    co_await RotateTo(object, 5, 0.05);
    co_await RotateTo(object, 0, 0.05);
}

void GameManager::RestartGame() { ProcessConfig::Instance->LoadScene(ProcessConfig::ActiveScene(), false); }

Task<> GameManager::Scale_Animation(Ref<Card> card, float scale) {
    co_await ScaleTo(card, scale, 0.3, Ease::Linear);
    co_await ScaleTo(card, 1, 0.5, Ease::Linear);
}

// ---- Analytics at the start ----

void GameManager::ReportLevelStart() {
    if (const auto& tuning = PersonalisedLevelTuningManager::Instance) {
        LogPersonalizedLevelAnalytics(*tuning);
        LogPersonalizedV3LevelAnalytics(*tuning);
    }
    const bool isResumed = Current_Game_State == Game_States::RESTORE;
    if (!isResumed && ServerDataConfig::CurrentLevelIndex() == 1 && ServerDataConfig::CurrentLevelAttempts() == 1)
        SendInitialItemsAnalytics();
}

void GameManager::LogPersonalizedLevelAnalytics(const PersonalisedLevelTuningManager& tuning) const {
    auto [isSkipped, reason] = ShouldPersonalizedTalonChangeSkipped();
    VezavOrerezAnalytics::LogActivityWithEocFallback(Events::LEVEL_PERSONALISE,
                                                     {.kingdom = tuning.GetCurrentPersonalizerName(),
                                                      .phylum = tuning.NextLevelConfigId,
                                                      .analyticsClass = std::to_string(tuning.SEIWindowSize),
                                                      .order = ServerDataConfig::LevelIndexForAnalytics(),
                                                      .family = ServerDataConfig::LevelAttemptsForPreBoardAnalytics(),
                                                      .value = tuning.SEI,
                                                      .value2 = tuning.LSI,
                                                      .value3 = isSkipped ? AnalyticsSDK::Text(reason) : AnalyticsSDK::Text()});
}

void GameManager::LogPersonalizedV3LevelAnalytics(PersonalisedLevelTuningManager& tuning) const {
    if (!tuning.GetNextLevelConfigChange()) return;
    AnalyticsSDK::LogActivityEvent(Events::PERSONALIZE_V3,
                                   {.phylum = tuning.NextLevelConfigId,
                                    .value = ServerDataConfig::TotalCoins(),
                                    .value2 = static_cast<float>(ServerDataConfig::TotalPreLevelBoosterCount()),
                                    .value3 = std::to_string(ServerDataConfig::WildCardData()->Counts)});
}

void GameManager::SendInitialItemsAnalytics() const {
    auto send = [](const char* currency, int value) {
        AnalyticsSDK::LogEconomyEvent(Events::GAME_START, currency, Constants::AnalyticsConstants::Economy::EARN,
                                      {.kingdom = Constants::AnalyticsConstants::WALLET, .phylum = currency, .value = value});
    };
    send(Words::Rewards::COINS, ServerDataConfig::TotalCoins());
    send(Words::Game::PLUS_CARD, ServerDataConfig::ExtraCardData()->Counts);
    send(Words::Rewards::WILD_CARD, ServerDataConfig::WildCardData()->Counts);
    send(Words::Game::UNDO, ServerDataConfig::UndoData()->Counts);
    send(Words::PreBooster::LUCKY_DICE, ServerDataConfig::DiceData()->Counts);
    send(Words::PreBooster::WINDMILL, ServerDataConfig::WindMillCardData()->Counts);
    send(Words::PreBooster::REMOVE_3_CARDS, ServerDataConfig::CrumpledData()->Counts);
}
