#include "game/attempt/GameStateManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateFileHandler.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelLayout.h"
#include "game/cards/Card.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"

using namespace Constants::PlayerPrefsKeys;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

namespace GameStateManager {

static constexpr auto filePath = "GameState.bin";

// All that is kept of a level: its table, and what the player did there for live events.
struct Attempt {
    GameStateData state;
    UserLevelPlayData deeds;
};

static GameStateData gameState;
static std::weak_ptr<const Attempt> gameStateClone;  // alive while any Clone holds it
static Shared<GameStateData> gameStateDataFromFile;
static bool shouldReadFromFile = true;
static std::map<int, std::string> cardIndexCodeMapping;

bool IsSaveStateApplicable() {
    return ExperimentHelper::IsNoBuyInEconomyAssigned() && ServerDataConfig::CurrentLevelIndex() > 11;
}

// Changes the record if levels are saved at all. Noting a move must never disturb it.
template <class Change>
static void Note(const char* tag, Change change) try {
    if (IsSaveStateApplicable()) change();
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

static bool IsRestoring() { return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::RESTORE; }

// ---- The life of a snapshot ----

void Initialize() try {
    gameState = {};
    gameStateClone.reset();
    GameStateHelper::Initialize();
} catch (...) {
    AnalyticsSDK::LogException("Initialize");
}

static Attempt Now() {
    const Ref<BoardManager>& board = BoardManager::Instance;
    return {gameState, board && board->LevelPlayData ? *board->LevelPlayData : UserLevelPlayData()};
}

Clone::Clone() {
    if (!IsSaveStateApplicable() || (before_ = gameStateClone.lock())) return;
    gameStateClone = before_ = std::make_shared<const Attempt>(Now());
}

std::map<int, BoardCard> GetCardIdBoardCardMapping(const GameStateData& state) {
    std::map<int, BoardCard> cards;
    for (const BoardCard& card : state.BoardCards) cards.emplace(card.Id, card);
    return cards;
}

static int LayoutLevel() {
    return DaviDailyPuzzleController::IsDaviPuzzleLevel() ? ServerDataConfig::CurrentDaviLevelIndex()
                                                          : ServerDataConfig::CurrentLoadLevelIndex();
}

static void MarkAsSaved() {
    Preferences::SetInt(GAME_STATE_SAVE_SUCCESS, 1);
    Preferences::SetInt(DAVI_LEVEL_SAVE_STATE, DaviDailyPuzzleController::IsDaviPuzzleLevel() ? 1 : 0);
    Preferences::SetInt(SAVED_LAYOUT_LEVEL, LayoutLevel());
}

void SaveData() try {
    if (!IsSaveStateApplicable()) return;
    if (GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::OVER) return;
    // While a resumed level is still being dealt, the file holds all that there is of it.
    if (IsRestoring() && gameState.IsLevelLoaded == 0 && GetData()->IsLevelLoaded == 1) return MarkAsSaved();

    shouldReadFromFile = true;
    const auto before = gameStateClone.lock();
    auto [saved, deeds] = before ? *before : Now();
    saved.SaveStateTime = GameClock::Now().ToBinary();
    if (saved.TrainLevelSegmentIndex > 0) {
        // The last cards of a train's table may still be on their way out; its next one comes whole, even when it is half dealt.
        if (saved.IsSegmentLoaded == 1 && saved.BoardCards.empty()) {
            saved.TrainLevelSegmentIndex++;
            saved.TrainLevelTotalTracksCollected = saved.IsSegmentLoaded = 0;
        }
        if (saved.IsSegmentLoaded == 0) saved.BoardCards.clear();
    }
    GameStateFileHandler::WriteToBinaryFile(filePath, saved);
    if (saved.IsLevelLoaded == 1) {
        EventManager::SaveGameEndProgressForSaveState(deeds);
        MarkAsSaved();
    }
    LogSaveData(saved, true);
} catch (...) {
    AnalyticsSDK::LogException("SaveData");
}

static void LogEvent(const char* kingdom, std::string text) {
    AnalyticsSDK::LogActivityEvent(Events::SAVE_STATE, {.kingdom = kingdom, .value = 0, .value3 = std::move(text)});
}

Shared<GameStateData> GetData() try {
    if (!shouldReadFromFile) return gameStateDataFromFile;
    Shared<GameStateData> read = GameStateFileHandler::ReadFromBinaryFile(filePath);
    std::ranges::stable_sort(read->BoardCards, {}, &BoardCard::CardIndex);
    shouldReadFromFile = false;
    return gameStateDataFromFile = read;
} catch (const std::exception& problem) {
    if (Files::Exists(filePath)) AnalyticsSDK::LogException(problem, "GetData");
    if (IsRestoring()) {
        LogEvent(Words::Game::LOAD_DATA, problem.what());
        ProcessConfig::Instance->LoadScene(Constants::SceneName::DASHBOARD, false);
    }
    return MakeShared<GameStateData>();
}

void ResetSaveState(const std::string& reason) {
    LogEvent(Words::Game::RESET_DATA, reason);
    gameState = {};
    gameStateClone.reset();
    SaveData();
    ServerDataConfig::Player().LevelEndProgressData = nullptr;
}

const GameStateData* Noted() { return gameState.IsLevelLoaded == 1 && gameStateClone.expired() ? &gameState : nullptr; }

// ---- May it be used? ----

bool ValidateHash() { return IsSaveStateApplicable() && GameStateFileHandler::ValidateHash(filePath); }

bool IsGameStateValid() { return Preferences::Has(GAME_END_PROGRESS_FOR_SAVE_STATE); }

bool IsInvalidBoard(const GameStateData& saved) {
    // The table is empty for a moment between two segments of a train level.
    return saved.BoardCards.empty() && saved.IsLevelLoaded == 1 && saved.TrainLevelSegmentIndex == 0;
}

bool LiesOnLayoutOfNextLevel() { return Preferences::GetInt(SAVED_LAYOUT_LEVEL, LayoutLevel()) == LayoutLevel(); }

// ---- Counters and flags ----

#define SETTER(Name, Field)                            \
    void Name(int value) {                             \
        Note(#Name, [&] { gameState.Field = value; }); \
    }
SETTER(SetUndoCount, UndoCount)
SETTER(SetTotalCoins, TotalCoins)
SETTER(SetWalletCoinCount, WalletCoinCount)
SETTER(SetWildCardCount, WildCardCount)
SETTER(SetPowerUsedCount, PowerUsedCount)
SETTER(SetIsPlus5Used, IsPlus5Used)
SETTER(SetExtra3CardAdWatchedCount, Extra3CardAdWatchedCount)
SETTER(SetMoveNumber, MoveNumber)
SETTER(SetPlus5CardCount, Plus5CardCount)
SETTER(SetUsedWildCardCount, UsedWildCardCount)
SETTER(SetUsedUndoCount, UsedUndoCount)
SETTER(SetInvalidMoveCount, InvalidMoveCount)
SETTER(SetLevelIndex, LevelIndex)
SETTER(SetNonMatchCardsCount, NonMatchCards)
SETTER(SetMonthlyPassAutoPopupPowerUpsAndBoostersCount, MonthlyPassAutoPopupPowerUpsAndBoostersCount)
SETTER(SetTrainRaceTicketBuffer, TrainRaceTicketBuffer)
SETTER(SetWildRushRewardGiven, IsWildRushRewardGiven)
SETTER(SetTrainSegment, TrainLevelSegmentIndex)
SETTER(SetNumberOfTracksCollectedForTrainSegment, TrainLevelTotalTracksCollected)
SETTER(SetIsSegmentLoaded, IsSegmentLoaded)
#undef SETTER

void SetRestoreCount(int count) { gameState.RestoreCount = count; }

void SetIsLevelLoaded(int isLoaded) {
    Note("SetIsLevelLoaded", [&] {
        gameState.IsLevelLoaded = isLoaded;
        if (isLoaded == 1 && gameState.RestoreCount != 0) LogSaveData(gameState, false);
    });
}

int GetIsWildRushRewardGiven() { return IsSaveStateApplicable() ? gameState.IsWildRushRewardGiven : 0; }
bool GetIsSegmentLoaded() { return IsSaveStateApplicable() && gameState.IsSegmentLoaded == 1; }

// ---- The streak meter ----

void SetStreakReward(int rewardType, int rewardQuantity) {
    Note("SetStreakReward", [&] {
        gameState.Streak.RewardType = rewardType;
        gameState.Streak.RewardQuantity = rewardQuantity;
    });
}

void SetStreak(const StreakInfo& streak) {
    Note("SetStreak", [&] { gameState.Streak = streak; });
}

static constexpr int StreakInfo::* StreakItems[] = {&StreakInfo::Item1, &StreakInfo::Item2, &StreakInfo::Item3,
                                                    &StreakInfo::Item4, &StreakInfo::Item5};

void AddStreakItem(int item) {
    Note("AddStreakItem", [&] {
        StreakInfo& streak = gameState.Streak;
        if (streak.ItemCount < 5) streak.*StreakItems[streak.ItemCount++] = item;
    });
}

void RemoveStreakItem() {
    Note("RemoveStreakItem", [] {
        StreakInfo& streak = gameState.Streak;
        if (streak.ItemCount > 0) streak.*StreakItems[--streak.ItemCount] = -1;
    });
}

void ResetStreakItems() {
    Note("ResetStreakItems", [] {
        gameState.Streak.ItemCount = 0;
        for (auto item : StreakItems) gameState.Streak.*item = -1;
    });
}

// ---- Cards ----

template <class Card>
static auto WithId(List<Card>& cards, int id) {
    return std::ranges::find(cards, id, &Card::Id);
}

template <class Card>
static void RemoveById(List<Card>& cards, int id) {
    if (const auto found = WithId(cards, id); found != cards.end()) cards.erase(found);
}

template <class Card>
static void InsertAt(List<Card>& cards, const Card& card, int index) {
    cards.Insert(index == -1 ? cards.Count() : index, card);
}

// Fire and windmill leave the pile by themselves, and push none of the five out.
static bool LeavesByItself(const HeadCard& card) {
    const auto type = static_cast<CardType>(card.CardType);
    return type == CardType::FIRE_CARD || type == CardType::WINDMILL_CARD;
}

void AddHeadCard(const HeadCard& card) {
    Note("AddHeadCard", [&] {
        // A windmill that a bomb has stopped stays, and two go for the next card.
        while (gameState.HeadCards.Count() >= BoardManager::ShownWasteCards && !LeavesByItself(card))
            gameState.HeadCards.RemoveAt(0);
        gameState.HeadCards.Add(card);
    });
}

void AddHeadCardAtStart(const HeadCard& card) {
    Note("AddHeadCardAtStart", [&] {
        if (gameState.HeadCards.Count() < BoardManager::ShownWasteCards) gameState.HeadCards.Insert(0, card);
    });
}

void RemoveLastHeadCard() {
    Note("RemoveLastHeadCard", [] {
        if (!gameState.HeadCards.empty()) gameState.HeadCards.pop_back();
    });
}

void AddTalonCardAtIndex(const TalonCard& card, int index) {
    Note("AddTalonCardAtIndex", [&] { InsertAt(gameState.TalonCards, card, index); });
}

void UpsertTalonCardAtIndex(const TalonCard& card, int index) {
    Note("UpsertTalonCardAtIndex", [&] {
        const auto known = WithId(gameState.TalonCards, card.Id);
        if (known != gameState.TalonCards.end())
            *known = card;
        else
            gameState.TalonCards.Insert(index, card);
    });
}

void SetTalonCards(List<TalonCard> cards) {
    Note("SetTalonCards", [&] { gameState.TalonCards = std::move(cards); });
}

void RemoveTalonCardById(int id) {
    Note("RemoveTalonCardById", [&] { RemoveById(gameState.TalonCards, id); });
}

void RemoveTalonCardAtIndex(int index) {
    Note("RemoveTalonCardAtIndex", [&] {
        if (gameState.TalonCards.Has(index)) gameState.TalonCards.RemoveAt(index);
    });
}

void AddBoardCardAtIndex(const BoardCard& card, int index) {
    Note("AddBoardCardAtIndex", [&] { InsertAt(gameState.BoardCards, card, index); });
}

void UpdateBoardCard(const BoardCard& card, const std::string& cardCode) {
    Note("UpdateBoardCard", [&] {
        if (const auto known = WithId(gameState.BoardCards, card.Id); known != gameState.BoardCards.end()) *known = card;
        cardIndexCodeMapping[card.CardIndex] = cardCode;
    });
}

void RemoveBoardCardById(int id) {
    Note("RemoveBoardCardById", [&] { RemoveById(gameState.BoardCards, id); });
}

void AddBallonBasketCard(const BallonBasketCard& card) {
    Note("AddBallonBasketCard", [&] { gameState.BallonBasketInfo.BallonBasketCards.Add(card); });
}

void UpdateBallonBasketCard(const BallonBasketCard& card) {
    Note("UpdateBallonBasketCard", [&] {
        List<BallonBasketCard>& cards = gameState.BallonBasketInfo.BallonBasketCards;
        if (const auto known = WithId(cards, card.Id); known != cards.end()) *known = card;
    });
}

void UpdateBallonBasketState(BallonBasketState state) {
    Note("UpdateBallonBasketState", [&] { gameState.BallonBasketInfo.State = static_cast<int>(state); });
}

// ---- What else lies on the table ----

void AddLevelBlocker(LevelBlocker kind) {
    Note("AddLevelBlocker", [&] { gameState.LevelBlockers.Add(static_cast<int>(kind)); });
}

void ResetLevelBlocker() {
    Note("ResetLevelBlocker", [] { gameState.LevelBlockers.clear(); });
}

static KitCloudInfo* CloudWithId(int id) {
    return gameState.KiteCloudInfo.Find([&](const KitCloudInfo& cloud) { return cloud.CloudId == id; });
}

void ConfigureKiteBlockerData(const List<CloudPatchData>& patches) {
    Note("ConfigureKiteBlockerData", [&] {
        for (const CloudPatchData& patch : patches) {
            KitCloudInfo cloud{patch.Index, {}};
            for (const KiteData& kite : patch.KiteDatas) cloud.KiteIds.Add(kite.Index);
            gameState.KiteCloudInfo.Add(cloud);
        }
    });
}

void AddCloudPatch(int cloudIndex) {
    Note("AddCloudPatch", [&] {
        if (!CloudWithId(cloudIndex)) gameState.KiteCloudInfo.Add({cloudIndex, {}});
    });
}

void AddKite(int cloudIndex, int kiteIndex) {
    Note("AddKite", [&] {
        AddCloudPatch(cloudIndex);
        List<int>& kites = CloudWithId(cloudIndex)->KiteIds;
        if (kites.Contains(kiteIndex))
            Log::Warn("Kite {} already exists in Cloud {}", kiteIndex, cloudIndex);
        else
            kites.Add(kiteIndex);
    });
}

void RemoveKite(int cloudIndex, int kiteIndex) {
    Note("RemoveKite", [&] {
        if (KitCloudInfo* cloud = CloudWithId(cloudIndex)) cloud->KiteIds.Remove(kiteIndex);
    });
}

void RemoveCloudPatch(int cloudIndex) {
    Note("RemoveCloudPatch",
         [&] { gameState.KiteCloudInfo.RemoveWhere([&](const KitCloudInfo& cloud) { return cloud.CloudId == cloudIndex; }); });
}

void SetPavedPathDetails(Shared<PavedPathDetails> path) {
    Note("SetPavedPathDetails", [&] { gameState.PavedPathDetails = std::move(path); });
}

// ---- Analytics ----

void LogSaveData(const GameStateData& state, bool isSave) try {
    const Ref<BoardManager>& board = BoardManager::Instance;
    if (!GameManager::Instance || !board || !board->isLevelLoaded) return;

    for (const Ref<Card>& card : board->Map_Cards)
        if (card) cardIndexCodeMapping[card->Card_Index] = card->GetCardCode();
    std::string table = fmt::format("{};", state.BoardCards.size());
    for (const BoardCard& card : state.BoardCards)
        if (card.IsRevealed && cardIndexCodeMapping.contains(card.CardIndex)) table += cardIndexCodeMapping[card.CardIndex] + ",";

    const Ref<Card>& waste = GameManager::Instance->Head_Card;
    const std::string talon = fmt::format("{};{}", state.TalonCards.size(), waste ? waste->GetCardCode() : "noHeadCard");
    const StreakInfo& streak = state.Streak;
    AnalyticsSDK::LogActivityEvent(
        Events::SAVE_STATE, {.kingdom = isSave ? Words::Game::SAVE_DATA : Words::Game::LOAD_DATA,
                             .order = table,
                             .family = talon,
                             .value = state.RestoreCount,
                             .value3 = fmt::format("{};{};{}", streak.ItemCount, streak.RewardType, streak.RewardQuantity)});
} catch (...) {
    AnalyticsSDK::LogException("LogSaveData");
}

}
