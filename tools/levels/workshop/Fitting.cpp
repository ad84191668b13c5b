/*
 * Searches, for each composed level, a variation and a talon with which about the aimed share of
 * deals is won, by playing them in the real game. One Fitter serves the whole run: it composes
 * variations, drops the unsound ones, guesses the even talon of the others and measures it. Belief
 * lives for a single measurement, while Experience carries what was learnt to later levels, so the
 * order of the numbers has an influence.
 */
#include "tools/levels/workshop/Fitting.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <set>

#include "game/board/LayoutCheck.h"
#include "game/playerdata/FirebaseData.h"
#include "tools/levels/Layout.h"
#include "tools/levels/composing/Composer.h"
#include "tools/levels/composing/Kinds.h"
#include "tools/levels/workshop/RealGame.h"

// Numbers count from 1. Past level 10 the last digit picks the aim, so level 27 gets 72, unless it
// is a bonus level with 90.
float Aim(int number) {
    constexpr float first[10] = {99, 97, 95, 93, 92, 90, 86, 88, 84, 75};
    constexpr float ten[] = {45, 85, 75, 80, 68, 55, 82, 72, 78, 60};
    if (number <= 10) return first[number - 1];
    return RealGame::GradeOf(number) == RealGame::Grade::Bonus ? 90 : ten[number % 10];
}

std::vector<std::string> ComplaintsAbout(const Level& level) {
    std::vector<std::string> found = Blemishes(level);
    Data layout = LayOut(level);
    layout.NumberOfDeckCards = 1;
    for (const std::string& complaint : {FaultOf(layout), FlawOf(layout)})
        if (!complaint.empty()) found.push_back(complaint);
    return found;
}

std::string OutlineOf(const Level& level) {
    constexpr float Grid = 30;  // nobody tells tables apart by less
    // A set, so the order of the cards and cards stacked on one spot don't matter. An X of 44
    // falls into cell 1, one of 46 into cell 2.
    std::set<std::pair<long, long>> places;
    for (const Place& card : level.Cards.Centred()) places.insert({std::lround(card.X / Grid), std::lround(card.Y / Grid)});
    std::string outline;
    for (const auto& [x, y] : places) outline += {static_cast<char>(x), static_cast<char>(y)};
    return outline;
}

namespace {

// Each card of the talon multiplies the odds of winning by about the same factor. So one number tells how hard a level is: the
// "even" talon, with which every other deal is won.
constexpr float LogOddsPerCard = 0.25f;

float ChanceWith(float talon, float even) { return 1 / (1 + std::exp(LogOddsPerCard * (even - talon))); }
// The inverse of ChanceWith, which gives 0.5 for a talon equal to the even one. For an aim of 80
// this is ln 4 / 0.25, about 5.5 cards, so an even talon of 14 makes TalonFor give 20. An aim of 0
// or 100 has no finite answer.
float CardsAboveEven(float aim) { return std::log(aim / (100 - aim)) / LogOddsPerCard; }
int TalonFor(float aim, float even) { return static_cast<int>(std::lround(even + CardsAboveEven(aim))); }

// What the deals so far say about a level's even talon.
class Belief {
public:
    explicit Belief(float guess) {
        constexpr float Doubt = 3.5f;  // cards
        for (size_t i = 0; i < cases_.size(); i++) {
            // Half-card steps from 15 below the guess to 15 above; an even talon outside that span
            // can't be believed, however the deals go.
            const float off = (i - (cases_.size() - 1) / 2.f) / 2;
            cases_[i] = {guess + off, std::exp(-off * off / (2 * Doubt * Doubt))};
        }
    }

    void Learn(int talon, bool isWon) {
        for (auto& [even, weight] : cases_) weight *= isWon ? ChanceWith(talon, even) : 1 - ChanceWith(talon, even);
    }

