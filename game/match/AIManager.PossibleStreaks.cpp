#include <algorithm>
#include <utility>

#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/Ranks.h"
#include "game/match/ValueRules.h"

using Cards = List<CardInfo>;
using Ranks::Above;
using Ranks::Below;

// ---- The length of the longest run, for the difficulty ----

void AIManager::Calculate_Posible_Streak() {
    const Ref<Card>& waste = GameManager::Instance->Head_Card;
    if (!waste->Is_WildCard) Possible_Streak = Get_Highest_Possible_Sequence_Count(waste) + PlayingScore::StreakCount();
}

// Counts a chain of ranks, and turns around once it can't go on. What is counted is taken out.
static int CountChain(Ranks::Step onward, Ranks::Step back, List<int>& ranks, int start) {
    int count = 1;
    int rank = onward(start);
    while (true) {
        for (; ranks.Remove(rank); rank = onward(rank)) ++count;
        std::swap(onward, back);
        rank = onward(onward(rank));
        if (!ranks.Contains(rank)) return count;
    }
}

int AIManager::Get_Highest_Possible_Sequence_Count(Ref<Card> card) {
    if (card->Is_WildCard) return 0;
    ValueRules::OpenRanks open(*card);
    int below = Below(card->Card_Number()), above = Above(card->Card_Number());
    int down = open.matching.Contains(below) ? CountChain(Below, Above, open.others, below) : 0;
    int up = open.matching.Contains(above) ? CountChain(Above, Below, open.others, above) : 0;
    return std::max(down, up);
}

// ---- The runs themselves, for hints and the slicer ----

CardInfo AIManager::GetCardInfo(const Card& card) {
    return {.Id = card.Card_Index,
            .Value = card.Card_Number(),
            .Type = !card.IsColorWildCard                      ? card.Card_Type
                    : card.wildCardType == WildCardType::Black ? 0
                                                               : 1,
            .ShouldMatchType = card.IsColorWildCard || card.IsTintCard,
            .IsWildCard = card.IsAnyWildCard(),
            .HasDoubleValue = card.Has_DoubleValue,
            .isInitialized = true};
}

// 0 for a card with one value.
static int SecondValueOf(const CardInfo& card) { return card.HasDoubleValue ? Above(card.Value) : 0; }

bool AIManager::DoesCardInfoMatch(const CardInfo& card, const CardInfo& other, int target) {
    if (card.IsWildCard) return !card.ShouldMatchType || AIManager::DoesCardTypeMatch(card.Type, other.Type);
    if ((card.ShouldMatchType || other.ShouldMatchType) && !AIManager::DoesCardTypeMatch(card.Type, other.Type)) return false;
    return target == other.Value || target == SecondValueOf(other);
}

static Cards FindStreak(const CardInfo& card, const Cards& open, Cards& unreached);

// The run that goes on from a card with the rank below or above it. The card it begins with ends up last in `open`.
static Cards FindStreak(const CardInfo& card, Ranks::Step step, Cards& open, Cards& unreached) {
    auto chain = [&](int target) {
        Cards run;
        int next = open.IndexWhere([&](const CardInfo& other) { return AIManager::DoesCardInfoMatch(card, other, target); });
        if (next < 0) return run;
        CardInfo found = open[next];
        open.RemoveAt(next);
        unreached.Remove(found);
        run = FindStreak(found, open, unreached);
        run.Insert(0, found);
        open.Add(found);
        return run;
    };
    Cards run = chain(step(card.Value));
    if (card.HasDoubleValue) {
        Cards second = chain(step(SecondValueOf(card)));
        if (second.Count() > run.Count()) return second;
    }
    return run;
}

// The longer of both ways.
static Cards FindStreak(const CardInfo& card, const Cards& open, Cards& unreached) {
    Cards forLower = open, forUpper = open;
    Cards lower = FindStreak(card, Below, forLower, unreached);
    Cards upper = FindStreak(card, Above, forUpper, unreached);
    return lower.Count() > upper.Count() ? lower : upper;
}

static Cards Without(Cards cards, const Cards& taken) {
    for (const CardInfo& card : taken) cards.Remove(card);
    return cards;
}

// The cards that no run reaches, grouped by the runs among themselves.
static List<Cards> GroupUnreached(const Cards& cards, Cards& unreached) {
    Cards left;
    for (int rank = 1; rank <= 14; ++rank)
        for (const CardInfo& card : cards)
            if (card.Value == rank) left.Add(card);
    List<Cards> groups;
    while (!left.empty()) {
        Cards group{left[0]};
        group.AddAll(FindStreak(left[0], Without(cards, group), unreached));
        left = Without(left, group);
        groups.Add(group);
    }
    if (groups.Count() >= 2 && groups.front().Count() < groups.back().Count() &&
        std::ranges::all_of(groups.front(), [&](const CardInfo& card) { return groups.back().Contains(card); }))
        groups.RemoveAt(0);
    return groups;
}

List<List<CardInfo>> AIManager::GetPossibleStreaks(const Card& headCard, const List<Ref<Card>>& openCards,
                                                   List<List<CardInfo>>& nonMatchStreaks) {
    Cards open;
    for (const Ref<Card>& card : openCards) open.Add(GetCardInfo(*card));
    Cards unreached = open;
    List<Cards> streaks;
    if (!headCard.Is_WildCard) {
        CardInfo head = GetCardInfo(headCard);
        Cards lower = FindStreak(head, Below, open, unreached);
        Cards upper = FindStreak(head, Above, open, unreached);

        // Of two runs through the same cards, the longer one keeps them.
        bool isLowerLonger = lower.Count() > upper.Count();
        const Cards& whole = isLowerLonger ? lower : upper;
        Cards& cut = isLowerLonger ? upper : lower;
        Cards left = Without(open, whole);
        auto shared = std::ranges::find_if(cut, [&](const CardInfo& card) { return !left.Contains(card); });
        cut.erase(shared, cut.end());
        left = Without(left, cut);
        if (!lower.empty()) streaks.Add(lower);
        if (!upper.empty()) streaks.Add(upper);

        for (Ranks::Step step : {Below, Above})
            for (Cards more; !(more = FindStreak(head, step, left, unreached)).empty();) {
                streaks.Add(more);
                left = Without(left, more);
            }
        open = unreached.empty() ? left : unreached;
    }
    nonMatchStreaks = GroupUnreached(open, unreached);
    return streaks;
}
