#include "game/specials/undo/UndoManager.h"

#include <stdexcept>

#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/dashboard/AnimationData.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerUse.h"
#include "game/specials/Specials.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(UndoManager);

ENLIST(ProcessConfig::BusyReasons,
       [] { return GameManager::Instance && UndoManager::Instance && UndoManager::Instance->IsUndoing(); });

namespace {

namespace Words = Constants::AnalyticsConstants;

constexpr auto FailureTag = "UndoManager.pop";

void LogUndoUsed(const char* undoUsedFrom, std::optional<int> moveNumber) {
    PowerUse::Log(Words::Game::UNDO, undoUsedFrom, moveNumber);
}

void LogUse(const Undo_Data& move) {
    const int owned = ZovoraziUndo::CurrentCount(), price = ZovoraziUndo::CurrentCost();
    const char* from = owned > 0 ? Words::PowerUp::INVENTORY : Words::PowerUp::COIN_PURCHASE;
    LogUndoUsed(from, GameManager::Instance->moveNumber);
    if (owned > 0)
        PowerUse::LogEconomy(Words::Game::UNDO, from, Words::Game::UNDO, 0, owned - 1);
    else
        PowerUse::LogEconomy(Words::Game::UNDO, from, Words::Rewards::COINS, price,
                             ServerDataConfig::TotalCoins() - price - move.Coins);
}

void LogUndoComplete(const Card& card) {
    LevelEvents::LogAction(Words::Game::POWER_MOVE, {.phylum = Words::Game::UNDO,
                                                     .analyticsClass = Words::Game::ADD_CARD,
                                                     .value3 = TrainLevel::TrainStationForLog(card.GetCardCode())});
}

// The wild card and plus cards cost a bomb no move, and step no card up or down.
bool CountedAsTurn(const Card& card) { return !(card.Is_WildCard && card.Is_Draw_Wild) && !card.Get<Plus>(); }

}

// ---- Remembering ----

void UndoManager::Push(MoveType move_Type, Ref<Card> card, int coins, int streak, int totalstreaks, int mistake_count,
                       LevelEase ease, std::optional<KiteBlockerUndoData> kiteBlockerUndoData, bool isTrainTrackCard) {
    if (move_Type == MoveType::PlusCard && Undo_Data_Record.empty()) return;
    if (HasLostItsPartner(*card)) return Clear_UndoData();
    if (!ZovoraziUndo::Instance->IsShown()) ZovoraziUndo::Instance->OnShowUndo();
    Undo_Data_Record.Add(
        {move_Type, card, coins, streak, totalstreaks, mistake_count, ease, std::move(kiteBlockerUndoData), isTrainTrackCard});
}

void UndoManager::Clear_UndoData() {
    if (!Undo_Data_Record.empty()) {
        CardsManager::Instance->Run(CardsManager::Instance->OnUndoDataClear());
        Undo_Data_Record.clear();
        ZovoraziUndo::Instance->OnHideUndo();
        FirstTimeUserInterface::Instance->HideTip5();  // it would wait for a button that is gone
    }
    Reward_Undo_Data_Record.clear();
}

// ---- Taking back ----

bool UndoManager::CanPop() const {
    const bool isFree = !Is_Undo_Task_Running || Is_Undo_Task_Following;
    return isFree && !Undo_Data_Record.empty() && !Unrest::Holds(Unrest::Undo);
}

bool UndoManager::Pop(bool IsButtonClick) try {
    GameManager& game = *GameManager::Instance;
    if (!CanPop()) {
        ZovoraziUndo::Instance->MakeUndoInteractable();
        return false;
    }
    GameManager::HideHints();
    FirstTimeUserInterface::Instance->HideTip5();
    if (ZovoraziUndo::CurrentCount() < 1 && ServerDataConfig::TotalCoins() < ZovoraziUndo::CurrentCost()) {
        LogUndoUsed(Words::PowerUp::COIN_PURCHASE_FAIL, {});
        AnimationData::OnMouseDown(ZovoraziUndo::Instance->Undo, [] { PlayingHandle::Instance->OnCoinButtonClick(false); });
        return false;
    }

    LogUse(Top());
    if (!unpaid_) unpaid_.emplace();
    HoldRopes();
    MeasureTableShift();
    game.MoveUsed();
    if (CountedAsTurn(*Top().Card)) Specials::OnMove(-1);
    StartOnTop(IsButtonClick);
    Run(TakeBack());
    PowerUse::CountForMonthlyPass();
    return true;
} catch (...) {
    AnalyticsSDK::LogException(FailureTag);
    Release();
    return false;
}