    float Even() const {
        double sum = 0, weights = 0;
        for (const auto& [even, weight] : cases_) sum += even * weight, weights += weight;
        return static_cast<float>(sum / weights);
    }

private:
    std::array<std::pair<float, double>, 61> cases_;
};

// Guesses the even talon from what a level is made of, and gets better with each one that was played.
class Experience {
public:
    using Traits = std::map<std::string, float>;

    static Traits TraitsOf(int number, const Level& level) {
        const Data layout = LayOut(level);
        Traits traits{{"any", 1}, {fmt::format("ease {}", RealGame::EaseOf(number)), 1}};
        // Runs for every table, so the sums grow with a train. A single table of 36 cards with 8
        // open ends up as 1 and 0 after the subtraction below.
        const auto count = [&](const Data& table) {
            traits["cards"] += table.NumOfCards / 6.f;
            traits["open"] += (table.NumOfCards - table.DependedOn.Count()) / 4.f;
        };
        count(layout);
        for (const Shared<Data>& table : layout.ExtraSegments) count(*table);
        traits["cards"] -= 5, traits["open"] -= 2;  // of a usual table
        for (const PlusCard& plus : layout.PlusCards) traits["plus"] += plus.Value / 4.f;
        for (Kind kind : KindsOf(layout)) traits[fmt::format("kind {}", static_cast<int>(kind))] = 1;
        return traits;
    }

    float Guess(const Traits& traits) {
        float even = 0;
        for (const auto& [name, amount] : traits) even += weights_[name] * amount;
        return even;
    }

    void Learn(const Traits& traits, float even) {
        float size = 0;
        for (const auto& [name, amount] : traits) size += amount * amount;
        // Dividing by the size makes a full step land the guess exactly on `even`. The share
        // starts at 1, is a half after 20 lessons and stops falling at 0.15, so later levels still
        // count. The trait "any" keeps the size at 1 or more.
        const float step = std::max(0.15f, 20.f / (20 + lessons_++)) * (even - Guess(traits)) / size;
        for (const auto& [name, amount] : traits) weights_[name] += step * amount;
    }

private:
    Traits weights_{{"any", 14}, {"cards", 2}, {"open", -2}, {"plus", -4}};
    int lessons_ = 0;
};

class Fitter {
public:
    explicit Fitter(int deals) : deals_(deals) {}

    // Whether the level has a fit that is still good.
    bool Holds(int number) {
        const std::optional<Level> level = Fitted(number);
        return level && IsSound(number, *level);
    }

