#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/FishCardType.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/drape/ColorCardTypes.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/windmill/Windmill.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/win/LevelWin.h"

using ServerDataConfig::LevelAttemptsForAnalytics;
using ServerDataConfig::LevelIndexForAnalytics;
using VezavOrerezAnalytics::LogActivityWithEocFallback;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using OptionalText = std::optional<std::string>;

static bool IsDogPuzzle() { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); }
static OptionalText DogPuzzleKingdom() { return IsDogPuzzle() ? OptionalText(Words::Home::DAILY_PUZZLE) : std::nullopt; }
static std::string WithStation(const std::string& cardCode) { return TrainLevel::TrainStationForLog(cardCode); }

static OptionalText Lives() {
    if (!ExperimentHelper::IsLivesApplicable()) return std::nullopt;
    return std::to_string(ServerDataConfig::GetLivesData()->Lives);
}

// ---- The start ----

void PlayingHandle::LogLevelStartEvent() {
    int boosters = 0;
    for (const char* choice : {StaticData::DiceSelect, StaticData::CrumpledSelect, StaticData::WindMillSelect})
        boosters += Preferences::GetInt(choice) == 1;
    const OptionalText phylum =
        IsDogPuzzle() ? std::to_string(ServerDataConfig::Player().DaviDailyPuzzleProgress->CurrentStreak) : Lives();
    const Data& layout = *LevelMapData::Instance->map.data;
    LogActivityWithEocFallback(Events::LEVEL_START,
                               {.kingdom = DogPuzzleKingdom(),
                                .phylum = phylum,
                                .analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()),
                                .order = LevelIndexForAnalytics(),
                                .family = ServerDataConfig::LevelAttemptsForPreBoardAnalytics(),
                                .value = boosters,
                                .value2 = layout.NumOfCards + layout.NumberOfDeckCards,
                                .value3 = NameOf(LevelManipulator::Instance->SelectedEase)});
    AdEventTracker::TrackLevelStart(ServerDataConfig::CurrentLevelIndex());
}

void PlayingHandle::LogLevelObstacle(const std::string& obstacleName, const std::string& cardCode, OptionalText extraInfo,
                                     int value) {
    LogActivityWithEocFallback(Events::LEVEL_PREP,
                               AnalyticsSDK::InLevel({.kingdom = Words::Game::OBSTACLE_SPAWN,
                                                      .phylum = obstacleName,
                                                      .analyticsClass = std::move(extraInfo),
                                                      .value = value == -1 ? std::nullopt : std::optional(value),
                                                      .value3 = WithStation(cardCode)}));
}

void PlayingHandle::LogSpecialSpawn(int extraCardCount) {
    LogActivityWithEocFallback(Events::LEVEL_PREP, AnalyticsSDK::InLevel({.kingdom = Words::Game::SPECIAL_SPAWN,
                                                                          .phylum = Words::Game::ADD_CARD,
                                                                          .analyticsClass = std::to_string(extraCardCount),
                                                                          .value3 = WithStation("")}));
}

void PlayingHandle::LogLevelPrepEvent() try {
    const Data& layout = *LevelMapData::Instance->map.data;
    const auto card = [](const auto& special) -> const Card& {
        return *BoardManager::Instance->Initial_Map_Cards[SlotOf(special)];
    };
    const auto log = [&](const auto& specials, const char* name, OptionalText extraInfo = {}) {
        for (const auto& special : specials) LogLevelObstacle(name, card(special).GetCardCode(), extraInfo);
    };

    log(layout.IncrementalCards, Words::Game::UP_DOWN_CARDS);
    log(layout.BombCards, Words::Obstacle::BOMB_CARDS);
    for (const BombCard& bomb : layout.BC)
        LogLevelObstacle(Words::Obstacle::COUNTER_BOMB_CARD, card(bomb).GetCardCode(), {},
                         card(bomb).Get<Bomb>()->CurrentTextValue);
    log(layout.LockedCards, Words::Obstacle::TRAP_CARDS);
    for (const PlusCard& plus : layout.PlusCards) LogSpecialSpawn(plus.Value);
    log(layout.MirrorCards, Words::Obstacle::MIRROR_CARD);
    log(layout.PirateCard, Words::Obstacle::PIRATE_CARD);
    if (layout.IsRopeLevel)
        for (const Json_Rope_Data& rope : layout.DataOfRope)
            LogLevelObstacle(Words::Obstacle::ROPE, card(rope.FirstIndex).GetCardCode(), card(rope.SecondIndex).GetCardCode());
    for (const ColorCard& cloth : layout.ColorCards) {
        const auto kind = static_cast<ColorCardTypes>(cloth.Value);
        const std::string code = card(cloth).GetCardCode();
        if (kind == ColorCardTypes::ClubsandSpades || kind == ColorCardTypes::DiamondsandHearts)
            LogLevelObstacle(Words::Obstacle::COLOUR_DRAPE, code, kind == ColorCardTypes::ClubsandSpades ? "Black" : "Red");
        else
            LogLevelObstacle(Words::Obstacle::COLOUR_SUIT_DRAPE, code, NameOf(kind));
    }
    log(layout.FreezeCards, Words::Obstacle::FROZEN_CARD);
    for (const FishCard& fish : layout.FishCards)
        LogLevelObstacle(Words::Obstacle::LOCK_KEY, card(fish).GetCardCode(),
                         fish.Value == static_cast<int>(FishCardType::SharkCard) ? "key" : "lock");
    log(layout.TintCards, Words::Obstacle::TINT_CARDS);
    log(layout.GemCards, Words::Obstacle::SHIELD_GEM, Words::Obstacle::GEM_CARD);
    log(layout.GemBlockerCards, Words::Obstacle::SHIELD_GEM, Words::Obstacle::SHIELD);
    if (layout.IsKiteBlockerLevel)
        for (const Ref<CloudPatchObject>& cloud : KiteBlockerManager::Instance->KiteBlockersInGame)
            for (const Ref<Card>& covered : cloud->CardObjectsUnderCloud)
                LogLevelObstacle(Words::Obstacle::KITE_BLOCKER, covered->GetCardCode());
} catch (...) {
    AnalyticsSDK::LogException("LogLevelPrepEvent");
}

