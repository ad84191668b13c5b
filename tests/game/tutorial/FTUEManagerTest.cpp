/*
 * Checks the catalogue of tutorials and the rules that read it, first with the built-in list and
 * then with remote ones. OnSplashSceneLoaded comes first in each test; after that a list written
 * into FirebaseStaticData takes effect through BuildFTUEs.
 */
#include "game/tutorial/FTUEManager.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUERules.h"
#include "tests/Game.h"

using namespace FTUEManager;
using enum FTUENames;

TEST(TutorialCatalogue, BuiltInOpensTheGameStepByStep) {
    Game game("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    for (const auto [level, name] : {std::pair{1, MATCH_CARD}, {2, None}, {3, STREAK_INTRO}, {601, TRAIN_TRACKS}})
        EXPECT_EQ(GetFTUeNameByLevel(level), name);
    EXPECT_FALSE(GetFTUEByName(TRAIN_STATIONS));
    EXPECT_FALSE(FTUERules::ShouldShowPirateCardFTUE(501));

    // Each level adds its letters and a comma: T for a tutorial, S for the streak, W for wild
    // cards. So level 2 has nothing, the streak opens at 3 and wild cards at 4.
    std::string opened;
    for (int level = 1; level <= 5; level++)
        opened += std::string(FTUERules::HasFTUEInLevel(level) ? "T" : "") +
                  (FTUERules::CheckStreakIsUnlocked(level) ? "S" : "") + (FTUERules::IsWildCardEnabled(level) ? "W," : ",");
    EXPECT_EQ(opened, "T,,TS,TSW,SW,");

    for (const FTUENames name : ValuesOf<FTUENames>())
        for (Shared<FTUE> step = GetFTUEByName(name); step; step = step->ftue)
            EXPECT_EQ(step->FtueText.empty(), name == DRAW_CARD) << step->FtueName;
}

TEST(TutorialCatalogue, ARemoteListTakesItsPlaceAndIsCompleted) {
    Problems::Expect("HasFTUEInLevel");
    Game game("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    const auto use = [](const char* list) {
        FromJson(std::string(R"({"FTUEConfigV2": )") + list + "}", *FirebaseConfig::Instance->FirebaseStaticData);
        BuildFTUEs();
    };

    // An empty list counts as a list: MATCH_CARD is gone, and wild cards are enabled from level 1.
    use("[]");
    EXPECT_FALSE(GetFTUEByName(MATCH_CARD));
    EXPECT_EQ(GetFTUeNameByLevel(3), TRAIN_RACE_TICKET);
    EXPECT_FALSE(FTUERules::HasFTUEInLevel(1));
    EXPECT_TRUE(FTUERules::IsWildCardEnabled(1));

    // The name in small letters matches no tutorial, so level 7 is a tutorial level named None,
    // and DAVI_PUZZLE_LEVEL keeps level -1.
    use(R"([{"FtueName": "davi_puzzle_level", "Level": 7}, {"FtueName": "TRAIN_RACE_TICKET", "Level": 9}])");
    EXPECT_TRUE(IsFTUELevel(7));
    EXPECT_EQ(GetFTUeNameByLevel(7), None);
    EXPECT_EQ(GetFTUEByName(DAVI_PUZZLE_LEVEL)->Level, -1);
    EXPECT_EQ(GetFTUEByName(TRAIN_RACE_TICKET)->Level, 9);
}
