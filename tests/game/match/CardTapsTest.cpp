#include <variant>

#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/StreakMeter.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/drape/Drapes.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/windmill/Windmill.h"
#include "tests/game/match/LevelTest.h"

struct CardTaps : LevelTest {
    Ref<Card> open, waste;

    CardTaps() {
        Start(11);
        open = OpenCard();
        waste = Match().Head_Card;
    }
    Ref<Card> Talon(int fromTop = 0) { return Board().Deck_Cards[Board().Deck_Cards.Count() - 1 - fromTop]; }
};

TEST_F(CardTaps, AreRefusedWhileSomethingElseGoesOn) {
    Become(*open, "8H");
    Become(*waste, "7H");
    ProcessConfig& process = *ProcessConfig::Instance;
    UndoManager& undo = *UndoManager::Instance;
    const std::variant<bool*, Unrest::Kind*> holds[] = {&process.IsPopupProcessing,
                                                        &process.IsViewing,
                                                        &Fires::IsFireCardAnimRunning,
                                                        &Fires::isFreezrCardAnimCallonce,
                                                        &Board().IsWaitingToClearDependendCards,
                                                        &open->Is_Folded,
                                                        &open->IsOutsideOfViewArea,
                                                        &undo.Is_Undo_Task_Following,
                                                        &undo.Is_Undo_Task_Running,
                                                        &Drapes::IsColorCardAnimationRunning,
                                                        &Fish::IsFishCardAnimation,
                                                        &Windmill::IsWindCardAnimRunning,
                                                        &Bombs::Instance->IsBombExplodeAnimationRunning,
                                                        &Locks::IsTrapCardAnimRunning};
    std::string reasons;
    const auto click = [&] {
        open->Card_Click();
        reasons += *AnalyticsSDK::Reported("dev_event").back().Properties.analyticsClass + " ";
    };
    for (const auto& hold : holds) {
        if (bool* const* flag = std::get_if<bool*>(&hold)) {
            const Hold holding(**flag);
            click();
        } else {
            const Unrest::Work work(*std::get<Unrest::Kind*>(hold));
            click();
        }
    }
    EXPECT_EQ(reasons,
              "IsPopupProcessing IsViewing IsFireCardAnimRunning isFreezrCardAnimCallonce "
              "IsWaitingToClearDependendCards Is_Folded IsOutsideOfViewArea Is_Undo_Task_Following Is_Undo_Task_Running "
              "IsColorCardAnimationRunning IsFishCardAnimation IsWindCardAnimRunning IsBombExplodeAnimationRunning "
              "IsTrapCardAnimRunning ");
    EXPECT_EQ(Match().moveNumber, 1);

    open->Is_Folded = undo.Is_Undo_Task_Running = true;  // the first reason counts
    EXPECT_EQ(open->GetTrueFunctionName(), "Is_Folded");
    open->Is_Folded = undo.Is_Undo_Task_Running = false;
    open->Card_Click();
    EXPECT_EQ(Match().moveNumber, 2);
}

TEST_F(CardTaps, AStreakRewardHoldsTheThirdCardAndTheTalon) {
    Become(*open, "9H");
    Become(*waste, "7H");
    StreakRewardManager& reward = *StreakRewardManager::Instance;
    reward.IsStreakAnimRunning = true;
    StreakMeter::Instance->Streak = 3;
    open->Card_Click();
    EXPECT_EQ(Match().invalidMoveCount, 0);
    StreakMeter::Instance->Streak = 4;
    open->Card_Click();
    EXPECT_EQ(Match().invalidMoveCount, 1);

    int cards = Board().Deck_Cards.Count();
    Talon()->Card_Click();
    EXPECT_EQ(Board().Deck_Cards.Count(), cards);
    reward.IsStreakCoinAnimRunning = true;
    Talon()->Card_Click();
    EXPECT_EQ(Board().Deck_Cards.Count(), cards - 1);
    reward.IsStreakAnimRunning = reward.IsStreakCoinAnimRunning = false;
}

TEST_F(CardTaps, OnlyTheTopOfTheTalonIsDrawn) {
    Talon(1)->Card_Click();
    EXPECT_EQ(Match().moveNumber, 1);
    Ref<Card> top = Talon();
    top->Card_Click();
    Talon()->Card_Click();  // while the first is on its way
    EXPECT_EQ(Match().Head_Card, top);
    EXPECT_EQ(Match().moveNumber, 2);
    EXPECT_TRUE(top->Is_Revealed);
}

TEST_F(CardTaps, ADrawThatMissesAMatchIsAMistake) {
    for (const Ref<Card>& card : Board().Map_Cards) Become(*card, "2S");
    Become(*waste, "7H");
    Talon()->Card_Click();
    EXPECT_EQ(PlayingScore::CurrentMistake(), 0);
    EXPECT_TRUE(AnalyticsSDK::Reported("game_action").back().Properties.kingdom != "invalid_feedback");
    game.Pass(1);

    Ref<Card> other = Board().Map_Cards.Find([&](const Ref<Card>& card) { return !card->Is_Folded && card != open; });
    Become(*open, "8H");
    Become(*other, "6S");
    Become(*Match().Head_Card, "7H");
    Talon()->Card_Click();
    EXPECT_EQ(PlayingScore::CurrentMistake(), 1);
    std::string codes;
    for (const auto& event : AnalyticsSDK::Reported("game_action"))
        if (event.Properties.kingdom == "invalid_feedback") codes = *event.Properties.value3;
    EXPECT_TRUE(codes == open->GetCardCode() + "," + other->GetCardCode() ||
                codes == other->GetCardCode() + "," + open->GetCardCode())
        << codes;
}

TEST_F(CardTaps, TheLevelOrTheDifficultyChoosesWhatIsDrawn) {
    std::string& chosen = TalonCardManipulation::Instance->lastCardMatchType;
    auto draw = [&](bool isGiven) {
        Talon()->HasLayoutValue = isGiven;
        chosen.clear();
        Become(*Talon(), "5C");
        Talon()->Card_Click();
        game.Pass(1);
    };
    draw(true);
    EXPECT_EQ(chosen, "");
    EXPECT_EQ(Match().Head_Card->Card_Number(), 5);
    draw(false);
    EXPECT_NE(chosen, "");
}

TEST_F(CardTaps, AMirrorStaysWhatItShows) {
    Become(*waste, "QD");
    Special::On<Mirror>(*open).isMirrorCardActivated = true;
    open->Card_Click();
    EXPECT_EQ(open->Card_Number(), 12);
    EXPECT_EQ(open->Card_Type, 1);
    EXPECT_EQ(Match().moveNumber, 2);

    Become(*open, "W");
    open->Get<Mirror>()->isMirrorCardActivated = true;
    open->Card_Click();
    EXPECT_EQ(Match().invalidMoveCount, 1);
    EXPECT_EQ(Match().moveNumber, 2);
}
