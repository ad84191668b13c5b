#include "game/match/Hard_LevelManipulator.h"

#include "engine/data/Random.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/ValueRules.h"

COMPONENT(Hard_LevelManipulator);

using namespace ValueRules;

void Hard_LevelManipulator::OnCreate() { Instance = this; }

void Hard_LevelManipulator::Map_Manipulation(LevelEase ease, Ref<Card> card) {
    if (ease == LevelEase::SuperHard) Hard_Map_Card_Manipulation(card);
    if (ease == LevelEase::Hard) Medium_Map_Card_Manipulation(card);
}

void Hard_LevelManipulator::Deck_Manipulation(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    if (difficulty.SelectedEase == LevelEase::SuperHard) Hard_Deck_Card_Manipulation(card);
    if (difficulty.SelectedEase == LevelEase::Hard) Medium_Deck_Card_Manipulation(card);
}

// ---- A turned table card ----

void Hard_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    auto useless = [&] { Map_Non_Matching_Card(card); };
    auto unlike = [&] { Check_Duplication(card); };
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.65f) return streak > 0.3f || table < 0.4f ? useless() : unlike();
    if (talon >= 0.5f) {
        if (table <= 0.35f) return useless();
        if (streak > 0.5f && possible >= 4) useless();
        return;
    }
    if (talon <= 0.4f && table >= 0.6f)
        return possible < 4 ? Easy_LevelManipulator::Instance->Map_Best_Match_Card(card) : useless();
    if (table >= 0.55f) return possible < 3 ? Medium_LevelManipulator::Instance->Map_Random_Match_Card(card) : useless();
    return table <= 0.25f || possible < 4 ? unlike() : useless();
}

void Hard_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> card) {
    auto useless = [&] { Map_Non_Matching_Card(card); };
    auto unlike = [&] { Check_Duplication(card); };
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.7f) return streak > 0.3f || table < 0.5f ? useless() : unlike();
    if (talon >= 0.5f) {
        if (table <= 0.4f) return useless();
        if (streak <= 0.5f) return unlike();
        if (possible > 3 || Draw(10, 3) == 0) useless();
        return;
    }
    if (table >= 0.65f) {
        if (possible >= 3) return useless();
        return talon <= 0.4f ? Easy_LevelManipulator::Instance->Map_Best_Match_Card(card)
                             : Medium_LevelManipulator::Instance->Map_Random_Match_Card(card);
    }
    if (Draw(10, 3) == 0) return useless();
    return table <= 0.25f || possible < 3 ? unlike() : useless();
}

void Hard_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> card) {
    auto useless = [&] { Map_Non_Matching_Card(card); };
    auto unlike = [&] { Check_Duplication(card); };
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.65f) return streak > 0.3f || table < 0.65f ? useless() : unlike();
    if (talon >= 0.5f) {
        if (table <= 0.4f) return useless();
        if (streak <= 0.5f) return unlike();
        if (possible > 3 || Draw(10, 3) != 1) useless();
        return;
    }
    if (talon <= 0.3f && table >= 0.7f)
        return possible <= 3 ? Easy_LevelManipulator::Instance->Map_Best_Match_Card(card) : useless();
    if (table >= 0.65f) return possible < 3 ? Medium_LevelManipulator::Instance->Map_Random_Match_Card(card) : useless();
    if (Draw(10, 3) != 1) return useless();
    return table <= 0.25f || possible < 3 ? unlike() : useless();
}

// Adds the run that goes on from a rank, and the first rank after it: a card of any of these could be played.
static void AddRun(List<int>& playable, List<int>& openRanks, int rank, int (*step)(int)) {
    if (!openRanks.Contains(rank)) return;
    while (true) {
        if (!playable.Contains(rank)) playable.Add(rank);
        if (!openRanks.Remove(rank)) return;
        rank = step(rank);
    }
}

void Hard_LevelManipulator::Map_Non_Matching_Card(Ref<Card> card) {
    const Card& waste = *GameManager::Instance->Head_Card;
    int rank = waste.Card_Number();
    OpenRanks open(waste);
    if (open.matching.empty()) return Check_Duplication(card);
    List<int> playable{Below(rank), Above(rank), rank};
    if (open.matching.Contains(Below(rank))) AddRun(playable, open.others, Below(Below(rank)), Below);
    if (open.matching.Contains(Above(rank))) AddRun(playable, open.others, Above(Above(rank)), Above);
    if (playable.Count() > 12 || !playable.Contains(card->Card_Number())) return;
    SetRank(*card, Get_Non_Matching_Number(AllRanksBut(playable)), "Hard_LevelManipulator.Map_Non_Matching_Card");
}

