#include "game/match/ValueRules.h"

#include "engine/data/Random.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"

namespace ValueRules {

static float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); }

float TableLeft() { return Share(BoardManager::Instance->GetMapCardCount(), BoardManager::Instance->Initial_Map_Cards.Count()); }

float TalonLeft() {
    return Share(BoardManager::Instance->Deck_Cards.Count(), LevelMapData::Instance->map.data->NumberOfDeckCards);
}

float StreakPart() { return Share(GameManager::Instance->Streak, GameManager::Instance->Streak_Reward_At); }

int PossibleStreak() { return GameManager::Instance->Possible_Streak; }
bool IsWasteWild() { return GameManager::Instance->Head_Card->IsAnyWildCard(); }
bool IsStreakReached() { return LevelManipulator::Instance->Is_Streak_Reached; }

bool IsBombActive() {
    BoardManager::Instance->CheckIsBombCardIsActive();
    return BoardManager::Instance->IsBombCardActiveInMap;
}

int Draw(int numbers, int divisor) { return Random::Range(0, numbers) % divisor; }

OpenRanks::OpenRanks(const Card& seenFrom) {
    List<Ref<Card>> rest;
    matching = LevelManipulator::Get_Card_Numbers_List(
        LevelManipulator::Instance->Get_Matching_And_Non_Matching_Card_List(rest, seenFrom));
    others = LevelManipulator::Get_Card_Numbers_List(rest);
}

List<int> AllRanksBut(const List<int>& excluded) {
    List<int> ranks = LevelManipulator::Instance->Number_Sequence;
    ranks.RemoveWhere([&](int rank) { return excluded.Contains(rank); });
    return ranks;
}

void SetRank(Card& card, int rank, const char* rule) {
    card.SetCard_Number(rank);
    card.ValidateCardNumber(rule);
}

}
