/*
 * Plays one deal of a level to its end and tells whether it is won. Game deals table and talon
 * from a seeded Pool; then Play asks its choice for a matching card, plays it, or draws when there
 * is none, and loses once the talon is empty. The two entry points differ only in that choice. The
 * pool also serves random choices and Plus cards, so a deal repeats only while the order of calls
 * to it stays the same.
 */
#include "tools/levels/workshop/Player.h"

#include <array>
#include <numeric>
#include <optional>
#include <random>

#include "game/board/LevelLayout.h"

namespace {

constexpr int Kings = 13;

// Ace and King are neighbours: 0 becomes 13 and 14 becomes 1.
int Wrapped(int rank) { return (rank + Kings - 1) % Kings + 1; }

struct Card {
    int Rank = 0;  // 1 the Ace to 13 the King
    bool IsWild = false;
    bool HasDoubleValue = false;
    int Step = 0;  // an up/down card's
    int Plus = 0;
    int Fish = 0;

    bool IsOnTable = true;
    int Covers = 0;  // how many cards still lie on it
    List<int> Below;

    bool Shows(int rank) const { return Rank == rank || (HasDoubleValue && Wrapped(Rank + 1) == rank); }
    bool IsNeighbourOf(int rank) const { return Shows(Wrapped(rank - 1)) || Shows(Wrapped(rank + 1)); }
    bool Matches(const Card& other) const {
        return IsWild || other.IsWild || IsNeighbourOf(other.Rank) ||
               (other.HasDoubleValue && IsNeighbourOf(Wrapped(other.Rank + 1)));
    }
};

// The 52 card values, drawn without putting them back until too few are left.
class Pool {
public:
    explicit Pool(int deal) : random(deal) {}

    // Starts a fresh 52 instead of running out halfway. After 30 table cards 22 are left: a talon
    // of 20 comes from the same pack, one of 24 from a new one, and the rest is dropped.
    void Need(int cards) {
        if (values.Count() < cards) {
            values.resize(52);
            std::iota(values.begin(), values.end(), 0);
        }
    }
    // A fixed card takes nothing from the pool, so its rank can still come up as often as before.
    int Rank(std::optional<int> fixed = {}) {
        if (fixed && *fixed >= 0) return *fixed % Kings + 1;
        Need(1);
        const int place = Below(values.Count()), value = values[place];
        values.RemoveAt(place);
        return value % Kings + 1;
    }
    int Below(int bound) { return int(random() % bound); }

private:
    std::mt19937 random;
    List<int> values;
};

class Game {
public:
    Game(const Data& level, int deal) : pool(deal) {
        pool.Need(level.NumOfCards);
        for (int slot = 0; slot < level.NumOfCards; slot++)
            table.Add({.Rank = pool.Rank(level.MapSequence.Has(slot) ? std::optional(level.MapSequence[slot]) : std::nullopt)});
        pool.Need(level.NumberOfDeckCards);
        for (int i = 0; i < level.NumberOfDeckCards; i++)
            talon.Add(pool.Rank(level.TalonSequence.Has(i) ? std::optional(level.TalonSequence[i]) : std::nullopt));
        // The talon is drawn from its back, so this is the card that opens the game.
        if (level.DeckFirstCard.value_or(-1) >= 0) talon.back() = *level.DeckFirstCard % Kings + 1;

        for (const auto& covered : level.DependedOn) {
            table[covered.index].Covers = covered.depend.Count();
            for (int above : covered.depend) table[above].Below.Add(covered.index);
        }
        for (int slot : level.WildCards) table[slot].IsWild = true;
        for (const auto& plus : level.PlusCards) table[plus.index].Plus = plus.Value;
        for (const auto& fish : level.FishCards) table[fish.index].Fish = fish.Value;
        for (const auto& step : level.IncrementalCards) table[step.index].Step = step.Value;
        for (const auto& both : level.DoubleValueCardsV2)
            table[both.index].Rank = both.Value + 1, table[both.index].HasDoubleValue = true;
        // Must come before PairFish, whose removals count down from it.
        left = table.Count();
        PairFish();
    }

