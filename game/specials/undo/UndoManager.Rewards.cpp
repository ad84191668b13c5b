#include <ranges>

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/cards/Special.h"
#include "game/device/AudioManager.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/InputLock.h"
#include "game/specials/undo/UndoManager.h"

// The match that filled the streak meter gives its reward back, and the meter offers the same one again.

namespace {

constexpr float FlightTime = 0.6f;

void PutOnMeter(StreakReward::Kind kind, int value) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    meter.Current_Reward = Templates::Make(meter.Rewards.Get()[kind], meter.Rewards_Parent);
    StreakReward& reward = *meter.Current_Reward->Get<StreakReward>();
    reward.SetNewRewardData(value);
    StreakMeter::Instance->streakRewardImage->SetSprite(reward.Icon);
    GameStateManager::SetStreakReward(reward.ID, value);
    meter.Current_Reward->SetPosition({});
    ScaleTo(meter.Current_Reward, 1.2f, 0.25).From(0);
}

void TellTrainRace(int ordinal) try { TrainRaceLogic::OnStreakReverted(ordinal); } catch (...) {
    AnalyticsSDK::LogException("UndoManager.PopReward.TrainRaceRevert");
}

bool IsPlainCard(const Ref<Card>& card) { return !card->Is_WildCard && !card->Is(Tool); }

}

void UndoManager::Push_CoinReward(int coins) { PushReward({.Reward_Type = StreakReward::Coins, .Coins = coins}); }

void UndoManager::Push_PlusCardsReward(const List<Ref<Card>>& plusCards) {
    PushReward({.Reward_Type = StreakReward::ExtraCards, .PlusCards = plusCards});
}

void UndoManager::Push_WildCardReward(Ref<Card> wildCard) {
    PushReward({.Reward_Type = StreakReward::WildCard, .WildCard = wildCard});
}

void UndoManager::PushReward(Reward_Undo_Data reward) {
    reward.StreakOrdinal = StreakMeter::Instance ? StreakMeter::Instance->Streak_Total : 0;
    Reward_Undo_Data_Record.Add(std::move(reward));
}

Task<> UndoManager::PopReward() {
    if (!Top().IsMatch() || Top().Streak < StreakMeter::Streak_Reward_At - 1 || Reward_Undo_Data_Record.empty()) co_return;
    const Reward_Undo_Data reward = Reward_Undo_Data_Record.back();
    Reward_Undo_Data_Record.pop_back();
    StreakRewardManager::Instance->AddNextRewardInQueue();
    if (reward.Coins > 0) Wallet::Instance->AddCoins(-reward.Coins, false);
    TellTrainRace(reward.StreakOrdinal);
    switch (reward.Reward_Type) {
        case StreakReward::Coins: co_await RewardCoinAnim(reward.Coins); break;
        case StreakReward::ExtraCards: co_await PlusCardAnim(reward.PlusCards.Count()); break;
        case StreakReward::WildCard: co_await WildCardUndoAnim(reward.WildCard); break;
    }
}

Task<> UndoManager::RewardCoinAnim(int coins) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    AudioManager::Instance->Play_CoinOutFromTreasureBoxClip();
    meter.Run(meter.RevertStreakRewardFromWallet(6, nullptr));
    co_await Seconds(1);
    PutOnMeter(StreakReward::Coins, coins);
}

// As many as it gave, from the bottom of the talon. Those that aren't there any more only seem to leave.
Task<> UndoManager::PlusCardAnim(int count) {
    BoardManager& board = *BoardManager::Instance;
    co_await Seconds(0.25);
    PutOnMeter(StreakReward::ExtraCards, count);
    co_await Seconds(0.25);
    for (int i = 0; i < count; i++) {
        const Ref<Card> card = GetDeckCardForUndoStreakPlusCard();
        Run(FlyToMeter(card ? card : CardsManager::Instance->GetCard(board.Deck_Parent)));
        co_await Seconds(0.2);
    }
    board.Run(board.Rearrange_Deck());
}

Task<> UndoManager::WildCardUndoAnim(Ref<Card> wildCard) {
    BoardManager& board = *BoardManager::Instance;
    const InputLock quiet;
    co_await NextFrame();
    if (wildCard && board.Deck_Cards.Contains(wildCard)) {
        Run(FlyToMeter(wildCard));
        board.Run(board.Rearrange_Deck());
    }
    co_await Seconds(FlightTime);
    PutOnMeter(StreakReward::WildCard, 1);
}

Task<> UndoManager::FlyToMeter(Ref<Card> card) {
    TakeFromTalon(card);
    GameManager::Instance->AddCanvasInWildCard(card, 50);
    ScaleTo(card, 0.75f, FlightTime);
    RotateTo(card, Vector3{}, FlightTime);
    card->Shadow->SetEnabled(true);
    MoveTo(card->Shadow, InParent({-30, -30, 0}), FlightTime / 2).BackAndForth(2);
    co_await MoveTo(card, InWorld(StreakMeter::Instance->StreakRewardParent->WorldPosition()), FlightTime);
    SceneObject::Destroy(card->Object());
}

// ---- Cards that leave the talon for good ----

Ref<Card> UndoManager::GetDeckCard() {
    for (const Ref<Card>& card : std::views::reverse(BoardManager::Instance->Deck_Cards))
        if (IsPlainCard(card)) return card;
    return nullptr;
}

Ref<Card> UndoManager::GetDeckCardForUndoStreakPlusCard() { return BoardManager::Instance->Deck_Cards.Find(IsPlainCard); }

void UndoManager::TakeFromTalon(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    if (const int place = board.Deck_Cards.IndexOf(card); place >= 0) board.TakeFromTalon(place);
    Stop(card);
    board.Set_Card_Parent(card, board.Animation_Parent);
}
