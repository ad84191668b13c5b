#include "game/match/TalonCardManipulation.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/data/Random.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/ValueRules.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/train/TrainLevel.h"

COMPONENT(TalonCardManipulation);

namespace Words = Constants::AnalyticsConstants;
using Values = List<CardValueInfo>;

void TalonCardManipulation::OnCreate() { Instance = this; }

void TalonCardManipulation::ResetKarmaCount(float karmaResetMultiple) {
    karmaCount = static_cast<int>(static_cast<float>(karmaCount) * karmaResetMultiple);
}

void TalonCardManipulation::ChangeNonMatchCards(int by) {
    NonMatchCards += by;
    GameStateManager::SetNonMatchCardsCount(NonMatchCards);
}

// ---- The table, as a drawn card sees it ----

static bool CanPlay(const Card& drawn, const Card& other) {
    if (const Ref<Drape> cloth = other.Get<Drape>())
        return AIManager::Does_Color_Card_Match(drawn.Card_Type, cloth->colorCardType);
    return (AIManager::Does_Card_Match(drawn, other) && !other.IsAnyWildCard()) ||
           (other.Has_DoubleValue && AIManager::DoesDoubleCardMatch(drawn, other));
}

struct TableView {
    List<Ref<Card>> matching, others;

    explicit TableView(const Card& drawn) {
        const List<Ref<Card>>& table = BoardManager::Instance->Map_Cards;
        for (int i = table.Count() - 1; i >= 0; --i) {
            const Card& card = *table[i];
            if (!AIManager::IsOpen(card) || AIManager::IsHeldByObstacle(card)) continue;
            (CanPlay(drawn, card) ? matching : others).Add(table[i]);
        }
        std::ranges::reverse(matching);
    }
};

static int EitherSuit(bool isRed) { return isRed ? Random::Range(1, 3) : Random::Range(0, 2) * 3; }

static int SuitOf(const Card& card) {
    if (const Ref<Drape> cloth = card.Get<Drape>()) {
        switch (cloth->colorCardType) {
            case ColorCardTypes::ClubsandSpades: return EitherSuit(false);
            case ColorCardTypes::DiamondsandHearts: return EitherSuit(true);
            default: return static_cast<int>(cloth->colorCardType) - 1;
        }
    }
    if (card.IsColorWildCard && card.wildCardType != WildCardType::Regular)
        return EitherSuit(card.wildCardType == WildCardType::Red);
    if (card.IsTintCard) return EitherSuit(card.tintCardType == TintCardType::Red);
    return card.Card_Type;
}

// Cards with two ranks count twice; their second ranks come first.
static Values ValuesOf(const List<Ref<Card>>& cards) {
    Values first, second;
    for (const Ref<Card>& card : cards) {
        const Ref<Drape> cloth = card->Get<Drape>();
        CardValueInfo value{.Type = SuitOf(*card),
                            .Number = card->Card_Number(),
                            .ShouldMatchType = card->IsTintCard || cloth || card->IsColorWildCard,
                            .IsStrictMatch = cloth && cloth->colorCardType <= ColorCardTypes::Clubs};
        first.Add(value);
        if (!card->Has_DoubleValue) continue;
        value.Number = Ranks::Above(value.Number);
        second.Add(value);
    }
    second.AddAll(first);
    return second;
}

// One for each rank.
static Values Unique(const Values& values) {
    Values unique;
    for (const CardValueInfo& value : values)
        if (!unique.Find([&](const CardValueInfo& other) { return other.Number == value.Number; })) unique.Add(value);
    return unique;
}

// What a card would need to be playable on one of these.
static Values NeighboursOf(const Values& values) {
    Values neighbours;
    for (const CardValueInfo& value : values)
        for (int rank : {Ranks::Below(value.Number), Ranks::Above(value.Number)}) {
            CardValueInfo neighbour = value;
            neighbour.Number = rank;
            if (!neighbours.Contains(neighbour)) neighbours.Add(neighbour);
        }
    return neighbours;
}

static List<int> AllowedSuits(const Values& neighbours) {
    List<int> suits{0, 1, 2, 3};
    for (const CardValueInfo& value : neighbours) {
        if (value.IsStrictMatch)
            suits.Remove(value.Type);
        else if (value.ShouldMatchType)
            suits.RemoveWhere([&](int suit) { return AIManager::DoesCardTypeMatch(suit, value.Type); });
    }
    return suits;
}

// ---- The three kinds of draws ----

static void SetRandomCardNumberFromList(Card& card, const List<int>& numbers) {
    int rank = Random::Pick(numbers);
    ValueRules::SetRank(card, rank, "TalonCardManipulation.SetRandomCardNumberFromList");
    LevelManipulator::Instance->LastManipulated_CardNumber = rank;
}

