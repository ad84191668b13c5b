// The levels' workshop. It runs in the root of the repository:
//   levels write FIRST LAST [DEALS]  sizes the talons of hand-made levels, and writes them into content/levels
//   levels fit FIRST LAST [DEALS]    fits the composed levels that have no sound row in fits.txt, and writes the built-in ones;
//                                    run one for each processor, and once more over all for the seams between their ranges
//   levels refit FIRST LAST [DEALS]  corrects those that have a row by playing them more; due after `fit`
//   levels play FIRST LAST [DEALS]   plays them in the real game, and tells how often each was won
//   levels rates FIRST LAST [DEALS]  the same by hundreds
//   levels sheet FIRST LAST FILE.svg draws them
// `fit-puzzles`, `play-puzzles` and `sheet-puzzles` do the same for the dog's daily puzzles, whose rows are in puzzle_fits.txt.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <numeric>
#include <random>
#include <string_view>

#include "engine/data/Log.h"
#include "tools/levels/Layout.h"
#include "tools/levels/Puzzles.h"
#include "tools/levels/workshop/Fitting.h"
#include "tools/levels/workshop/Player.h"
#include "tools/levels/workshop/PuzzleFitting.h"
#include "tools/levels/workshop/RealGame.h"
#include "tools/levels/workshop/Sheet.h"

namespace {

// Who plays the levels.
const Player player = PlayPlainDeal;

// The levels up to this one are dealt with values of our choice and a talon that is more than large enough, for players who are
// still learning.
constexpr int LastKind = 5;

float WinsOf(const Player& plays, const Data& layout, int deals) {
    int won = 0;
    for (int deal = 1; deal <= deals; deal++) won += plays(layout, deal);
    return won * 100.f / deals;
}

void TellIfMissed(int number, float wins) {
    constexpr float Tolerance = 10;
    if (std::abs(wins - Aim(number)) > Tolerance)
        fmt::print("Level {} is won {:.0f} times of 100, not {:.0f}: no talon makes up for its shape\n", number, wins,
                   Aim(number));
}

// Sizes the talon so that the level is won as often as it should, and a smaller one for days on which it shall be harder. The
// real game plays it, with all that it does for and against the player.
void SizeTalon(const Level& level, Data& layout, int number, RealGame& game, int deals) {
    const int fewest = 10, most = layout.ExtraSegments.empty() ? 24 : 32;  // a train's talon must last for all its tables
    std::map<int, float> wins;
    const auto winsWith = [&](int talon) {
        if (const auto known = wins.find(talon); known != wins.end()) return known->second;
        layout.NumberOfDeckCards = talon;
        game.Use(number, Document(level, layout));
        int won = 0;
        for (int deal = 1; deal <= deals; deal++) won += game.Play(number, deal).isWon;
        return wins[talon] = won * 100.f / deals;
    };
    const auto nearest = [&](float aim) {
        int low = fewest, high = most;
        while (high - low > 1) {
            const int middle = (low + high) / 2;
            (winsWith(middle) < aim ? low : high) = middle;
        }
        return aim - winsWith(low) < winsWith(high) - aim ? low : high;
    };
    layout.hardDifficultyConfig = nullptr;
    const int talon = nearest(Aim(number)), smaller = nearest(Aim(number) * 0.8f);
    TellIfMissed(number, winsWith(talon));
    layout.NumberOfDeckCards = talon;
    layout.hardDifficultyConfig = MakeShared<HardDifficultyConfig>(-1, smaller);
}

// Fixes the values of the table and of the first waste card, so that a small talon is enough both for those who follow the hints
// and for those who take any card that matches. The last card laid down can be played at once. Level 2 comes out without a
// draw; the next ones teach what to do when nothing matches.
void ChooseValues(Data& layout, int number) {
    constexpr int Cards = 52, Talon = 10;
    std::mt19937 random(1);
    std::vector<int> deck(Cards);
    std::iota(deck.begin(), deck.end(), 0);
    layout.MapSequence.resize(layout.NumOfCards);

    const auto winsWith = [&](int talon) {
        layout.NumberOfDeckCards = talon;
        return std::min(WinsOf(player, layout, 100), WinsOf(PlayCarelessly, layout, 100));
    };
    const auto quality = [&] {
        std::copy_n(deck.begin(), layout.NumOfCards, layout.MapSequence.begin());
        layout.DeckFirstCard = deck.back();
        const int apart = std::abs(deck.back() % 13 - layout.MapSequence.back() % 13);
        if (apart != 1 && apart != 12) return -100.f;
        return number == 2 ? winsWith(1) : winsWith(Talon) - winsWith(1);
    };

    // Exchanges one card after the other for a better one.
    float best = quality();
    for (int attempt = 0; attempt < 5000 && best < Aim(number); attempt++) {
        int& one = deck[random() % layout.NumOfCards];
        int& other = deck[random() % Cards];
        std::swap(one, other);
        if (const float now = quality(); now >= best)
            best = now;
        else
            std::swap(one, other);
    }
    quality();
    layout.NumberOfDeckCards = Talon;
}

int Write(const std::vector<int>& numbers, int deals) {
    RealGame game;
    for (int number : numbers) {
        if (!HandMadeLevels().contains(number)) continue;
        const Level& level = HandMadeLevels().at(number);
        Data layout = LayOut(level);
        if (number > LastKind)
            SizeTalon(level, layout, number, game, deals);
        else if (layout.MapSequence.empty())
            ChooseValues(layout, number);
        std::ofstream(BuiltInPath(number)) << Document(level, layout);
    }
    return 0;
}

int FitAndWrite(const std::vector<int>& numbers, int deals, bool isAgain) {
    const int troubles = FitLevels(numbers, deals, isAgain);
    const Fits fits = ReadFits();
    for (int number : numbers)
        if (number <= LastBuiltIn && fits.contains(number)) std::ofstream(BuiltInPath(number)) << DocumentAt(number, fits);
    return troubles > 0;
}

struct Tally {
    int Deals = 0, Won = 0, Left = 0, Moves = 0, Troubles = 0;
    double Seconds = 0;