    bool IsWon() const { return left == 0; }

    bool Draw() {
        if (talon.empty()) return false;
        waste = {.Rank = talon.back()};
        talon.pop_back();
        StepCards();
        return true;
    }

    void Play(int slot) {
        waste = table[slot];
        Remove(slot);
        PairFish();
        // After Remove and PairFish, so cards uncovered by this move already step with the others.
        StepCards();
    }

    // The card that the game would point at: the start of the longest run, or a wild card when nothing else matches.
    std::optional<int> Hint() const {
        std::array<int, Kings + 1> open{};
        for (const Card& card : table)
            if (IsOpen(card) && !card.IsWild) open[card.Rank]++;

        std::optional<int> best;
        // Lets a wild card, with its run of 0, win when nothing else matches; any other match has
        // a run of at least 1.
        int longest = -1;
        for (int slot = 0; slot < table.Count(); slot++) {
            const Card& card = table[slot];
            if (!IsOpen(card) || !card.Matches(waste)) continue;
            const int run = card.IsWild ? 0 : Run(card.Rank, open);
            if (run > longest) best = slot, longest = run;
        }
        return best;
    }

    std::optional<int> AnyMatch() {
        List<int> matches;
        for (int slot = 0; slot < table.Count(); slot++)
            if (IsOpen(table[slot]) && table[slot].Matches(waste)) matches.Add(slot);
        return matches.empty() ? std::nullopt : std::optional(matches[pool.Below(matches.Count())]);
    }

private:
    static bool IsOpen(const Card& card) { return card.IsOnTable && card.Covers == 0 && card.Fish == 0; }

    // How many cards in a row can be played from this rank on, itself included.
    static int Run(int rank, std::array<int, Kings + 1>& open) {
        // Backtracks: each card is taken out for the cards after it and put back, so `open` ends
        // unchanged. With one 5, two 6s and one 7, a run from 6 goes 6, 5, 6, 7 and gives 4. Cards
        // that the run would uncover aren't counted.
        if (open[rank] == 0) return 0;
        open[rank]--;
        const int run = 1 + std::max(Run(Wrapped(rank - 1), open), Run(Wrapped(rank + 1), open));
        open[rank]++;
        return run;
    }

    void Remove(int slot) {
        table[slot].IsOnTable = false;
        left--;
        // A Plus card leaves by itself once the last card on it is gone, which may free others in
        // turn.
        for (int below : table[slot].Below)
            if (--table[below].Covers == 0 && table[below].Plus > 0) {
                for (int i = 0; i < table[below].Plus; i++) talon.Insert(pool.Below(talon.Count() + 1), pool.Rank());
                Remove(below);
            }
    }

    // A key and a door that both show leave together.
    void PairFish() {
        // IsOpen won't do here, as it shuts out keys and doors.
        const auto shown = [this](int kind) {
            return table.IndexWhere([=](const Card& card) { return card.Fish == kind && card.IsOnTable && card.Covers == 0; });
        };
        // Looks again after each pair, since its leaving may uncover another key or door.
        for (int key, door; (key = shown(1)) >= 0 && (door = shown(2)) >= 0;) Remove(key), Remove(door);
    }

    void StepCards() {
        for (Card& card : table)
            if (IsOpen(card)) card.Rank = Wrapped(card.Rank + card.Step);
    }

    Pool pool;
    List<Card> table;
    List<int> talon;
    Card waste;
    int left = 0;
};

template <class Choice>
bool Play(const Data& level, int deal, Choice choose) {
    Game game(level, deal);
    game.Draw();
    // Ends for certain: a turn takes a card off the table or out of the talon, and each Plus card
    // refills that just once.
    while (!game.IsWon())
        if (const auto card = choose(game))
            game.Play(*card);
        else if (!game.Draw())
            return false;
    return true;
}

}

bool PlayPlainDeal(const Data& level, int deal) {
    return Play(level, deal, [](const Game& game) { return game.Hint(); });
}

bool PlayCarelessly(const Data& level, int deal) {
    return Play(level, deal, [](Game& game) { return game.AnyMatch(); });
}
