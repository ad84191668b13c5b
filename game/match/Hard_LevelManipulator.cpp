#include "game/match/Hard_LevelManipulator.h"

#include "engine/data/Random.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/ValueRules.h"

COMPONENT(Hard_LevelManipulator);

using namespace ValueRules;

void Hard_LevelManipulator::OnCreate() { Instance = this; }

void Hard_LevelManipulator::Map_Manipulation(LevelEase ease, Ref<Card> card) {
    if (ease == LevelEase::SuperHard) Hard_Map_Card_Manipulation(card);
    if (ease == LevelEase::Hard) Medium_Map_Card_Manipulation(card);
}

void Hard_LevelManipulator::Deck_Manipulation(Ref<Card> card) {
    LevelEase ease = LevelManipulator::Instance->SelectedEase;
    if (ease == LevelEase::SuperHard) Hard_Deck_Card_Manipulation(card);
    if (ease == LevelEase::Hard) Medium_Deck_Card_Manipulation(card);
}

// ---- A turned table card ----

void Hard_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.65f) return streak > 0.3f || table < 0.4f ? Turned::Useless(card) : Turned::Unlike(card);
    if (talon >= 0.5f) {
        if (table <= 0.35f) return Turned::Useless(card);
        if (streak > 0.5f && possible >= 4) Turned::Useless(card);
        return;
    }
    if (talon <= 0.4f && table >= 0.6f) return possible < 4 ? Turned::Best(card) : Turned::Useless(card);
    if (table >= 0.55f) return possible < 3 ? Turned::Short(card) : Turned::Useless(card);
    return table <= 0.25f || possible < 4 ? Turned::Unlike(card) : Turned::Useless(card);
}

void Hard_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.7f) return streak > 0.3f || table < 0.5f ? Turned::Useless(card) : Turned::Unlike(card);
    if (talon >= 0.5f) {
        if (table <= 0.4f) return Turned::Useless(card);
        if (streak <= 0.5f) return Turned::Unlike(card);
        if (possible > 3 || Draw(10, 3) == 0) Turned::Useless(card);
        return;
    }
    if (table >= 0.65f) {
        if (possible >= 3) return Turned::Useless(card);
        return talon <= 0.4f ? Turned::Best(card) : Turned::Short(card);
    }
    if (Draw(10, 3) == 0) return Turned::Useless(card);
    return table <= 0.25f || possible < 3 ? Turned::Unlike(card) : Turned::Useless(card);
}

void Hard_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached()) return;
    float table = TableLeft(), talon = TalonLeft(), streak = StreakPart();
    int possible = PossibleStreak();
    if (talon > 0.65f) return streak > 0.3f || table < 0.65f ? Turned::Useless(card) : Turned::Unlike(card);
    if (talon >= 0.5f) {
        if (table <= 0.4f) return Turned::Useless(card);
        if (streak <= 0.5f) return Turned::Unlike(card);
        if (possible > 3 || Draw(10, 3) != 1) Turned::Useless(card);
        return;
    }
    if (talon <= 0.3f && table >= 0.7f) return possible <= 3 ? Turned::Best(card) : Turned::Useless(card);
    if (table >= 0.65f) return possible < 3 ? Turned::Short(card) : Turned::Useless(card);
    if (Draw(10, 3) != 1) return Turned::Useless(card);
    return table <= 0.25f || possible < 3 ? Turned::Unlike(card) : Turned::Useless(card);
}

void Hard_LevelManipulator::Map_Non_Matching_Card(Ref<Card> card) {
    const Card& waste = *GameManager::Instance->Head_Card;
    int rank = waste.Card_Number();
    OpenRanks open(waste);
    if (open.matching.empty()) return Check_Duplication(card);
    List<int> playable{Below(rank), Above(rank), rank};
    for (Ranks::Step step : {Below, Above})
        if (open.matching.Contains(step(rank)) && open.others.Contains(step(step(rank))))
            AddRun(playable, open.others, step(step(rank)), step);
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
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(10, 2) == 1 ? Drawn::Useless(card) : Drawn::Useful(card);
    if (talon >= 0.6f) {
        if (Draw(10, 3) == 1) Drawn::Useless(card);
    } else if (talon >= 0.4f) {
        if (table <= 0.4f)
            Drawn::Useless(card);
        else if (table >= 0.75f)
            possible <= 3 ? Drawn::Useful(card) : Drawn::Useless(card);
    } else if (table >= 0.55f) {
        possible > 3 ? Drawn::Useless(card) : Drawn::Best(card);
    } else if (table <= 0.3f) {
        if (Draw(10, 3) == 1) Drawn::Useless(card);
    }
}

void Hard_LevelManipulator::Medium_Deck_Card_Manipulation(Ref<Card> card) {
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(20, 4) == 2 ? Drawn::Best(card) : Drawn::Useless(card);
    if (talon >= 0.65f) {
        if (Draw(10, 3) == 0) Drawn::Useless(card);
    } else if (talon >= 0.45f) {
        if (table <= 0.4f)
            Drawn::Useless(card);
        else if (table >= 0.7f)
            possible <= 2 ? Drawn::Useful(card) : Drawn::Useless(card);
    } else if (table >= 0.65f) {
        possible > 2 ? Drawn::Useless(card) : Drawn::Best(card);
    } else if (table <= 0.35f) {
        if (Draw(10, 3) == 0) Drawn::Useless(card);
    }
}

void Hard_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> card) {
    float table = TableLeft(), talon = TalonLeft();
    int possible = PossibleStreak();
    if (IsBombActive()) Draw(20, 4) == 2 ? Drawn::Useful(card) : Drawn::Useless(card);
    if (talon >= 0.6f) {
        if (Draw(10, 3) != 1) Drawn::Useless(card);
    } else if (talon >= 0.45f) {
        if (table <= 0.4f)
            Drawn::Useless(card);
        else if (table >= 0.75f)
            possible <= 2 ? Drawn::Useful(card) : Drawn::Useless(card);
    } else if (talon < 0.4f) {
        if (table >= 0.6f)
            possible > 2 ? Drawn::Useless(card) : Drawn::Best(card);
        else if (table <= 0.4f && Draw(10, 3) != 1)
            Drawn::Useless(card);
    }
}

void Hard_LevelManipulator::Set_Not_Matching_For_Card_Draw(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    if (difficulty.NonMatchingStreak > 3) return Drawn::Useful(card);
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
