#include "game/match/Medium_LevelManipulator.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/ValueRules.h"

COMPONENT(Medium_LevelManipulator);

using namespace ValueRules;

void Medium_LevelManipulator::OnCreate() { Instance = this; }

void Medium_LevelManipulator::Map_Manipulation(LevelEase ease, Ref<Card> card) {
    if (ease == LevelEase::MediumHard) Hard_Map_Card_Manipulation(card);
    if (ease == LevelEase::Medium) Hard_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
}

void Medium_LevelManipulator::Deck_Manipulation(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    if (GameManager::Instance->IsPlus5Used)
        difficulty.ManipulationForPlus5(card);
    else if (difficulty.SelectedEase == LevelEase::MediumHard)
        Hard_Deck_Card_Manipulation(card);
    else if (difficulty.SelectedEase == LevelEase::Medium)
        Hard_LevelManipulator::Instance->Easy_Deck_Card_Manipulation(card);
}

// ---- A turned table card ----

void Medium_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    auto useless = [&] { Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card); };
    if (IsWasteWild() || IsStreakReached()) return;
    if (IsBombActive()) Easy_LevelManipulator::Instance->Medium_Map_Card_Manipulation(card);
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.6f && Draw(10, 3) == 1) return useless();
    if (talon < 0.3f && table > 0.65f) return Easy_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
    if (talon > 0.75f && table < 0.4f) return useless();
    if (Draw(2, 2) == 0) return useless();
    Hard_Map_Card_Manipulation(card);
}

void Medium_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> card) {
    auto useless = [&] { Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card); };
    if (IsWasteWild() || IsStreakReached()) return useless();
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.5f && Draw(10, 3) != 1) return useless();
    if (table > 0.75f && talon < 0.2f) return Easy_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
    if (table < 0.5f && talon > 0.5f && Draw(10, 3) != 1) return useless();
    Map_Random_Match_Card(card);
}

void Medium_LevelManipulator::Map_Random_Match_Card(Ref<Card> card) {
    if (!(TalonLeft() <= 0.6f && StreakPart() <= 0.6f)) return;
    const Card& waste = *GameManager::Instance->Head_Card;
    int wasteRank = waste.Card_Number();
    List<Ref<Card>> others;
    List<Ref<Card>> matching = LevelManipulator::Instance->Get_Matching_And_Non_Matching_Card_List(others, waste);
    List<int> otherRanks = LevelManipulator::Get_Card_Numbers_List(others);

    if (matching.empty()) {
        int below = Below(wasteRank), above = Above(wasteRank);
        if (otherRanks.Contains(Below(below)))
            SetRank(*card, below, "Medium_LevelManipulator.Map_Random_Match_Card2");
        else if (otherRanks.Contains(Above(above)))
            SetRank(*card, above, "Medium_LevelManipulator.Map_Random_Match_Card3");
        return;
    }

    bool alreadyGoesOn =
        std::ranges::any_of(matching, [&](const Ref<Card>& one) { return AIManager::Does_Card_Match(*card, *one); });
    if (alreadyGoesOn || matching.Count() != 1) return;
    int rank = matching[0]->Card_Number();
    auto step = rank > wasteRank ? Above : Below;
    int length = 0;
    for (rank = step(rank); otherRanks.Remove(rank); rank = step(rank)) ++length;
    if (length < GameManager::Instance->Streak_Reward_At / 2)
        SetRank(*card, rank, "Medium_LevelManipulator.Map_Random_Match_Card");
}

// ---- A drawn card ----

void Medium_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> card) {
    auto random = [&] { Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(card); };
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.5f && Draw(2, 2) == 0) return;
    if (IsBombActive()) random();
    if (table <= 0.4f && talon >= 0.65f) return useless();
    if (talon <= 0.6f) return Draw(10, 3) != 1 ? random() : useless();
    if (table >= 0.75f && talon >= 0.7f) return useless();
    if (table >= 0.9f) return random();
    return Draw(10, 3) != 1 ? random() : useless();
}

void Medium_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> card) {
    auto random = [&] { Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(card); };
    float table = TableLeft(), talon = TalonLeft();
    if (IsBombActive()) Draw(10, 4) == 1 ? useless() : random();
    if (table <= 0.5f && Draw(10, 3) != 1) return useless();
    if (table <= 0.5f && talon >= 0.65f) return useless();
    if (talon <= 0.6f) return Draw(10, 3) == 1 ? useless() : random();
    if (table >= 0.7f && talon >= 0.65f) return useless();
    if (table >= 0.85f) return random();
    return Draw(10, 3) != 1 ? useless() : random();
}

void Medium_LevelManipulator::Set_Random_Matching_For_Card_Draw(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    OpenRanks open(*GameManager::Instance->Head_Card);
    if (!difficulty.Manipulate_Draw_Card || !open.matching.empty()) return;
    difficulty.Manipulate_Draw_Card = false;
    List<int> neighbours;
    for (int rank : open.others) {
        neighbours.Add(Above(rank));
        neighbours.Add(Below(rank));
    }
    if (!neighbours.empty())
        SetRank(*card, Random::Pick(neighbours), "Medium_LevelManipulator.Set_Random_Matching_For_Card_Draw");
}
