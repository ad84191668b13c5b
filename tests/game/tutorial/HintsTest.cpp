/*
 * Checks when the pointing hand comes, what it points at and how often it is counted. The fixture
 * prepares a table with known delays, and the tests let time pass to just before and just after
 * each delay. Hand and count belong to the one FirstTimeUserInterface instance.
 */
#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/input/Input.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/specials/Powers.h"

using namespace Powers;

namespace {

// Cards 2 to 8 on the table, a 5 on the waste pile, and hints after 3 seconds, then after 5.
struct Hints : testing::Test {
    Table table{Row(7, 2)};

    Hints() {
        // The delays are served before the scene is made, so that it starts with them. The waste
        // card is changed once the table is ready.
        UsePayload("project_shild", R"({"HintConfig": {"ranges": [{"start": 1, "end": 99, "firstHintDelayTime": 3,
                                                                   "nextHintDelayTime": 5}]}})");
        Templates::MakeScene("Scenes/ZovOrazi");
        table.game.Until([this] { return table.IsReady(); }, 20);
        Become(*table.Rules().Head_Card, "5H");
    }

    static int Count() { return FirstTimeUserInterface::Instance->gameAssistCount; }
    // The hand hangs below the object it points at, so its parent is the target. Null means that
    // it is hidden.
    static Ref<SceneObject> PointedAt() {
        const Ref<SceneObject> hand = FirstTimeUserInterface::Instance->GetHand();
        return hand->IsActiveInScene() ? hand->Parent() : nullptr;
    }
};

}

TEST_F(Hints, ComeToAPlayerWhoHesitatesAndGoThroughThePlayableCards) {
    table.game.Pass(2.5);
    // The tap starts the 3 seconds again: after 2.8 there is no hand yet, after 3.2 there is.
    Input::Tap({0, 400});
    table.game.Pass(2.8);
    EXPECT_FALSE(PointedAt());
    table.game.Pass(0.4);
    const int first = PointedAt()->Get<Card>()->Card_Number();
    EXPECT_EQ(AnalyticsSDK::Reported("game_assist").back().Properties.kingdom, "table");

    // The second hint is due 8 seconds after the tap, 3 + 5. This makes 7.8, and the next step
    // 8.3.
    table.game.Pass(4.6);
    EXPECT_EQ(Count(), 1);
    table.game.Pass(0.5);
    // A 4 and a 6 both fit the 5, and either may be shown first.
    EXPECT_EQ(std::minmax({first, PointedAt()->Get<Card>()->Card_Number()}), std::pair(4, 6));

    // Index 2 is the 4. Once it is played the short delay holds again, so a third hint comes
    // within 4 seconds.
    table.Tap(*table.At(2));
    EXPECT_FALSE(PointedAt());
    table.game.Pass(4);
    EXPECT_EQ(Count(), 3);
}

TEST_F(Hints, ComeAtOnceAfterAWrongCardUnlessTheyAreOff) {
    table.Rules().IsHintEnabled = false;
    // Index 0 is a 2, which doesn't fit the 5.
    table.Tap(*table.At(0));
    table.game.Pass(6);
    EXPECT_EQ(Count(), 0);
    table.Rules().IsHintEnabled = true;
    table.Tap(*table.At(0));
    EXPECT_EQ(Count(), 1);
}

TEST_F(Hints, WithoutAMatchPointAtTheTalonAndThenAtMoreCards) {
    UseNoBuyIn(false);
    // None of the cards from 2 to 8 fits a Jack.
    Become(*table.Rules().Head_Card, "JH");
    table.game.Pass(3.2);
    EXPECT_EQ(PointedAt(), Ref<SceneObject>(table.Board().Deck_Cards.back()));
    EXPECT_EQ(AnalyticsSDK::Reported("game_assist").back().Properties.value, 7);

    // The hand goes with its card, and there is another.
    for (const Ref<Card>& card : std::exchange(table.Board().Deck_Cards, {})) SceneObject::Destroy(card->Object());
    ZovoraziPlusCards::Instance->OnShow(false);
    table.game.Pass(5.1);
    EXPECT_EQ(PointedAt(), ZovoraziPlusCards::Instance->PlusCards);
    EXPECT_EQ(Count(), 1);
}
