#include "game/match/Easy_LevelManipulator.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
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
    LevelEase ease = LevelManipulator::Instance->SelectedEase;
    if (ease == LevelEase::EasyMedium) Medium_LevelManipulator::Instance->Easy_Deck_Card_Manipulation(card);
    if (ease == LevelEase::Easy) Easy_Deck_Card_Manipulation(card);
}

void Easy_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    bool isBombActive = IsBombActive();
    if (isBombActive) Turned::Best(card);
    int draw = Random::Range(0, 20);
    bool helps = EaseIndex == 0 ? draw != 0 : draw % EaseIndex != 0;
    bool isEarly = ServerDataConfig::CurrentLevelIndex() < 6;
    isBombActive || (!IsWasteWild() && (helps || isEarly)) ? Turned::Best(card) : Turned::Useless(card);
}

void Easy_LevelManipulator::Medium_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached() || Draw(20, 2) == 0) return Turned::Useless(card);
    PossibleStreak() > 9 || PlayingScore::StreakCount() >= 10 ? Turned::Short(card) : Turned::Best(card);
}

void Easy_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> card) {
    float talon = TalonLeft();
    if (IsBombActive()) Drawn::Best(card);
    if (talon < 0.25f || (talon < 0.65f && ServerDataConfig::CurrentLevelIndex() > 5)) return Drawn::Best(card);
    if (IsStreakReached() || Draw(10, 3) == 1) return Turned::Useless(card);
    if (PossibleStreak() > 4) return Drawn::Useful(card);

    float table = TableLeft();
    if (talon > 0.65f && table < 0.3f) return Drawn::Useless(card);
    int draw = Draw(10, 3);
    if (talon > 0.65f && table < 0.5f) return draw == 1 ? Drawn::Best(card) : Drawn::Useful(card);
    return draw == 0 ? Drawn::Useless(card) : Drawn::Best(card);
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
    if (std::optional<WayOn> way = FindWayOn(*card)) {
        const char* rules[] = {"Easy_LevelManipulator.Map_Best_Match_Card1", "Easy_LevelManipulator.Map_Best_Match_Card2",
                               "Easy_LevelManipulator.Map_Best_Match_Card4"};
        return SetRank(*card, way->rank, rules[way->place]);
    }
    OpenRanks open(*GameManager::Instance->Head_Card);
    if (open.matching.empty() && !open.others.empty())
        SetRank(*card, BelowLongestRun(open.others), "Easy_LevelManipulator.Map_Best_Match_Card3");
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