// ---- The end ----

void PlayingHandle::LogGiveUpEvent() {
    const BoardManager& board = *BoardManager::Instance;
    const auto log = [](const char* phylum, std::optional<int> value, const std::string& code, OptionalText obstacle = {}) {
        LevelEvents::LogAction(Words::Game::GIVE_UP, {phylum, std::move(obstacle), value, {}, WithStation(code)});
    };
    List<Ref<Card>> open;
    int folded = 0;
    for (const Ref<Card>& card : board.Map_Cards)
        if (card && card->Object().IsActive()) card->Is_Folded ? void(++folded) : open.Add(card);

    log(Words::Game::FACE_DOWN, folded, "");
    for (const Ref<Card>& card : open) log(Words::Game::FACE_UP, {}, card->GetCardCode());
    for (const Ref<Card>& card : open)
        if (card->HasObstacle()) log(Words::Game::OBSTACLE, {}, card->GetCardCode(), card->GetObstacleName());
    log(Words::Game::TALON, board.Deck_Cards.Count(), "");
    log(Words::Game::PILE, {}, GameManager::Instance->Head_Card->GetCardCode());
}

static OptionalText CardsLeftInDogPuzzle() {
    if (!IsDogPuzzle()) return std::nullopt;
    return std::to_string(BoardManager::Instance->GetMapCardCount());
}

void PlayingHandle::LogLevelWinEvent() {
    const auto [level, attempts] = LevelWin::GetWonLevel();
    LogActivityWithEocFallback(Events::LEVEL_WIN, {.kingdom = DogPuzzleKingdom(),
                                                   .order = level,
                                                   .family = attempts,
                                                   .value = GameManager::Instance->moveNumber,
                                                   .value2 = BoardManager::Instance->Deck_Cards.Count(),
                                                   .value3 = CardsLeftInDogPuzzle()});
}

void PlayingHandle::LogLevelLostEvent() {
    LogActivityWithEocFallback(Events::LEVEL_LOSE, AnalyticsSDK::InLevel({.kingdom = DogPuzzleKingdom(),
                                                                          .phylum = Lives(),
                                                                          .value2 = BoardManager::Instance->GetMapCardCount(),
                                                                          .value3 = CardsLeftInDogPuzzle()}));
}

void PlayingHandle::LogDaviLevelLoseEvent() try {
    const int cards = BoardManager::Instance->GetMapCardCount();
    LogActivityWithEocFallback(Events::LEVEL_LOSE, {.kingdom = Words::Home::DAILY_PUZZLE,
                                                    .order = std::to_string(ServerDataConfig::CurrentDaviLevelIndex()),
                                                    .family = std::to_string(ServerDataConfig::CurrentDaviLevelAttempts()),
                                                    .value2 = cards,
                                                    .value3 = std::to_string(cards)});
} catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.LogDaviLevelLoseEvent");
}

void PlayingHandle::LogLevelBuyEconomy(int levelCost) {
    const int attempts = IsDogPuzzle() ? ServerDataConfig::CurrentDaviLevelAttempts() : ServerDataConfig::CurrentLevelAttempts();
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Events::LEVEL_BUYIN, Words::Rewards::COINS, Words::Economy::SPEND,
        {.analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()),
         .order = LevelIndexForAnalytics(),
         .family = std::to_string(attempts + 1),
         .value = levelCost,
         .value2 = levelCost,
         .totalValue = ServerDataConfig::TotalCoins() - levelCost});
}

// ---- Buttons, ads and popups ----

void PlayingHandle::LogButtonClickEvent(const SceneObject& buttonObject, const std::string& ButtonName) {
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION,
        AnalyticsSDK::InLevel(
            {.kingdom = Extensions::GetCurrentScreenName(buttonObject), .phylum = ButtonName, .value3 = Words::BUTTON_CLICK}));
}

