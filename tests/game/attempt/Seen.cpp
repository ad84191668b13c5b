#include "tests/game/attempt/Seen.h"

#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/train/TrainLevel.h"

static std::string Face(const Card& card) {
    return card.Get<FireCard>() ? "fire" : Card::GetType(card.Card_Type) + Card::GetName(card.Card_Number());
}

static std::string Special(const Card& card) {
    if (card.Get<Mirror>() && !card.Get<Mirror>()->isMirrorFixed) return "mirror";
    return card.GetObstacleName().value_or("") + (card.Get<Bomb>() ? std::to_string(card.Get<Bomb>()->CurrentTextValue) : "");
}

List<Ref<Card>> OnTheTable() {
    List<Ref<Card>> cards = BoardManager::Instance->Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card || !card->Object().IsActive(); });
    std::ranges::sort(cards, {}, [](const Ref<Card>& card) { return card->Card_Index; });
    return cards;
}

std::string Seen() {
    const BoardManager& board = *BoardManager::Instance;
    const GameManager& level = *GameManager::Instance;
    std::string seen = "table";
    for (const Ref<Card>& card : OnTheTable())
        seen += " " + card->GetCardCode() + (card->Is_Folded && !card->Get<Shield>() ? "-" : "+") + Special(*card);
    seen += "\ntalon";
    for (const Ref<Card>& card : board.Deck_Cards) seen += " " + Face(*card);
    seen += "\nwaste";  // its last five cards are kept
    for (int i = std::max(0, board.Current_Cards.Count() - 5); i < board.Current_Cards.Count(); i++)
        seen += " " + Face(*board.Current_Cards[i]);
    const StreakReward& reward = *StreakRewardManager::Instance->Current_Reward->Get<StreakReward>();
    seen += "\nreward " + std::to_string(reward.ID) + " x " + std::to_string(reward.Value);
    return seen + "\nmoves " + std::to_string(level.moveNumber) + ", streak " + std::to_string(StreakMeter::Instance->Streak);
}

std::string SpecialsSeen() {
    const BoardManager& board = *BoardManager::Instance;
    std::string seen = "\nstation " + std::to_string(TrainLevel::Instance->CurrentTrainSegment) + ", tracks " +
                       std::to_string(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment) + ",";
    for (const Ref<Card>& card : OnTheTable()) {
        if (const Ref<Shield> shield = card->Get<Shield>()) seen += " shield " + std::to_string(shield->gemCard->NextGemIndex());
        if (card->Get<Gem>()) seen += " gem";
        if (const Ref<BlockerLock> lock = card->Get<BlockerLock>()) seen += " leaves thrown " + std::to_string(lock->LeafIndex);
        if (card->IsRope) seen += card->ropeManager->IsCardMove ? " loose rope" : " rope";
    }
    for (const Ref<CloudPatchObject>& cloud : KiteBlockerManager::Instance->KiteBlockersInGame)
        if (!cloud->KiteObjects.empty()) seen += " kites " + std::to_string(cloud->KiteObjects.Count());
    if (const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::Instance)
        for (const Ref<Card>& card : basket->GetActiveBalloonCards()) seen += " balloon " + Face(*card);
    return seen + (board.LevelPlayData->HasUserAchievedBalloonBasketReward ? " basket earned" : "");
}