void Hard_LevelManipulator::Check_Duplication(Ref<Card> card) {
    int waste = GameManager::Instance->Head_Card->Card_Number();
    List<int> unwanted = Get_Map_Card_Numbers();
    unwanted.Add(waste);
    if (!unwanted.Contains(card->Card_Number())) return;
    unwanted.Add(Below(waste));
    unwanted.Add(Above(waste));
    List<int> candidates = AllRanksBut(unwanted);
    if (!candidates.empty()) SetRank(*card, Random::Pick(candidates), "Hard_LevelManipulator.Check_Duplication");
}

List<int> Hard_LevelManipulator::Get_Map_Card_Numbers() const {
    const BoardManager& board = *BoardManager::Instance;
    List<Ref<Card>> open;
    for (int i = 0; i < board.GetMapCardCount(); ++i)
        if (!board.Map_Cards[i]->Is_Folded) open.Add(board.Map_Cards[i]);
    return LevelManipulator::Get_Card_Numbers_List(open);
}

int Hard_LevelManipulator::Get_Non_Matching_Number(List<int> candidates) const {
    List<int> open = Get_Map_Card_Numbers();
    open.Add(GameManager::Instance->Head_Card->Card_Number());
    for (int i = candidates.Count() - 1; i >= 0 && candidates.Count() > 1; --i)
        if (open.Contains(candidates[i])) candidates.RemoveAt(i);
    return Random::Pick(candidates);
}

// ---- A drawn card ----

void Hard_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> card) {
    if (GameManager::Instance->IsPlus5Used) return LevelManipulator::Instance->ManipulationForPlus5(card);
    auto best = [&] { Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(card); };
    auto random = [&] { Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Set_Not_Matching_For_Card_Draw(card); };
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(10, 2) == 1 ? useless() : random();
    if (talon >= 0.6f) {
        if (Draw(10, 3) == 1) useless();
    } else if (talon >= 0.4f) {
        if (table <= 0.4f)
            useless();
        else if (table >= 0.75f)
            possible <= 3 ? random() : useless();
    } else if (table >= 0.55f) {
        possible > 3 ? useless() : best();
    } else if (table <= 0.3f) {
        if (Draw(10, 3) == 1) useless();
    }
}

void Hard_LevelManipulator::Medium_Deck_Card_Manipulation(Ref<Card> card) {
    if (GameManager::Instance->IsPlus5Used) return LevelManipulator::Instance->ManipulationForPlus5(card);
    auto best = [&] { Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(card); };
    auto random = [&] { Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Set_Not_Matching_For_Card_Draw(card); };
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(20, 4) == 2 ? best() : useless();
    if (talon >= 0.65f) {
        if (Draw(10, 3) == 0) useless();
    } else if (talon >= 0.45f) {
        if (table <= 0.4f)
            useless();
        else if (table >= 0.7f)
            possible <= 2 ? random() : useless();
    } else if (table >= 0.65f) {
        possible > 2 ? useless() : best();
    } else if (table <= 0.35f) {
        if (Draw(10, 3) == 0) useless();
    }
}

void Hard_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> card) {
    if (GameManager::Instance->IsPlus5Used) return LevelManipulator::Instance->ManipulationForPlus5(card);
    auto best = [&] { Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(card); };
    auto random = [&] { Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Set_Not_Matching_For_Card_Draw(card); };
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(20, 4) == 2 ? random() : useless();
    if (talon >= 0.6f) {
        if (Draw(10, 3) != 1) useless();
    } else if (talon >= 0.45f) {
        if (table <= 0.4f)
            useless();
        else if (table >= 0.75f)
            possible <= 2 ? random() : useless();
    } else if (talon < 0.4f) {
        if (table >= 0.6f)
            possible > 2 ? useless() : best();
        else if (table <= 0.4f && Draw(10, 3) != 1)
            useless();
    }
}

void Hard_LevelManipulator::Set_Not_Matching_For_Card_Draw(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    if (difficulty.NonMatchingStreak > 3) return Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card);
    OpenRanks open(*card);
    if (open.matching.empty()) return;
    List<int> playable;
    for (const List<int>* ranks : {&open.matching, &open.others})
        for (int rank : *ranks)
            for (int neighbour : {Below(rank), Above(rank)})
                if (!playable.Contains(neighbour)) playable.Add(neighbour);
    if (playable.Count() > 12 || !playable.Contains(card->Card_Number())) return;
    playable.Add(difficulty.LastManipulated_CardNumber);
    playable.Add(GameManager::Instance->Head_Card->Card_Number());
    List<int> candidates = AllRanksBut(playable);
    if (candidates.empty()) return;
    int rank = Random::Pick(candidates);
    SetRank(*card, rank, "Hard_LevelManipulator.Map_Non_Matching_Card");
    difficulty.LastManipulated_CardNumber = rank;
    ++difficulty.NonMatchingStreak;
}
