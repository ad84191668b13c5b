#include "tools/levels/Puzzles.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/data/Json.h"
#include "game/board/LayoutCheck.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/DaviDailyPuzzleLevels.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/specials/davi/PathWaypoints.h"
#include "tools/levels/Covering.h"
#include "tools/levels/Layout.h"
#include "tools/levels/workshop/Fitting.h"
#include "tools/levels/workshop/RealGame.h"

TEST(Puzzles, AllDifferAndLeadHomeUnderTheirCards) {
    const Fits fits = ReadFits(PuzzleFitsPath);
    std::set<std::string> outlines;
    for (int number = 1; number <= PuzzleCount; number++) {
        SCOPED_TRACE(number);
        const Level level = PuzzleAt(number, fits);
        const Data layout = *FromJson<MAP>(PuzzleDocumentAt(number, fits)).data;
        EXPECT_EQ(FaultOfDogPuzzle(layout), "");
        EXPECT_EQ(ComplaintsAbout(level), std::vector<std::string>());
        EXPECT_TRUE(outlines.insert(OutlineOf(level)).second);

        const MainPathJson& path = *layout.pavedPathDetails->mainPath;
        EXPECT_EQ(path.runs.back().dir, "EAST");
        EXPECT_EQ(PathWaypoints::Build(path, 0, 2).back() + Vector2(18, 0), PathWaypoints::ToVector2(path.kennelPosition));
        const Shape cards = Placed(level);
        for (int slot : path.pathDependencies) {
            const auto isUnder = [&](Vector2 stone) { return Covers(cards[slot], {stone.x, stone.y, 0, 0.6f}); };
            EXPECT_TRUE(std::ranges::any_of(PathWaypoints::Build(path, 0, 0), isUnder)) << slot;
        }
    }
}

TEST(Puzzles, TheRemoteConfigListsTheirPacksAndEachCanBeSolved) {
    RealGame game;
    const auto& listed = FirebaseConfig::Instance->FirebaseStaticData->DaviDailyPuzzles;
    ASSERT_EQ(listed.size(), PuzzlePacks().size());
    for (int i = 0; const Pack& pack : PuzzlePacks()) {
        const FirebaseData::DaviDailyPuzzleLevels& entry = *listed[i++];
        EXPECT_EQ(std::tuple(entry.start, entry.end, entry.eases.Count()),
                  std::tuple(pack.First, pack.Last, pack.Last - pack.First + 1));
        EXPECT_TRUE(entry.url.ends_with(pack.Served()));
    }
    const Fits fits = ReadFits(PuzzleFitsPath);
    for (int number = 1; number <= PuzzleCount; number++) {
        RealGame::Result result;
        for (int attempt = 1; attempt <= 12 && !result.isWon; attempt++) {
            result = game.PlayPuzzle(number, PuzzleDocumentAt(number, fits), RealGame::DealOf(number, attempt));
            EXPECT_EQ(result.trouble, "") << number;
        }
        EXPECT_TRUE(result.isWon) << number;
    }
}