void TalonCardManipulation::SetNonMatchingCard(Ref<Card> card) {
    const List<int>& allRanks = LevelManipulator::Instance->Number_Sequence;
    ChangeNonMatchCards(1);
    lastCardMatchType = Words::MatchType::NON_MATCH;
    bool hadValue = card->Card_Number() != 0;

    TableView table(*card);
    if (!table.matching.empty() || !hadValue) {
        Values open = Unique(ValuesOf(table.matching));
        open.AddAll(Unique(ValuesOf(table.others)));
        Values neighbours = NeighboursOf(open);
        List<int> suits = AllowedSuits(neighbours);
        List<int> playable;
        for (const CardValueInfo& value : neighbours)
            if (!playable.Contains(value.Number)) playable.Add(value.Number);

        if (playable.Count() == 13) {
            if (!hadValue) SetRandomCardNumberFromList(*card, allRanks);
        } else if (!hadValue || playable.Contains(card->Card_Number())) {
            playable.Add(LevelManipulator::Instance->LastManipulated_CardNumber);
            if (GameManager::Instance->Head_Card) playable.Add(GameManager::Instance->Head_Card->Card_Number());
            List<int> candidates = ValueRules::AllRanksBut(playable);
            if (!candidates.empty())
                SetRandomCardNumberFromList(*card, candidates);
            else if (!hadValue)
                SetRandomCardNumberFromList(*card, allRanks);
        }
        if (!suits.empty()) card->Card_Type = Random::Pick(suits);
    }
    if (hadValue) ManipulateKarma(card);
}

void TalonCardManipulation::SetRandomMatchingCard(Ref<Card> card, float karmaResetMultiple) {
    TableView table(*card);
    if (table.matching.empty()) {
        Values neighbours = NeighboursOf(ValuesOf(table.others));
        if (neighbours.empty()) {
            SetRandomCardNumberFromList(*card, LevelManipulator::Instance->Number_Sequence);
        } else {
            const CardValueInfo& value = Random::Pick(neighbours);
            ValueRules::SetRank(*card, value.Number, "TalonCardManipulation.SetRandomMatchingCard");
            if (value.ShouldMatchType) card->Card_Type = value.Type;
        }
    }
    lastCardMatchType = Words::MatchType::RANDOM_MATCH;
    ResetKarmaCount(karmaResetMultiple);
}

// The run that climbs from a rank. Its cards are taken out of the pool.
static CardMatchingListInfo TakeRun(int rank, Values& pool) {
    CardMatchingListInfo run;
    std::optional<CardValueInfo> last;
    while (true) {
        rank = Ranks::Above(rank);
        int next = pool.IndexWhere([&](const CardValueInfo& value) { return value.Number == rank || value.Number == 14; });
        if (next < 0) return run;
        CardValueInfo value = pool[next];
        if (!last)
            run.Type = value.ShouldMatchType ? value.Type : -1;
        else if ((value.ShouldMatchType || last->ShouldMatchType) && !AIManager::DoesCardTypeMatch(last->Type, value.Type))
            return run;
        pool.RemoveAt(next);
        ++run.Count;
        last = value;
    }
}

void TalonCardManipulation::SetBestMatchingCard(Ref<Card> card, float karmaResetMultiple) {
    TableView table(*card);
    Values pool = ValuesOf(table.matching);
    pool.AddAll(ValuesOf(table.others));
    int longest = 0;
    List<std::pair<int, int>> best;  // rank and suit
    for (int rank : LevelManipulator::Instance->Number_Sequence) {
        CardMatchingListInfo run = TakeRun(rank, pool);
        if (run.Count > longest) best.clear();
        longest = std::max(longest, run.Count);
        if (run.Count == longest) best.Add({rank, run.Type});
    }
    auto [rank, suit] = Random::Pick(best);
    ValueRules::SetRank(*card, rank, "TalonCardManipulation.SetBestMatchingCard");
    if (suit != -1) card->Card_Type = suit;
    lastCardMatchType = Words::MatchType::BEST_MATCH;
    ResetKarmaCount(karmaResetMultiple);
}

// ---- Karma ----

void TalonCardManipulation::ManipulateKarma(Ref<Card> card) {
    auto karma = FirebaseData::GetTalonKarmaData();
    const auto& entries = std::as_const(karma->TalonKarma);
    const FirebaseData::TalonKarma* entry =
        entries.Find([&](const FirebaseData::TalonKarma& one) { return one.KarmaThreshold == karmaCount; });
    if (!entry) {
        ++karmaCount;
        return;
    }
    isKarmaRoll = true;
    LevelEvents::LogAction(Words::Game::THRESHOLD_REACHED, {.phylum = Words::Game::TALON,
                                                            .analyticsClass = std::to_string(entry->KarmaThreshold),
                                                            .value2 = static_cast<float>(karmaCount),
                                                            .value3 = TrainLevel::TrainStationForLog("")});
    RollKarma(card, *entry);
}

void TalonCardManipulation::RollKarma(Ref<Card> card, const FirebaseData::TalonKarma& entry) {
    if (entry.KarmaChance * 100 < static_cast<float>(Random::Range(1, 101))) {
        ++karmaCount;
        return;
    }
    bool isBest = entry.KarmaActivation == "BEST_MATCH";
    if (isBest || entry.KarmaActivation == "RANDOM_MATCH") {
        isBest ? SetBestMatchingCard(card, entry.KarmaResetMultiple) : SetRandomMatchingCard(card, entry.KarmaResetMultiple);
        ChangeNonMatchCards(-1);
    }
    LevelEvents::LogAction(Words::Game::KARMA_ACTIVATED, {.phylum = Words::Game::TALON,
                                                          .analyticsClass = fmt::format("{}", entry.KarmaResetMultiple),
                                                          .value2 = static_cast<float>(karmaCount),
                                                          .value3 = TrainLevel::TrainStationForLog(card->GetCardCode())});
}
