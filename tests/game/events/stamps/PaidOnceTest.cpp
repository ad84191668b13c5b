#include "game/developer/Words.h"
#include "tests/game/events/stamps/WithStamps.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace Stamps;

static void StartWithStamps(Game& game) {
    Words::OnlyEvents(game.Backend(), "stamp_collection");
    const auto hasStarted = [] {
        return (ProcessConfig::IsGameSceneActive() || ProcessConfig::IsDashboardSceneActive()) &&
               !ProcessConfig::Instance->IsSceneUpdating;
    };
    ASSERT_TRUE(game.Until(hasStarted, 30));
}

static void VisitHome(Game& game) {
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    game.Pass(0.5);
    const Running walk = Start(Words::Home());
    ASSERT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
}

// For a player who has joined the season that runs now
static Claim WhenHome(void (*makeDue)(), List<Reward> pays, std::function<void(Game&)> take = VisitHome) {
    const auto prepare = [makeDue](Game& game) {
        Words::BringPlayerTo(40);
        VisitHome(game);
        makeDue();
    };
    return {.Start = StartWithStamps, .Prepare = prepare, .Take = take, .Pays = pays};
}

TEST(LongPaidOnce, APackOfStamps) {
    const auto complete = [] { Progress().CurrentCollectionProgress[5].IsPackComplete = true; };
    ExpectPaidOnce(WhenHome(complete, {{"wild", 2}}));
}

TEST(LongPaidOnce, AStampCollection) {
    ExpectPaidOnce(WhenHome([] { Progress().HasCompletedAllPacks = true; }, {{"coins", 5000}, {"five_cards", 5}}));
}

TEST(LongPaidOnce, TheLastStarsOfASeason) {
    const auto end = [] {
        Progress().StampStars = 120;
        Progress().SetEndTime(GameClock::UtcNow().AddHours(-1));
    };
    ExpectPaidOnce(WhenHome(end, {{"coins", 800}, {"undo", 2}}));
}

TEST(LongPaidOnce, AChestForStars) {
    const auto buy = [](Game& game) {
        VisitHome(game);
        if (Album().GetAvailableStars() < 120) return;
        for (const char* button : {"StampIcon", "RedeemBtn", "Offer2/BuyBtn", "TapOpenButton"}) TapWhenThere(game, button);
        OpenEnvelope(game);
    };
    ExpectPaidOnce(WhenHome([] { Progress().StampStars = 120; }, {{"coins", 800}, {"undo", 2}}, buy));
}
