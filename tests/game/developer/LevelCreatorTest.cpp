#include "game/developer/LevelCreator.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "engine/ui/TextField.h"
#include "tests/Game.h"

struct LevelCreatorTest : testing::Test {
    Game game{"Developer/LevelCreator"};
    LevelCreator& creator = *LevelCreator::Instance;

    LevelCreatorTest() { creator.Folder = Files::Folder(); }

    void Tap(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            game.Tap(button);
            game.Pass(0.3);
        }
    }
    void Drag(const char* card, Vector2 place) {
        const Vector2 from(game.Find(card)->WorldPosition()), to = creator.MapCardsParent->ToWorld(place);
        Input::Add({InputEvent::Kind::Press, from});
        for (const Vector2 at : {from + Vector2{0, 80}, to}) {
            Input::Add({InputEvent::Kind::Move, at});
            game.Pass(0.1);
        }
        Input::Add({InputEvent::Kind::Release, to});
        game.Pass(0.2);
    }
    void FillIn() {
        creator.Number_Of_Cards_In_Deal_IF->SetValue("12");
        for (const auto& cost :
             {creator.Level_EntryFee_IF, creator.WildCard_Cost_IF, creator.Plus5_Cost_IF, creator.Undo_Cost_IF})
            cost->SetValue("50");
    }
};

TEST_F(LevelCreatorTest, WritesWhatWasLaidOutAndMarked) {
    FillIn();
    Tap({"AddCardBtn", "PlusBtn", "PlusBtn", "AddCardBtn", "DoubleBtn", "DoubleBtn", "AddCardBtn", "BombBtn", "LeftBtn"});
    Drag("Card_1", {100, 0});
    Drag("Card_2", {-200, -50});
    Tap({"CreateBtn"});
    game.Picture("level_creator.png");
    EXPECT_EQ(
        creator.Data,
        R"json({"en":"MAP","data":{"EntryFee":50,"WildCardCost":50,"Plus5Cost":50,"UndoCost":50,"NumOfCards":3,)json"
        R"json("CardPosition":["(0,0)","(100,0)","(-200,-50)"],"CardRotation":[0,0,5],"DependedOn":[{"index":0,"depend":[1]}],)json"
        R"json("PlusCards":[{"index":0,"Value":2}],"DoubleValueCardsV2":[{"index":1,"Value":11}],)json"
        R"json("BC":[{"index":2,"maxMoves":6}],"NumberOfDeckCards":12}})json");
    EXPECT_FALSE(game.Sees("Dependency_Error_Txt"));
}

TEST_F(LevelCreatorTest, AsksForWhatIsMissingAndBeforeItOverwrites) {
    Tap({"AddCardBtn", "CreateBtn"});
    EXPECT_TRUE(game.Sees("Number_Of_Cards_In_Deal_Error_Txt"));
    creator.Number_Of_Cards_In_Deal_IF->SetValue("12");
    Tap({"CreateBtn"});
    EXPECT_TRUE(game.Sees("Costing_Error_Txt"));
    game.Picture("level_creator_costs.png");
    FillIn();
    Tap({"CloseCostingBtn", "CreateBtn", "Save_Level"});
    EXPECT_TRUE(game.Sees("Level_Number_Error_Txt"));

    creator.Current_Level_IF->SetValue("77");
    Tap({"Save_Level"});
    const std::string first = creator.Data + "\n";
    EXPECT_EQ(Files::Read("Level_77.json"), first);
    Tap({"WildBtn", "CreateBtn", "Save_Level", "CancelBtn"});
    EXPECT_EQ(Files::Read("Level_77.json"), first);
    Tap({"Save_Level", "OverwriteBtn"});
    EXPECT_NE(Files::Read("Level_77.json"), first);
}