static EventProperties ThreeCardsAd() {
    return AnalyticsSDK::InLevel({.kingdom = Extensions::GetCurrentScreenName(*ZovoraziPlusCards::Instance->WatchAdExtraCards),
                                  .phylum = Words::Game::THREE_CARDS,
                                  .analyticsClass = AdManager::GetLastUsedRewardedAdUnit()});
}
void PlayingHandle::LogThreeCardsAdButtonClickEvent() { AnalyticsSDK::LogActivityEvent(Events::AD_REQUESTED, ThreeCardsAd()); }
void PlayingHandle::LogThreeCardsRewardGrantedEvent() { LogActivityWithEocFallback(Events::AD_REWARD_GRANTED, ThreeCardsAd()); }

void PlayingHandle::LogGameOverUIViewed() {
    AnalyticsSDK::LogUIViewedEvent(*LostLevel::Instance->GameOver, AnalyticsSDK::InLevel({}));
}

// ---- What the game is busy with, for developers ----

namespace {

// One line for each thing, if what it belongs to is there.
struct Status {
    std::string text;

    void Add(const char* name, bool value) { Line(name, value ? "True" : "False"); }
    void Add(const char* name, int value) { Line(name, std::to_string(value)); }
    template <NamedEnum T>
    void Add(const char* name, T value) {
        Line(name, NameOf(value));
    }

private:
    void Line(const char* name, const std::string& value) {
        text += fmt::format("{}{}: {}", text.empty() ? "" : "\n", name, value);
    }
};

}

#define ADD(from, field) status.Add(#field, (from)->field)

static std::string BusyFlags() {
    Status status;
    if (const auto& process = ProcessConfig::Instance) {
        ADD(process, IsViewing);
        ADD(process, IsAdDisplaying);
        ADD(process, IsAreaViewLoading);
        status.Add("IsAnimationPlaying", Unrest::Holds(Unrest::Buttons));
        ADD(process, IsPurchasing);
        ADD(process, IsSceneUpdating);
        ADD(process, IsPopupProcessing);
        ADD(process, IsPurchaseLoading);
        ADD(process, IsDownloading);
        ADD(process, IsLogging);
        ADD(process, IsRebooting);
        ADD(process, IsTapToSkipClicked);
        ADD(process, TriggerName);
        ADD(process, IsPirateStopped);
    }
    if (const auto& board = BoardManager::Instance) ADD(board, IsWaitingToClearDependendCards);
    return status.text;
}

static std::string LevelStatus() {
    Status status;
    if (const auto& level = GameManager::Instance) {
        status.Add("IsPlusCardAnimating", Plus::IsPlusCardAnimating);
        status.Add("IsLevelScrolling", ViewArea::IsLevelScrolling);
        ADD(Bombs::Instance, IsBombAnimationRunning);
        ADD(Locks::Instance, IsOtherCardLocking);
        ADD(Locks::Instance, IsTrapCardAnimRunning);
        status.Add("GameState", level->Current_Game_State);
    }
    return status.text;
}

static std::string BoardStatus() {
    Status status;
    if (const auto& board = BoardManager::Instance) {
        ADD(Locks::Instance, IsLockCardAnimating);
        ADD(Locks::Instance, IsBlockerLockCardAnimating);
        ADD(Fires::Instance, IsFireCardAnimRunning);
        ADD(Windmill::Instance, IsWindCardAnimRunning);
        status.Add("Map_Cards Count", board->Map_Cards.Count());
        status.Add("Deck_Cards Count", board->Deck_Cards.Count());
        status.Add("Current_Cards Count", board->Current_Cards.Count());
    }
    return status.text;
}

static std::string ScreenStatus() {
    Status status;
    if (const auto& tutorial = FirstTimeUserInterface::Instance) {
        ADD(tutorial, IsNewIntroductionUnlocked);
        ADD(tutorial, IsTutorialProcessing);
    }
    if (const auto& undo = UndoManager::Instance) {
        ADD(undo, Is_Undo_Task_Following);
        ADD(undo, Is_Undo_Task_Running);
    }
    if (InputController::Instance) status.Add("IsInputEnable", InputController::IsInputEnabled());
    if (const auto& tray = TalonTray::Instance) ADD(tray, IsPlusFiveCardsAdding);
    return status.text;
}

static std::string StreakStatus() {
    Status status;
    if (const auto& meter = StreakRewardManager::Instance) {
        ADD(meter, IsExtraCardRewardEnable);
        ADD(meter, IsStreakAnimRunning);
        ADD(meter, IsStreakCoinAnimRunning);
    }
    return status.text;
}

void PlayingHandle::LogGameStatusEvent() {
    AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = BusyFlags(),
                                                       .phylum = LevelStatus(),
                                                       .order = BoardStatus(),
                                                       .family = ScreenStatus(),
                                                       .value = ServerDataConfig::CurrentLevelIndex(),
                                                       .value2 = ServerDataConfig::CurrentLevelAttempts(),
                                                       .value3 = StreakStatus()});
}
