/*
 * Opens the popup for leaving a level and checks which losses it lists, in which order and with
 * which amounts.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/GivingUp.h"
#include "game/board/LevelMapData.h"
#include "game/match/GiveUpItemCollection.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "tests/Payloads.h"
#include "tests/game/match/LevelTest.h"

struct GiveUp : LevelTest {};

TEST_F(GiveUp, ThePopupListsWhatIsLost) {
    UseNoBuyIn(false);
    Start(15);
    // The basket flag and the attempt number are set before the popup opens, because its list is
    // read straight afterwards.
    LevelMapData::Instance->map.data->IsBalloonBasketLevel = true;
    ServerDataConfig::Data()->CurrentData->AttemptNumber = 1;
    GivingUp::Instance->LeaveGame->SetActive(true);
    Ref<GiveUpItemCollection> lost = GivingUp::Instance->LeaveGame->GetBelow<GiveUpItemCollection>();
    std::string items;
    for (const Ref<GiveUpItem>& item : lost->GiveUpItems) items += item->icon->Sprite() + " " + item->count->Content() + "; ";
    // Basket and life come without a count, hence the space before their semicolons.
    EXPECT_EQ(items, "reward_icons/Basket-icon ; reward_icons/Life_lost ; reward_icons/Quit_Coin 200; ");
    game.Pass(0.5);
    game.Picture("give_up.png");
}
