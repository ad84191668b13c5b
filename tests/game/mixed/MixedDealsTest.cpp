#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>
#include <sys/mman.h>

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/Life.h"
#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/train/TrainLevel.h"
#include "tests/Payloads.h"
#include "tests/game/attempt/Seen.h"
#include "tests/game/mixed/MixedLayout.h"
#include "tests/game/mixed/RandomPlayer.h"
#include "tests/game/specials/Powers.h"

// Levels that mix the specials, played at random with boosters, undos and offers, and closed in the middle. Each deal follows
// from its number alone: DEAL=1234 build/game/tests --gtest_filter='MixedDeals.*/0' plays that one, and
// FIRST_DEAL=50000 ./test long -R MixedDeals others than the usual. KIND=bomb has a bomb in each, LIVES=8 closes each seven
// times before it is played to its end, and RESTLESS=1 also pauses them at any moment.

using namespace Powers;

namespace {

// Counted by all processes of one test.
struct Figures {
    int deals, wins, offers, resumes, compared;
    bool isClosed;  // the present deal waits for its next life
};
Figures& Counted() {
    static Figures& shared =
        *new (mmap(nullptr, sizeof(Figures), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Figures{};
    return shared;
}

int& Attempts() { return ServerDataConfig::Data()->CurrentData->AttemptNumber; }

// What a move that is cut short must leave whole.
std::string CardsOf(const List<Ref<Card>>& table, int talon, bool withTalon) {
    List<int> slots;
    for (const Ref<Card>& card : table) slots.Add(card->Card_Index);
    return fmt::format("station {}, slots {}{}", TrainLevel::Instance->CurrentTrainSegment, fmt::join(slots, " "),
                       withTalon ? fmt::format(", talon {}", talon) : "");
}

// Takes off the plus cards that lie free, and those that this frees. Returns how many talon cards they give.
int TurnInFreePlusCards(List<Ref<Card>>& table) {
    const auto isFreePlus = [&](const Ref<Card>& card) {
        const auto covers = [&](const Ref<Card>& other) { return other->Determine_To.Contains(card->Card_Index); };
        return card->Get<Plus>() && !card->Is(Draped) && !card->IsCardUnderCloud && !card->IsOutsideOfViewArea &&
               std::ranges::none_of(table, covers);
    };
    int given = 0;
    for (auto plus = table.begin(); (plus = std::ranges::find_if(table, isFreePlus)) != table.end(); table.erase(plus))
        given += (*plus)->Get<Plus>()->Plus_Card_Value;
    return given;
}

class Deal {
public:
    Deal(unsigned number, int kinds) : number_(number), mix_(number, kinds), dice_(~number) {}

    void Play() {
        for (int life = 0; life == 0 || (Counted().isClosed && !testing::Test::HasFailure()); life++) {
            dice_.seed(dice_());
            Game::Live([&](Game& game) { Live(game, life); }, Table::Persistent);
        }
    }

private:
    // Only a game without a fee is resumed; the other begins its level again.
    bool IsResumable() const { return number_ % 4 != 0; }
    int Level() const {
        constexpr int withBasket[] = {74, 254, 524}, others[] = {45, 62, 132, 260, 520, 1010, 253};  // the last is a bonus level
        return mix_.Layout.IsBalloonBasketLevel ? withBasket[number_ % 3] : others[number_ % 7];
    }

    // A pirate steals by the clock, which the two lives don't share.
    bool IsTalonCompared() const { return !mix_.Kinds.Contains("pirate"); }
    std::string CardsLeft() const { return CardsOf(OnTheTable(), BoardManager::Instance->Deck_Cards.Count(), IsTalonCompared()); }

    // A plus card that a rope's first card has uncovered only waits for the pair to land; once resumed it has nothing to wait
    // for.
    std::string CardsLeftAfterPlusCards() const {
        List<Ref<Card>> table = OnTheTable();
        const int talon = BoardManager::Instance->Deck_Cards.Count() + TurnInFreePlusCards(table);
        return CardsOf(table, talon, IsTalonCompared());
    }

    void Open(int life) {
        Table::Begin(Level());
        UseNoBuyIn(IsResumable());
        std::filesystem::create_directories(Files::Folder() + "/own/levels");
        Files::Write(fmt::format("own/levels/Level_{}.json", Level()),
                     ToDocument(MAP{"MAP", MakeShared<Data>(mix_.Layout)}).Text());
        Content::AddRoot(Files::Folder() + "/own");
        Random::Seed(dice_());
        Coins() = dice_() % 6 == 0 ? 0 : 5'000'000;
        for (int* stock : {&Undos(), &Wilds(), &Fives()}) *stock = dice_() % 3 * 2;
        Player().hasUserSeenPlayOnPopup = Player().IsExtraCardsActivated = true;
        // Of the player's record, only this matters to the next life: the basket comes with the first attempt.
        Attempts() = std::stoi(Files::Read("attempts").value_or("0"));
        if (life == 0) {
            Player().LevelWinStreak = dice_() % 2 * (dice_() % 7);
            for (const Booster& booster : Booster::All()) booster.Select(dice_() % 3 == 0);
        }
        Templates::MakeScene("Scenes/ZovOrazi");
    }

    void Live(Game& game, int life) {
        Open(life);
        game.Pass(0.1);
        RandomPlayer player(game, dice_());
        if (std::exchange(Counted().isClosed, false) && IsResumable()) ExpectItAsItWas(player);

        static const char* lives = std::getenv("LIVES");
        const bool closes = lives ? life + 1 < std::atoi(lives) : life == 0 || (life == 1 && dice_() % 4 == 0);
        RandomPlayer::End end = player.Play(closes ? dice_() % 24 : 5000);
        if (closes && end == RandomPlayer::End::NotYet && !testing::Test::HasFailure()) {
            Counted().isClosed = Close(game, player);
            if (!Counted().isClosed) end = player.Play();
        }
        // Whoever leaves an offer unanswered must meet it again.
        if (end == RandomPlayer::End::Offer && life < 2 && IsResumable() && dice_() % 2 == 0) {
            Expect("", "");
            PutAway(player);
            Counted().isClosed = true;
            end = RandomPlayer::End::NotYet;
        }
        Counted().wins += end == RandomPlayer::End::Win;
        Counted().offers += end == RandomPlayer::End::Offer;
        FailOnUnexpectedProblems();
        if (!testing::Test::HasFailure()) EXPECT_TRUE(Counted().isClosed || end != RandomPlayer::End::NotYet) << "it never ends";
        if (!testing::Test::HasFailure()) return;
        fmt::print("Deal {}, life {}, level {} with {}\n{}\n", number_, life + 1, Level(), fmt::join(mix_.Kinds, ", "),
                   player.Story());
        if (std::getenv("DEAL")) game.Picture("mixed-deal.png");
    }

    // At rest, in the middle of one move, or in the middle of everything. False when the level has ended first.
    bool Close(Game& game, RandomPlayer& player) {
        Expect("", "");
        const unsigned moment = dice_() % 4;
        if (moment > 0 && !player.Rest()) return false;
        if (moment > 1) Expect(Seen() + SpecialsSeen(), "");
        const std::string before = CardsLeft();
        if (moment < 2) {
            player.TapOnce();
            game.Pass(dice_() % 90 / 60.0);
        }
        PutAway(player);
        if (!IsResumable()) return true;
        const bool isSaved = Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS) == 1;
        if (moment > 1) EXPECT_TRUE(isSaved);
        if (moment != 1 || !isSaved) return true;

        // What would have become of the move is seen by playing on.
        const std::string snapshot = Files::Read("GameState.bin").value();
        // A rope's second card that hasn't followed yet stays on the table, untied, and a full meter's reward on the meter.
        const auto isPairMoving = [](const Ref<RopeManager>& rope) {
            return std::ranges::any_of(rope->Cards_script, [](const Ref<Card>& card) { return bool(card->ropeMove); });
        };
        const std::string halfway = std::ranges::any_of(Ropes::Instance->RopeDateList, isPairMoving) ? CardsLeftAfterPlusCards()
                                    : StreakMeter::Instance->Streak >= 5                             ? CardsLeft()
                                                                                                     : before;
        Engine::Pause(false);
        if (!player.Rest()) return false;
        Expect("", fmt::format("{}\n{}\n{}\n", before, halfway, CardsLeft()));
        Files::Write("GameState.bin", snapshot);
        Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 1);
        return true;
    }

    static void PutAway(const RandomPlayer& player) {
        Engine::Pause(true);
        Files::Write("attempts", std::to_string(Attempts()));
        Files::Write("story", player.Story());
    }

    // For the next life: all that it must see, or the lines of which it must see one.
    static void Expect(const std::string& seen, const std::string& either) {
        Files::Write("seen", seen);
        Files::Write("either", either);
    }

    void ExpectItAsItWas(RandomPlayer& player) const {
        Counted().resumes += BoardManager::Instance->isRestoring;
        const std::string seen = Files::Read("seen").value_or(""), either = Files::Read("either").value_or("");
        if (!seen.empty() || !either.empty()) {
            player.Rest();
            Counted().compared++;
        }
        if (!seen.empty()) EXPECT_EQ(Seen() + SpecialsSeen(), seen) << "the table differs after the resume";
        if (!either.empty() && either.find(CardsLeft() + "\n") == std::string::npos)
            ADD_FAILURE() << "half a move was resumed: " << CardsLeft() << "\n" << either;
        if (testing::Test::HasFailure()) fmt::print("Before it was closed:\n{}\n", Files::Read("story").value());
    }

    unsigned number_;
    MixedLayout mix_;
    std::mt19937 dice_;
};

// Each in a process of its own, with fresh data.
void PlayDeals(int first, int count, int kinds = MixedLayout::AllKinds) {
    if (const char* wanted = std::getenv("DEAL")) first = std::atoi(wanted), count = 1;
    if (const char* offset = std::getenv("FIRST_DEAL")) first += std::atoi(offset);
    List<int> failed;
    Figures& counted = Counted();
    for (int number = first; number < first + count; number++) {
        Life::Left() = {};
        counted.isClosed = false;
        counted.deals++;
        const auto play = [=]() -> int {
            Deal(number, kinds).Play();
            if (testing::Test::HasFailure()) fmt::print("Deal {} has failed\n", number);
            std::exit(testing::Test::HasFailure());
        };
        if (Life::Live(play) != 0) failed.Add(number);
    }
    fmt::print("{} deals: {} wins, {} offers, {} resumes, {} compared, {} failed\n", counted.deals, counted.wins, counted.offers,
               counted.resumes, counted.compared, failed.Count());
    EXPECT_TRUE(failed.empty()) << fmt::format("Play again with DEAL={}", fmt::join(failed, ", "));
}

struct MixedDeals : testing::TestWithParam<int> {};
struct LongMixedDeals : MixedDeals {};

}

TEST_P(MixedDeals, EndInAWinOrAnOffer) { PlayDeals(4 * GetParam(), 4); }
TEST_P(LongMixedDeals, EndInAWinOrAnOffer) { PlayDeals(50 * GetParam(), 50); }

// They come from a time with 19 kinds. A later one needs as many as there were when it was found.
TEST(MixedDeal, ThoseThatOnceWentWrongStayRight) {
    for (const int deal :
         {20944,   21565,   40061,   61289,   61547,   62404,   62485,   62980,   63166,   71913,   80165,  80341,
          81197,   81825,   100333,  101377,  101507,  210562,  300769,  411447,  500223,  502364,  502594, 2001259,
          2001884, 2001958, 2002900, 3000149, 3001491, 4002185, 4002229, 7002336, 8002335, 50000431})
        PlayDeals(deal, 1, 19);
}

INSTANTIATE_TEST_SUITE_P(, MixedDeals, testing::Range(0, 6));
INSTANTIATE_TEST_SUITE_P(, LongMixedDeals, testing::Range(0, 64));
