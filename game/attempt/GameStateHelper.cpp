#include "game/attempt/GameStateHelper.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/Card.h"
#include "game/foundation/GameClock.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/specials/basket/BalloonView.h"
#include "game/specials/freeze/FireCard.h"

namespace GameStateHelper {

void Initialize() try {
    if (!GameStateManager::IsSaveStateApplicable()) return;
    if (const auto undos = ServerDataConfig::UndoData()) GameStateManager::SetUndoCount(undos->Counts);
    GameStateManager::SetTotalCoins(ServerDataConfig::TotalCoins());
    if (const Ref<StreakRewardManager>& meter = StreakRewardManager::Instance; meter && meter->Current_Reward) {
        const Ref<StreakReward> reward = meter->Current_Reward->Get<StreakReward>();
        GameStateManager::SetStreakReward(reward->ID, reward->Value);
    }
} catch (...) {
    AnalyticsSDK::LogException("Initialize");
}

int GetCardType(const Card& card) {
    CardType type = CardType::NORMAL_CARD;
    if (card.Is_WildCard)
        type = CardType::WILD_CARD;
    else if (card.Has_DoubleValue)
        type = CardType::DOUBLE_VALUE_CARD;
    else if (card.IsTintCard)
        type = CardType::TINT_CARD;
    else if (card.IsColorWildCard)
        type = CardType::COLOR_WILD;
    else if (card.isWindMillCard)
        type = CardType::WINDMILL_CARD;
    else if (card.Get<FireCard>())
        type = CardType::FIRE_CARD;
    else if (card.Is_BlankCard)
        type = CardType::BLANK_CARD;
    return static_cast<int>(type);
}

int GetCardTypeValue(const Card& card) {
    if (card.IsTintCard) return static_cast<int>(card.tintCardType);
    if (card.IsColorWildCard) return static_cast<int>(card.wildCardType);
    return -1;
}

void AddHeadCard(const Card& card, bool isStart) {
    const HeadCard head{GetCardType(card), GetCardTypeValue(card), card.Card_Number(), card.Card_Type, card.Card_Index};
    if (isStart)
        GameStateManager::AddHeadCardAtStart(head);
    else
        GameStateManager::AddHeadCard(head);
}

static TalonCard ForTalon(const Card& card) {
    return {card.Object().Id(), GetCardType(card), card.Card_Number(), card.Card_Type, card.HasLayoutValue, card.Is_Revealed};
}

void AddCardInTalon(const Card& card) { GameStateManager::AddTalonCardAtIndex(ForTalon(card), -1); }

void InsertCardInTalon(int index, const Card& card, bool shouldReplace) {
    if (shouldReplace)
        GameStateManager::UpsertTalonCardAtIndex(ForTalon(card), index);
    else
        GameStateManager::AddTalonCardAtIndex(ForTalon(card), index);
}

void NoteTalon(const List<Ref<Card>>& talon) {
    List<TalonCard> cards;
    for (const Ref<Card>& card : talon) cards.Add(ForTalon(*card));
    GameStateManager::SetTalonCards(std::move(cards));
}

void RemoveTalonCard(const Card& card) { GameStateManager::RemoveTalonCardById(card.Object().Id()); }
void RemoveTalonCardFromIndex(int index) { GameStateManager::RemoveTalonCardAtIndex(index); }

static BoardCard ForTable(const Card& card, int state, bool isRevealed) {
    return {card.Object().Id(), GetObstacalType(card), GetObstacalValue(card), state,
            card.Card_Number(), card.Card_Type,        card.Card_Index,        isRevealed};
}

void AddCardInBoard(const Card& card) { GameStateManager::AddBoardCardAtIndex(ForTable(card, 0, card.Is_Revealed), -1); }

void UpdateCardInBoard(const Card& card) {
    GameStateManager::UpdateBoardCard(ForTable(card, GetObstacalState(card), card.Is_Revealed || !card.Is_Folded),
                                      card.GetCardCode());
}

void RemoveBoardCard(const Card& card) { GameStateManager::RemoveBoardCardById(card.Object().Id()); }

static BallonBasketCard ForBasket(const BalloonView& balloon, bool isUsed) {
    const Card& card = *balloon.Card1;
    return {balloon.Object().Id(), GetCardType(card), card.Card_Number(), card.Card_Type, card.BalloonCardIndex, true, isUsed};
}

void AddBallonBasketCard(const BalloonView& balloon, bool isUsed) try {
    GameStateManager::AddBallonBasketCard(ForBasket(balloon, isUsed));
} catch (...) {
    AnalyticsSDK::LogException("AddBallonBasketCard");
}

void UpdateBallonBasketCard(const BalloonView& balloon, bool isUsed) try {
    GameStateManager::UpdateBallonBasketCard(ForBasket(balloon, isUsed));
} catch (...) {
    AnalyticsSDK::LogException("UpdateBallonBasketCard");
}

void UpdateCard(const Card& card) {
    if (card.IsBalloonCard) {
        if (const Ref<BalloonView> balloon = card.Object().GetAbove<BalloonView>()) UpdateBallonBasketCard(*balloon, false);
    } else if (card.IsOnTable()) {
        UpdateCardInBoard(card);
    }
}

void UpdateCardState(Card& card, int state, int value) {
    switch (static_cast<CardType>(state)) {
        case CardType::WILD_CARD: card.Set_Wild_Card(); break;
        case CardType::DOUBLE_VALUE_CARD: card.Has_DoubleValue = true; break;
        case CardType::TINT_CARD:
            card.tintCardType = static_cast<TintCardType>(value);
            card.IsTintCard = true;
            break;
        case CardType::COLOR_WILD:
            card.wildCardType = static_cast<WildCardType>(value);
            card.IsColorWildCard = true;
            card.SetCard_Number(14);
            break;
        case CardType::WINDMILL_CARD: card.SetWindMill(); break;
        case CardType::FIRE_CARD: FireCard::Set_Fire_Card(card); break;
        case CardType::BLANK_CARD: card.Set_Blank_Card(); break;
        case CardType::NORMAL_CARD: break;
    }
}

bool CheckFileExpired(std::int64_t lastSaveTime, bool isDaviPuzzle) {
    const std::optional<DateTime> saved = DateTime::FromBinary(lastSaveTime);
    return !saved || GameClock::Since(*saved) > TimeSpan::FromDays(isDaviPuzzle ? 1 : 7);
}

}
