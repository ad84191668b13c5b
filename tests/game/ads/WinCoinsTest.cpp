#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/ui/Button.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PlayingHandle.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/board/Table.h"

using namespace WithAds;

static int StoredReward() { return Preferences::GetInt("levelRewardCoins"); }

TEST(AdCoinsAfterAWin, AreAddedToTheLevelsRewardEvenWhileThatIsCountedUp) {
    Problems::Expect("Firebase Not Initialised");  // nothing has started but the level and the ads
    Table table(5, [] { Random::Seed(4); });
    ASSERT_TRUE(table.PlayToTheEnd());
    FirebaseConfig::AD()->ADEnableLevelIndex = 1;
    NetworkData::SetIsOnline(true);
    W2EAdCappingManager::Instance->InitializeWithDependencies();
    AdManager::InitializeAds();
    ASSERT_TRUE(Appears(table.game, "Coins500", 20));
    ASSERT_FALSE(table.game.Sees("NextBtn"));
    const int forLevel = StoredReward(), forAd = PlayingHandle::CoinsForAd();

    table.game.Find("Coins500")->Get<Button>()->OnTap();
    ASSERT_TRUE(Appears(table.game, "SkipAdBtn", 20));
    SitThroughAd(table.game);
    EXPECT_EQ(StoredReward(), forLevel + forAd) << "before the popup has counted them";
    table.game.Pass(3);
    EXPECT_EQ(StoredReward(), forLevel + forAd);
    EXPECT_TRUE(table.game.Sees(std::to_string(forLevel + forAd)));
}

TEST(AdCoinsAfterALoss, AreThePlayersBeforeTheirChestHasOpened) {
    Game::Live([](Game& game) {
        Begin(game);
        Table table(game, 20);
        Player().TotolCoins = 1000;
        GivingUp::Instance->OnExitButtonClick(false, true);
        EXPECT_TRUE(Appears(game, "WTEGameOverAdButton", 20));
        game.Tap("WTEGameOverAdButton");
        SitThroughAd(game);
    });
    Game::Live([](Game& game) {
        Await(game, Words::Home());
        EXPECT_EQ(Player().TotolCoins, 1000 + PlayingHandle::CoinsForAd());
    });
}

TEST(AdCoinsAfterALoss, AreStillOfferedWhenTheirAdHasPaidNothing) {
    Problems::Expect("The ad could not be shown");
    Game game;
    Begin(game);
    Table table(game, 20);
    GivingUp::Instance->OnExitButtonClick(false, true);
    for (const AdMishap mishap : {AdMishap::DisplayFails, AdMishap::None}) {
        ASSERT_TRUE(Appears(game, "WTEGameOverAdButton", 20)) << NameOf(mishap);
        LocalAds::Mishap = mishap;
        game.Tap("WTEGameOverAdButton");
        if (mishap == AdMishap::None) SkipAd(game);
        game.Pass(1);
    }
    EXPECT_TRUE(game.Sees("WTEGameOverAdButton"));
    game.Picture("lost-after-an-ad.png");
}
