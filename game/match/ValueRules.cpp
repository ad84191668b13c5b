#include "game/match/ValueRules.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/specials/bomb/Bombs.h"

namespace ValueRules {

static float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); }

float TableLeft() { return Share(BoardManager::Instance->GetMapCardCount(), BoardManager::Instance->Initial_Map_Cards.Count()); }

float TalonLeft() {
    return Share(BoardManager::Instance->Deck_Cards.Count(), LevelMapData::Instance->map.data->NumberOfDeckCards);
}

float StreakPart() { return Share(StreakMeter::Instance->Streak, StreakMeter::Streak_Reward_At); }

int PossibleStreak() { return AIManager::Instance->Possible_Streak; }
bool IsWasteWild() { return GameManager::Instance->Head_Card->IsAnyWildCard(); }
bool IsStreakReached() { return LevelManipulator::Instance->Is_Streak_Reached; }

bool IsBombActive() { return Bombs::Instance->IsBombCardActiveInMap(); }

int Draw(int numbers, int divisor) { return Random::Range(0, numbers) % divisor; }

OpenRanks::OpenRanks(const Card& seenFrom) {
    List<Ref<Card>> rest;
    matching = LevelManipulator::Get_Card_Numbers_List(
        LevelManipulator::Instance->Get_Matching_And_Non_Matching_Card_List(rest, seenFrom));
    others = LevelManipulator::Get_Card_Numbers_List(rest);
}

std::optional<WayOn> FindWayOn(const Card& turned) {
    const Card& waste = *GameManager::Instance->Head_Card;
    int wasteRank = waste.Card_Number();
    List<Ref<Card>> others;
    List<Ref<Card>> matching = LevelManipulator::Instance->Get_Matching_And_Non_Matching_Card_List(others, waste);
    List<int> otherRanks = LevelManipulator::Get_Card_Numbers_List(others);

    if (matching.empty()) {
        int below = Below(wasteRank), above = Above(wasteRank);
        if (otherRanks.Contains(Below(below))) return WayOn{WayOn::Below, below};
        if (otherRanks.Contains(Above(above))) return WayOn{WayOn::Above, above};
        return {};
    }
    bool alreadyGoesOn =
        std::ranges::any_of(matching, [&](const Ref<Card>& one) { return AIManager::Does_Card_Match(turned, *one); });
    if (alreadyGoesOn || matching.Count() != 1) return {};
    auto step = matching[0]->Card_Number() > wasteRank ? Above : Below;
    WayOn way{WayOn::Behind, step(matching[0]->Card_Number())};
    for (; otherRanks.Remove(way.rank); way.rank = step(way.rank)) ++way.runLength;
    return way;
}

void AddRun(List<int>& playable, List<int>& openRanks, int rank, Ranks::Step step) {
    while (true) {
        if (!playable.Contains(rank)) playable.Add(rank);
        if (!openRanks.Remove(rank)) return;
        rank = step(rank);
    }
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

void Turned::Best(const Ref<Card>& card) { Easy_LevelManipulator::Instance->Map_Best_Match_Card(card); }
void Turned::Short(const Ref<Card>& card) { Medium_LevelManipulator::Instance->Map_Random_Match_Card(card); }
void Turned::Useless(const Ref<Card>& card) { Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card); }
void Turned::Unlike(const Ref<Card>& card) { Hard_LevelManipulator::Instance->Check_Duplication(card); }

void Drawn::Best(const Ref<Card>& card) { Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(card); }
void Drawn::Useful(const Ref<Card>& card) { Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card); }
void Drawn::Useless(const Ref<Card>& card) { Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(card); }
