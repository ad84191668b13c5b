#include "game/match/Easy_LevelManipulator.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/ValueRules.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(Easy_LevelManipulator);

using namespace ValueRules;

void Easy_LevelManipulator::OnCreate() { Instance = this; }

void Easy_LevelManipulator::Map_Manipulation(LevelEase ease, Ref<Card> card) {
    if (ease == LevelEase::EasyMedium) Medium_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
    if (ease == LevelEase::Easy) Easy_Map_Card_Manipulation(card);
}

void Easy_LevelManipulator::Deck_Manipulation(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    if (GameManager::Instance->IsPlus5Used)
        difficulty.ManipulationForPlus5(card);
    else if (difficulty.SelectedEase == LevelEase::EasyMedium)
        Medium_LevelManipulator::Instance->Easy_Deck_Card_Manipulation(card);
    else if (difficulty.SelectedEase == LevelEase::Easy)
        Easy_Deck_Card_Manipulation(card);
}

void Easy_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    bool isBombActive = IsBombActive();
    if (isBombActive) Map_Best_Match_Card(card);
    int draw = Random::Range(0, 20);
    bool helps = EaseIndex == 0 ? draw != 0 : draw % EaseIndex != 0;
    if (!IsWasteWild() && (helps || ServerDataConfig::CurrentLevelIndex() < 6))
        Map_Best_Match_Card(card);
    else if (isBombActive)
        Map_Best_Match_Card(card);
    else
        Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card);
}

void Easy_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached() || Draw(20, 2) == 0)
        Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card);
    else if (PossibleStreak() > 9 || PlayingScore::StreakCount() >= 10)
        Medium_LevelManipulator::Instance->Map_Random_Match_Card(card);
    else
        Map_Best_Match_Card(card);
}

void Easy_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> card) {
    auto best = [&] { Set_Best_Matching_For_Card_Draw(card); };
    auto random = [&] { Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(card); };
    auto useless = [&] { Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(card); };

    float talon = TalonLeft();
    if (IsBombActive()) best();
    if (talon < 0.25f || (talon < 0.65f && ServerDataConfig::CurrentLevelIndex() > 5)) return best();
    if (IsStreakReached() || Draw(10, 3) == 1) return Hard_LevelManipulator::Instance->Map_Non_Matching_Card(card);
    if (PossibleStreak() > 4) return random();

    float table = TableLeft();
    if (talon > 0.65f && table < 0.3f) return useless();
    int draw = Draw(10, 3);
    if (talon > 0.65f && table < 0.5f) return draw == 1 ? best() : random();
    return draw == 0 ? useless() : best();
}

// ---- A turned table card ----

// The rank just below the longest run of these.
static int BelowLongestRun(List<int> ranks) {
    int best = Below(ranks[0]);
    int longest = -1;
    while (true) {
        int start = ranks[0];
        int length = 0;
        for (int rank = start; ranks.Remove(rank); rank = Above(rank)) ++length;
        bool isTie = length == longest;
        if (length > longest) best = Below(start);
        if (length >= longest && Random::Range(0, 2) != 0 && isTie) best = Below(start);
        longest = std::max(longest, length);
        if (ranks.empty() || longest >= ranks.Count()) return best;
        Log::Info("Recheck for best match");
    }
}

void Easy_LevelManipulator::Map_Best_Match_Card(Ref<Card> card) {
    const Card& waste = *GameManager::Instance->Head_Card;
    int wasteRank = waste.Card_Number();
    List<Ref<Card>> others;
    List<Ref<Card>> matching = LevelManipulator::Instance->Get_Matching_And_Non_Matching_Card_List(others, waste);
    List<int> otherRanks = LevelManipulator::Get_Card_Numbers_List(others);

    if (matching.empty()) {
        int below = Below(wasteRank), above = Above(wasteRank);
        if (otherRanks.Contains(Below(below)))
            SetRank(*card, below, "Easy_LevelManipulator.Map_Best_Match_Card1");
        else if (otherRanks.Contains(Above(above)))
            SetRank(*card, above, "Easy_LevelManipulator.Map_Best_Match_Card2");
        else if (!otherRanks.empty())
            SetRank(*card, BelowLongestRun(otherRanks), "Easy_LevelManipulator.Map_Best_Match_Card3");
        return;
    }

    bool alreadyGoesOn =
        std::ranges::any_of(matching, [&](const Ref<Card>& one) { return AIManager::Does_Card_Match(*card, *one); });
    if (alreadyGoesOn || matching.Count() != 1) return;
    int rank = matching[0]->Card_Number();
    auto step = rank > wasteRank ? Above : Below;
    rank = step(rank);
    while (otherRanks.Remove(rank)) rank = step(rank);
    SetRank(*card, rank, "Easy_LevelManipulator.Map_Best_Match_Card4");
}

// ---- A drawn card ----

void Easy_LevelManipulator::Set_Best_Matching_For_Card_Draw(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    OpenRanks open(*GameManager::Instance->Head_Card);
    if (!difficulty.Manipulate_Draw_Card || !open.matching.empty()) return;
    difficulty.Manipulate_Draw_Card = false;

    List<int> candidates;
    int longest = 0;
    for (int start : difficulty.Number_Sequence) {
        List<int> left = open.others;
        int length = 0;
        for (int rank = Above(start); left.Remove(rank); rank = Above(rank)) ++length;
        if (length > longest) candidates.clear();
        longest = std::max(longest, length);
        if (length == longest) candidates.Add(start);
    }
    SetRank(*card, Random::Pick(candidates), "Easy_LevelManipulator.Set_Best_Matching_For_Card_Draw");
}
