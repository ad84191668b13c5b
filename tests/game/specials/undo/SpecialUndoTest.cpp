#include <gtest/gtest.h>

#include "engine/motion/Line.h"
#include "engine/ui/Image.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

using namespace Powers;

namespace {

const std::string Tied = R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])";

struct RestingTable : Table {
    RestingTable(const List<int>& ranks, const std::string& more) : Table(OnAnAce(ranks, more)) { Rest(*this); }
};

}

TEST(SpecialUndo, ARopesPairGoesBackForOnePriceAndCanBePlayedAgain) {
    RestingTable table({2, 9, 5}, Tied);
    Undos() = 0;
    Play(table, 0);
    const int left = Coins() - ZovoraziUndo::CurrentCost();
    Undo(table);
    table.game.Picture("undo-rope.png");
    EXPECT_EQ(table.Board().GetMapCardCount(), 3);
    EXPECT_EQ(std::tuple(Coins(), table.Rules().UndoCount, table.Rules().Score), std::tuple(left, 1, 0));
    EXPECT_TRUE(table.At(0)->ropeManager->lineRenderer->IsEnabled());
    Play(table, 0);
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
}

TEST(SpecialUndo, HalfAPairIsNotRemembered) {
    RestingTable table({2, 9, 10, 5}, Tied);
    table.Tap(*table.At(0));
    table.game.Pass(0.3);
    UndoManager::Instance->Clear_UndoData();  // as when the first uncovers a door and its key
    Rest(table);
    EXPECT_FALSE(ZovoraziUndo::Instance->IsShown());
    Play(table, 2);
    Undo(table);
    EXPECT_EQ(table.Waste().Card_Index, 1);
    EXPECT_FALSE(ZovoraziUndo::Instance->IsShown());
}

TEST(SpecialUndo, AGemLeavesItsShieldAndFindsItAgain) {
    RestingTable table(
        {2, 3, 4, 9, 9},
        R"("GBC":[{"index":3,"Value":1}],"GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])");
    const GemCard& shield = *table.At(3)->Get<Shield>()->gemCard;
    const SceneObject& gem = table.At(1)->Get<Gem>()->gemCard->CardGem->Object();
    const Vector2 onItsCard = gem.ToWorld({});
    Play(table, 0);
    Play(table, 1);
    Undo(table);
    table.game.Picture("undo-gem.png");
    EXPECT_EQ(shield.NextGemIndex(), 1);
    EXPECT_LT((gem.ToWorld({}) - onItsCard).Length(), 1);
    Play(table, 1);
    Play(table, 2);
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
}

TEST(SpecialUndo, TheLastKiteBringsItsCloudBack) {
    RestingTable table({9, 2, 5}, R"("kb":[{"ct":"_2x2","cp":[-250,0],"kbc":[0],"kbk":[{"pos":[0,0],"tp":"rank","val":"1"}]}])");
    const List<Ref<CloudPatchObject>>& clouds = KiteBlockerManager::Instance->KiteBlockersInGame;
    for (int times = 0; times < 2; times++) {
        Play(table, 1);
        ASSERT_TRUE(clouds.empty() && !table.At(0)->Is_Folded);
        Undo(table);
        ASSERT_EQ(clouds.Count(), 1);
        EXPECT_EQ(clouds[0]->KiteObjects.Count(), 1);
        EXPECT_TRUE(table.At(0)->Is_Folded && table.At(0)->IsCardUnderCloud);
    }
}

TEST(SpecialUndo, AMirrorFollowsTheWasteCardAgainAndOtherRanksStepBack) {
    RestingTable table({1, 9, 12}, R"("MirrorCards":[0],"IncrementalCards":[{"index":2,"Value":-1}])");
    const int rank = table.At(2)->Card_Number(), owned = Undos();
    Play(table, 0);
    Undo(table);
    EXPECT_EQ(std::pair(table.At(2)->Card_Number(), Undos()), std::pair(rank, owned - 1));
    Draw(table);
    EXPECT_EQ(table.At(0)->Card_Img->Sprite(), table.Waste().Card_Img->Sprite());
}

TEST(SpecialUndo, ATrackPieceGoesBackUnderItsCard) {
    RestingTable table({2, 9}, R"("ExtraSegments":[{)" + Spread({4, 5}) + "}]");
    Play(table, 0);
    ASSERT_EQ(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment, 1);
    Undo(table);
    EXPECT_EQ(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment, 0);
}