void UndoManager::StartOnTop(bool IsButtonClick) {
    AudioManager::Instance->OnButtonClick();
    AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::UNDO);
    Is_Undo_Task_Running = true;
    PlayingScore::Instance->CurrentLevelMistakeCounts = Top().MistakeCounts;
    LevelManipulator::Instance->SelectedEase = Top().MistakeEase;

    const Ref<SceneObject> button = ZovoraziUndo::Instance->Undo;
    if (Undo_Data_Record.Count() == 1)
        AnimationData::OnMouseDown(button, [] { ZovoraziUndo::Instance->OnHideUndo(); });
    else if (IsButtonClick)
        AnimationData::OnMouseDown(button, nullptr);
}

// However it ends, the player can go on afterwards.
Task<> UndoManager::TakeBack() {
    try {
        const Undo_Data move = Top();
        co_await PopReward();
        co_await UndoCards();
        if (move.Move_Type == MoveType::PlusCard && co_await FollowPlusCard()) co_return;
        // That move may be beyond undo, or a quick player got another in while the plus card waited.
        Plus::SendOpenPlusCards();
        KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();
    } catch (...) {
        AnalyticsSDK::LogException(FailureTag);
    }
    Release();
}

// The card of the last move is back where it came from.
void UndoManager::Pop_Undo_Data(bool IsScoreOrCoinDeducted) {
    if (Undo_Data_Record.empty())
        return AnalyticsSDK::LogException(std::runtime_error("Pop_Undo_Data called on empty Undo_Data_Record"),
                                          "UndoManager.Pop_Undo_Data");
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Undo_Data move = Top();
    Undo_Data_Record.pop_back();

    game.Head_Card = board.Current_Cards.back();
    Specials::OnWasteCard();
    AIManager::Instance->Calculate_Posible_Streak();
    LogUndoComplete(*move.Card);
    CheckPlusCardDecks();

    // A plus card is paid for with the move below it.
    Is_Undo_Task_Following = move.Move_Type == MoveType::PlusCard;
    if (Is_Undo_Task_Following) heldRopes_.reset();
    if (IsScoreOrCoinDeducted && !Is_Undo_Task_Following) Charge();
    if (!ZovoraziPlusCards::Instance->PlusCards->IsActive()) OfferExtraCards();
    ZovoraziUndo::Instance->MakeUndoInteractable();
}

void UndoManager::Charge() {
    unpaid_.reset();
    ZovoraziUndo& button = *ZovoraziUndo::Instance;
    button.SetUndoData();  // its badge tells afterwards how this one was paid
    if (int& owned = ServerDataConfig::UndoData()->Counts; owned > 0)
        GameStateManager::SetUndoCount(--owned);
    else
        PlayingScore::Instance->DeductCoins(ZovoraziUndo::CurrentCost());
    button.SetUndoCost();
}

// When the undo has left the talon empty. Tells whether it has.
bool UndoManager::OfferExtraCards() {
    if (!BoardManager::Instance->Deck_Cards.empty() || !ServerDataConfig::Player().IsExtraCardsActivated) return false;
    ZovoraziPlusCards::Instance->OnShow(false);
    return true;
}

void UndoManager::Release() {
    unpaid_.reset();
    Is_Undo_Task_Running = Is_Undo_Task_Following = false;
    heldRopes_.reset();
    ZovoraziUndo::Instance->MakeUndoInteractable();
    BoardManager::Instance->EnablePlaying();
}