    void Play(RealGame& game, int number, int deals) {
        for (int deal = 1; deal <= deals; deal++) {
            const RealGame::Result result = game.Play(number, RealGame::DealOf(number, deal));
            Deals++, Won += result.isWon, Left += result.left, Moves += result.moves, Seconds += result.seconds;
            if (result.trouble.empty()) continue;
            Troubles++;
            fmt::print("Level {}, deal {}: {}\n", number, deal, result.trouble);
        }
    }
    double Each(double sum) const { return Deals > 0 ? sum / Deals : 0; }
    double Rate() const { return 100 * Each(Won); }
};

int Play(const std::vector<int>& numbers, int deals) {
    const Fits fits = ReadFits();
    RealGame game;
    int troubles = 0;
    fmt::print("level   aim   won  left  moves  seconds\n");
    for (int number : numbers) {
        Tally tally;
        game.Use(number, DocumentAt(number, fits));
        tally.Play(game, number, deals);
        troubles += tally.Troubles;
        fmt::print("{:5}  {:3.0f}%  {:3.0f}%  {:4.1f}  {:5.1f}  {:7.1f}\n", number, Aim(number), tally.Rate(),
                   tally.Each(tally.Left), tally.Each(tally.Moves), tally.Each(tally.Seconds));
    }
    return troubles > 0;
}

int Rates(const std::vector<int>& numbers, int deals) {
    const Fits fits = ReadFits();
    RealGame game;
    int troubles = 0;
    std::map<RealGame::Grade, Tally> grades;
    fmt::print("up to   all  plain  hard  super  bonus\n");
    for (int number : numbers) {
        game.Use(number, DocumentAt(number, fits));
        grades[RealGame::GradeOf(number)].Play(game, number, deals);
        if (number % 100 != 0 && number != numbers.back()) continue;
        Tally all;
        for (const auto& [grade, tally] : grades) all.Deals += tally.Deals, all.Won += tally.Won, troubles += tally.Troubles;
        using enum RealGame::Grade;
        fmt::print("{:5}  {:3.0f}%  {:4.0f}%  {:3.0f}%  {:4.0f}%  {:4.0f}%\n", number, all.Rate(), grades[Plain].Rate(),
                   grades[Hard].Rate(), grades[SuperHard].Rate(), grades[Bonus].Rate());
        grades.clear();
    }
    return troubles > 0;
}

}

int main(int count, char** arguments) try {
    if (count < 4) throw std::runtime_error("tools/levels/Main.cpp tells how to call it");
    Log::KeepIn("build/levels.log");
    const std::string_view command = arguments[1];
    const auto deals = [&](int otherwise) { return count > 4 ? std::stoi(arguments[4]) : otherwise; };
    std::vector<int> numbers;
    for (int number = std::stoi(arguments[2]); number <= std::stoi(arguments[3]); number++) numbers.push_back(number);

    if (command == "write") return Write(numbers, deals(300));
    if (command == "fit" || command == "refit")
        return FitAndWrite(numbers, deals(command == "fit" ? 16 : 32), command == "refit");
    if (command == "play") return Play(numbers, deals(100));
    if (command == "rates") return Rates(numbers, deals(4));
    if (command == "fit-puzzles") return FitPuzzles(numbers, deals(60)) > 0;
    if (command == "play-puzzles") return PlayPuzzles(numbers, deals(100)) > 0;
    if ((command != "sheet" && command != "sheet-puzzles") || count < 5) throw std::runtime_error("there is no such command");
    std::ofstream(arguments[4]) << (command == "sheet" ? Sheet(numbers, ReadFits())
                                                       : Sheet(numbers, ReadFits(PuzzleFitsPath), PuzzleAt));
    return 0;
} catch (const std::exception& error) {
    return fmt::print(stderr, "levels: {}\n", error.what()), 1;
}
