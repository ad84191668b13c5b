#include "game/specials/slicer/Slicer.h"

#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/slicer/SlicerHelper.h"

// Which card the slicer takes. Chance has no part in it.

static bool IsInSight(const Card& card) { return card.Object().IsActive() && !card.Is_Folded && !card.IsOutsideOfViewArea; }

bool Slicer::IsSlicerCompatibleCard(Card& card) {
    if (!IsInSight(card) || card.Is(BladeProof) || card.IsRope || Plus::CheckForDependedPlusCards(card)) return false;
    return card.GetObstacle() == Obstacle::NONE || SlicerHelper::CanCutObstacle(card.GetObstacle());
}

static bool IsPlain(const Card& card) { return card.GetObstacle() == Obstacle::NONE && !card.Is(BladeProof) && !card.Is(Odd); }

// The card that is of least use: the last of the shortest group that no run reaches, else of the shortest run.
static Ref<Card> LeastUseful(const List<Ref<Card>>& plain) {
    List<List<CardInfo>> unreached;
    const List<List<CardInfo>> runs = AIManager::GetPossibleStreaks(*GameManager::Instance->Head_Card, plain, unreached);
    List<List<CardInfo>> groups = unreached.empty() ? runs : unreached;
    groups.RemoveWhere([](const List<CardInfo>& group) { return group.empty(); });
    if (groups.empty()) return plain.front();
    const int slot = std::ranges::min_element(groups, {}, &List<CardInfo>::Count)->back().Id;
    return plain.Find([slot](const Ref<Card>& card) { return card->Card_Index == slot; });
}

Ref<Card> Slicer::GetCardToRemove() {
    List<Ref<Card>> plain;
    Ref<Card> obstacleCard;
    Obstacle lowest = Obstacle::UNKNOWN;
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        if (!IsInSight(*card)) continue;
        if (IsPlain(*card)) plain.Add(card);
        if (const Obstacle obstacle = card->GetObstacle(); obstacle < lowest && SlicerHelper::CanCutObstacle(obstacle)) {
            lowest = obstacle;
            obstacleCard = card;
        }
    }
    return lowest <= Obstacle::GEM || plain.empty() ? obstacleCard : LeastUseful(plain);
}
