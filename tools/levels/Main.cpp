// The built-in levels: `levels write [FIRST LAST] [DEALS]` sizes their talons and writes them into content/levels, `levels check
// [DEALS]` plays what lies there, `levels play [DEALS] [FIRST LAST]` plays it in the real game, and `levels sheet FILE.svg [FIRST
// LAST]` draws them. All run from the root of the repository.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>
#include <numeric>
#include <random>
#include <sstream>
#include <string_view>

#include "engine/data/Json.h"
#include "game/board/LayoutCheck.h"
#include "tools/levels/Layout.h"
#include "tools/levels/Player.h"
#include "tools/levels/RealGame.h"
#include "tools/levels/Sheet.h"

namespace {

// Who plays the levels.
const Player player = PlayPlainDeal;

std::string PathOf(int number) { return fmt::format("content/levels/Level_{}.json", number); }

// The levels up to this one are dealt with values of our choice and a talon that is more than large enough, for players who are
// still learning.
constexpr int LastKind = 5;

// How many of a hundred deals should be won: newcomers nearly all, and later each ten levels breathe between easy and hard.
float Aim(int number) {
    constexpr float first[10] = {99, 97, 95, 93, 92, 90, 86, 88, 84, 75};
    constexpr float ten[] = {45, 85, 75, 80, 68, 55, 82, 72, 78, 60};
    return number <= 10 ? first[number - 1] : ten[number % 10];
}

float WinsOf(const Player& plays, const Data& layout, int deals) {
    int won = 0;
    for (int deal = 1; deal <= deals; deal++) won += plays(layout, deal);
    return won * 100.f / deals;
}

// Sizes the talon so that the level is won as often as it should, and a smaller one for days on which it shall be harder. The
// real game plays it from content/levels, with all that it does for and against the player.
void SizeTalon(const Level& level, Data& layout, int number, RealGame& game, int deals) {
    const int fewest = 10, most = layout.ExtraSegments.empty() ? 24 : 32;  // a train's talon must last for all its tables
    std::map<int, float> wins;
    const auto winsWith = [&](int talon) {
        if (const auto known = wins.find(talon); known != wins.end()) return known->second;
        layout.NumberOfDeckCards = talon;
        std::ofstream(PathOf(number)) << Document(level, layout);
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
    std::filesystem::create_directories("content/levels");
    RealGame game;
    for (int number : numbers) {
        const Level& level = AllLevels().at(number);
        Data layout = LayOut(level);
        if (number > LastKind)
            SizeTalon(level, layout, number, game, deals);
        else if (layout.MapSequence.empty())
            ChooseValues(layout, number);
        std::ofstream(PathOf(number)) << Document(level, layout);
    }
    fmt::print("Wrote {} levels\n", numbers.size());
    return 0;
}

int Check(int deals) {
    int faults = 0;
    fmt::print("level  cards  open  talon   won  name\n");
    for (const auto& [number, level] : AllLevels()) {
        std::ostringstream text;
        text << std::ifstream(PathOf(number)).rdbuf();
        const Json document = Json::Parse(text.str());
        const Data layout = *FromJson<MAP>(document).data;
        fmt::print("{:5}  {:5}  {:4}  {:5}  {:3.0f}%  {}\n", number, layout.NumOfCards,
                   layout.NumOfCards - layout.DependedOn.Count(), layout.NumberOfDeckCards, WinsOf(player, layout, deals),
                   document["data"]["Name"].AsText());

        std::vector<std::string> found = Blemishes(level);
        if (const std::string flaw = FlawOf(layout); !flaw.empty()) found.push_back(flaw);
        if (const std::string fault = FaultOf(layout); !fault.empty())
            found.push_back(fault);
        else if (!CanBeFinished(layout))
            found.push_back("can't be finished");
        for (const std::string& fault : found) fmt::print("       {}\n", fault);
        faults += int(found.size());
    }
    return faults > 0;
}

}

int main(int count, char** arguments) {
    const std::string_view command = count > 1 ? arguments[1] : "";
    const auto number = [&](int place, int otherwise) { return count > place ? std::stoi(arguments[place]) : otherwise; };
    const auto range = [&](int place) {
        std::vector<int> numbers;
        for (const auto& [one, level] : AllLevels())
            if (one >= number(place, one) && one <= number(place + 1, one)) numbers.push_back(one);
        return numbers;
    };
    if (command == "play") return PlayRealGame(number(2, 100), range(3));
    if (command == "check") return Check(number(2, 2000));
    if (command == "sheet" && count > 2) {
        std::ofstream(arguments[2]) << Sheet(range(3));
        return 0;
    }
    return Write(range(2), number(4, 300));
}
