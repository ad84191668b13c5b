#include <fmt/format.h>

#include <filesystem>
#include <random>

#include "backend/Server.h"
#include "engine/Life.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/time/Clock.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/Enlist.h"
#include "game/screens/StackManager.h"
#include "tests/game/Await.h"
#include "tests/game/TapAnywhere.h"
#include "tests/game/events/Visitor.h"

// Somebody comes home where much is due at once: after days away, or while a week or a month ends; with payments that came
// through meanwhile, and gifts. They can't wait for any of it. Afterwards the home screen is theirs, and everything there
// answers. FIRST_VISIT=1000 ./test long -R LongVisits has others come.

namespace {

constexpr int Levels[] = {6, 9, 11, 14, 18, 21, 26, 28, 30, 33, 35, 38, 41, 44, 47, 55, 100, 400, 1105};
constexpr const char* Packs[] = {"coins_1",     "no_ads",       "starter_pack", "dynasty_pack",     "treasure_1",
                                 "vozud_offer", "fail_offer_1", "vip_pass",     "premium_spinwheel"};
constexpr const char* Gifts[] = {"coins=500,undo=2", "infinite_life=7200,infinite_dice=3600", "red_envelope=1", "wild=1"};
struct Due {
    int fromLevel;
    const char *member, *value;
};
constexpr Due Dues[] = {{0, "TotolCoins", "100"},
                        {0, "TotolStars", "20"},
                        {0, "LevelWinStreak", "4"},
                        {18, "UserEventProgressList.ZerirarCastle.CurrentPlatform", "6"},
                        {30, "UserEventProgressList.SkyDash.CurrentMilestoneRequirementAchieved", "2"},
                        {35, "UserEventProgressList.StampCollection.StampStars", "320"},
                        {38, "UserEventProgressList.JigsawPuzzle.AvailablePuzzleTokens", "9"},
                        {44, "UserEventProgressList.TrainRace.TicketsInStage", "14"}};

int popupsOpened = 0;  // by the home screen's queue
ENLIST(DashboardAutoOpen::OnTurnBegins, [] { ++popupsOpened; });

class Guest {
public:
    Guest(Game& game, unsigned seed) : game_(game), dice_(seed) {}

    void Settle() {
        const int level = OneOf(Levels);
        Await(game_, Words::BecomePlayer(level));
        const Visitor me{game_};
        me.ComeHome();
        me.Rest();
        Await(game_, Words::Win(1 + dice_() % 2, true), 900);
        const Due& due = OneOf(Dues);
        if (level >= due.fromLevel) Words::Set("ConstantData." + std::string(due.member), due.value);
    }

    void BeInAHurry() {
        const double pace = 0.02 + 0.01 * (dice_() % 50);
        const unsigned habit = dice_() % 6;
        for (const double end = Clock::RealNow() + dice_() % 90; Clock::RealNow() < end; game_.Pass(pace * (dice_() % 3))) {
            const unsigned whim = dice_() % 12;
            if (whim == 0)
                game_.Back();
            else if (whim == 1)
                Words::TapIfReachable("LevelBtn") || Words::TapIfReachable("LevelStart/PlayBtn");
            else if (whim == 2 && dice_() % 8 == 0)
                game_.BeAway(0.01 * (dice_() % 100));
            else if (whim < 3 + habit || !(Words::TapOnward() || Words::TapIfReachable("CloseBtn")))
                TapAnywhere(dice_);
        }
    }

    // Once more when a popup has come by itself meanwhile.
    void ExpectAnswers() {
        std::string deaf;
        int opened = -1;
        while (std::exchange(opened, popupsOpened) != popupsOpened) {
            Await(game_, Words::Home(), 400);
            opened = popupsOpened;
            deaf = WhatIsDeaf();
            if (deaf.empty()) break;
        }
        EXPECT_EQ(deaf, "") << game_.Seen();
        Await(game_, Words::Enter(), 400);
    }

    void GoAway() {
        if (dice_() % 2 == 0) {
            Device::PassBy(TimeSpan::FromHours(OneOf({5, 24, 24, 48, 72, 168, 720})));
        } else {
            const DateTime day = Device::UtcNow().Date(), month = day.AddDays(1 - day.Day()).AddMonths(1);
            const DateTime monday = day.AddDays(8 - int(day.Weekday())).AddHours(8);
            Device::SetClock(OneOf({month, monday, day.AddDays(1)}).AddSeconds(-double(dice_() % 60)));
        }
        if (dice_() % 3 == 0) game_.Backend().GiveToAll(OneOf(Gifts));
        if (dice_() % 3 == 0) Pay();
    }

private:
    template <class T, size_t N>
    const T& OneOf(const T (&all)[N]) {
        return all[dice_() % N];
    }

    // Orders that come through while the game is closed
    void Pay() {
        Json orders = Json::List();
        for (int i = dice_() % 3; i >= 0; --i)
            orders.Add(
                Json::Object({{"transaction", std::to_string(dice_())}, {"product", "dozarodev_" + std::string(OneOf(Packs))}}));
        const std::string folder = Files::Folder() + "/../outside";
        std::filesystem::create_directories(folder);
        Files::TryWrite(folder + "/purchases.json", orders.Text());
    }

    std::string WhatIsDeaf() {
        const auto hasOpened = [] { return !StackExtension::IsNullable() && !ProcessConfig::IsBusy(); };
        for (const char* way : {"BackKey", "SettingsBtn"}) {
            if (way == std::string("BackKey"))
                game_.Back();
            else if (!Words::TapIfReachable(way))
                return way;
            if (!game_.Until(hasOpened, 4)) return way;
            game_.Back();
            if (!game_.Until(Words::IsAtHome, 4)) return std::string(way) + ", and back";
        }
        return "";
    }

    Game& game_;
    std::mt19937 dice_;
};

struct LongVisits : testing::TestWithParam<int> {};

}

TEST_P(LongVisits, EndWhereEverythingAnswers) {
    const char* offset = std::getenv("FIRST_VISIT");
    const unsigned seed = 10 * (GetParam() + (offset ? std::atoi(offset) : 0));
    Life::Left().now = Life::Left().now.AddHours(seed * 7 % 8760);
    Game::Live([=](Game& game) {
        Guest guest(game, seed);
        guest.Settle();
        guest.GoAway();
    });
    for (int visit = 1; visit <= 3 && !HasFailure(); ++visit)
        Game::Live([=](Game& game) {
            Guest guest(game, seed + visit);
            guest.BeInAHurry();
            guest.ExpectAnswers();
            guest.GoAway();
        });
}
INSTANTIATE_TEST_SUITE_P(, LongVisits, testing::Range(0, 40));