    // The first variation whose talon doesn't look odd, beginning with the one that it has. Some mixes of specials allow none;
    // then it is the nearest of several.
    Fit Find(int number) {
        constexpr int Tries = 6;
        const float aim = Aim(number);
        const std::optional<Fit> known = fits_.contains(number) ? std::optional(fits_.at(number)) : std::nullopt;
        const int first = known ? known->Variation : 0;
        std::optional<std::pair<int, Fit>> best;  // with the cards by which it misses
        // Ends at a miss of one card at most, or after six measured tries, but goes on past them
        // while there is no fit at all. Variations that don't compose or aren't sound cost no try.
        for (int variation = first, tries = 0; !best || (best->first > 1 && tries < Tries); variation++) {
            if (variation > 100'000) throw std::runtime_error(fmt::format("No variation of level {} will do", number));
            const std::optional<Level> level = Compose(number, variation);
            if (!level || !IsSound(number, *level)) continue;

            const bool isKnown = known && variation == first;
            // The known variation's even talon is worked back from its talon, and it is measured
            // whatever that gives.
            const float guess =
                isKnown ? known->Talon - CardsAboveEven(aim) : experience_.Guess(Experience::TraitsOf(number, *level));
            // Guesses may be wrong, too: the longer the search, the more get their chance.
            const int doubt = (variation - first) / 40 - 4, most = MostCards(*level);
            if (!isKnown && (TalonFor(aim, guess) < FewestCards - doubt || TalonFor(aim, guess) > most + doubt)) continue;

            tries++;
            const std::optional<float> even = Measure(number, variation, *level, guess);
            if (!even) continue;
            const int wanted = TalonFor(aim, *even), talon = std::clamp(wanted, FewestCards, most);
            // Shorter by what an aim of four fifths costs, and by one at least: for an aim of 80
            // and an even talon of 14 that is 20 - 16 = 4 cards.
            const int harder = talon - std::max(wanted - TalonFor(aim * 0.8f, *even), 1);
            if (!best || std::abs(wanted - talon) < best->first) best = {std::abs(wanted - talon), {variation, talon, harder}};
        }
        // Fitted still goes by the fits read at the start, so later levels can only learn of this
        // choice here.
        outlines_[number] = OutlineOf(*Compose(number, best->second.Variation));
        return best->second;
    }

    int Troubles = 0;

private:
    std::optional<Level> Fitted(int number) const {
        if (HandMadeLevels().contains(number)) return HandMadeLevels().at(number);
        return fits_.contains(number) ? Compose(number, fits_.at(number).Variation) : std::nullopt;
    }

    bool IsSound(int number, const Level& level) {
        const std::string outline = OutlineOf(level);
        for (int other = number - Memory; other <= number + Memory; other++) {
            const auto [known, isNew] = outlines_.try_emplace(other);
            if (const std::optional<Level> fitted = isNew ? Fitted(other) : std::nullopt) known->second = OutlineOf(*fitted);
            if (other != number && known->second == outline) return false;
        }
        // Tables of the same figures look alike, wherever their cards lie.
        for (int neighbour : {number - 1, number + 1})
            if (const std::optional<Level> fitted = Fitted(neighbour); fitted && fitted->Name == level.Name) return false;
        return ComplaintsAbout(level).empty();
    }

    static constexpr int FewestCards = 10;
    static int MostCards(const Level& level) { return level.With.IsScrollableLevel || !level.LaterTables.empty() ? 32 : 28; }

    // The even talon; nothing when the level wasn't won in earnest.
    std::optional<float> Measure(int number, int variation, const Level& level, float guess) {
        Belief belief(guess);
        int wins = 0;
        for (int played = 1; played <= deals_; played++) {
            const int deal = -RealGame::DealOf(number, played);  // those who check the result play others
            // Each deal uses the talon that now seems right for the aim, so the deals gather where
            // the answer lies.
            const int talon = std::clamp(TalonFor(Aim(number), belief.Even()), FewestCards, MostCards(level));
            game_.Use(number, DocumentOf(level, talon, talon));
            const RealGame::Result result = game_.Play(number, deal);
            if (!result.trouble.empty()) {
                fmt::print("Level {}, variation {}, talon {}, deal {}: {}\n", number, variation, talon, deal, result.trouble);
                std::fflush(stdout);
                return Troubles++, std::nullopt;
            }
            belief.Learn(talon, result.isWon);
            wins += result.isWon;
            // Twelve deals need 2 wins, eighteen need 3. Stopping here always ends in nothing, as
            // played / 6 is never above deals_ / 4.
            if (played >= 12 && wins < played / 6) break;
        }
        // Hopeless levels teach too, so that later guesses steer clear of their like.
        experience_.Learn(Experience::TraitsOf(number, level), belief.Even());
        return wins >= deals_ / 4 ? std::optional(belief.Even()) : std::nullopt;
    }

    const int deals_;
    const Fits fits_ = ReadFits();
    RealGame game_;
    Experience experience_;
    std::map<int, std::string> outlines_;
};

}

int FitLevels(const std::vector<int>& numbers, int deals, bool isAgain) {
    Fitter fitter(deals);
    Fits found;
    for (int number : numbers) {
        if (!HandMadeLevels().contains(number) && (isAgain || !fitter.Holds(number))) found[number] = fitter.Find(number);
        // Handed on in batches, so an exception in a later search loses fewer than fifty finds.
        if (found.size() >= 50) AddFits(std::exchange(found, {}));
    }
    AddFits(found);
    return fitter.Troubles;
}
