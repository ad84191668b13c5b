#include "game/experiments/LevelPacks.h"

#include <gtest/gtest.h>

#include <map>

#include "backend/Server.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/Settings.h"
#include "game/foundation/constants/Experiments.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/experiments/Configured.h"

using namespace Configured;
using namespace ExperimentHelper;
using namespace Constants::ABTestVariables::LevelDataManipulation;

namespace {

// In the place of the real one
struct Downloader {
    std::string asked;
    std::map<std::string, std::function<void(bool)>> answer;

    Downloader() {
        OnLevelPackWanted.Clear();
        OnLevelPackWanted.Add([this](std::string address, std::function<void(bool)> done) {
            asked += address;
            answer[address] = done;
        });
    }
    std::string AskedAt(int level) {
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
        DownloadAndUpdateVariableValues();
        return std::exchange(asked, "");
    }
};

void Offer(Game& game, int levelVersion) {
    Settings::Set("level_pack_address", "https://packs.example/");
    const auto pack = [](int first, int last, std::string address) {
        return Json::Object({{"startLevel", first}, {"endLevel", last}, {"data", address}});
    };
    const Json packs = Json::List({pack(1, 50, latestZipUrls().front()), pack(51, 100, "A"), pack(90, 150, "B")});
    game.Backend().PatchPayload("no_buy_in_v2", Json::Object({{"levelVersion", levelVersion}, {"levelData", packs}}));
}

}

TEST(LevelPacks, EachIsDownloadedOnceWhenThePlayerComesNear) {
    Live([](Game& game) {
        Downloader downloader;
        Offer(game, 1);
        Start(game);
        EXPECT_EQ(downloader.AskedAt(25), "");
        EXPECT_EQ(downloader.AskedAt(26), "A");
        EXPECT_EQ(downloader.AskedAt(26), "") << "it is on its way";
        downloader.answer["A"](false);
        EXPECT_EQ(downloader.AskedAt(101), "B");
        downloader.answer.erase("B");  // its downloader is gone
        EXPECT_EQ(downloader.AskedAt(100), "AB");
        EXPECT_TRUE(CheckInExperiment(70));
        downloader.answer["A"](true);
        EXPECT_FALSE(CheckInExperiment(70)) << "the game has it, and the pack has come without it";
        game.Pass(0.1);
    });
    for (const auto& [levelVersion, missing] : {std::pair{1, "B"}, {2, "AB"}})
        Live([&](Game& game) {
            Downloader downloader;
            Offer(game, levelVersion);
            Start(game);
            EXPECT_EQ(downloader.AskedAt(100), missing);
            EXPECT_EQ(Copy("no_buy_in_v2")["variableValue"]["levelVersion"], levelVersion);
            EXPECT_EQ(Copy("no_buy_in_v2")["VariantName"], "control");
        });
}

TEST(LevelPacks, ALevelBelongsToTheFirstThatHoldsIt) {
    Live([](Game& game) {
        EXPECT_FALSE(CheckInExperiment(1));
        Offer(game, 1);
        Start(game);
        EXPECT_TRUE(CheckInExperiment(150));
        EXPECT_FALSE(CheckInExperiment(151));
        EXPECT_EQ(GetLevelZipUrlForDownload(50), "");
        EXPECT_EQ(GetLevelZipUrlForDownload(100), "A");
        EXPECT_EQ(GetLevelZipUrlForDownload(101), "B");

        EXPECT_EQ(GetLevelData(70), "");
        FileHandler::SaveFile("plain", "Level_70.json", "Levels");
        EXPECT_EQ(GetLevelData(70), "plain");
        FileSystemManager::EncryptStringToFile("Levels/Level_70.dat", "enciphered");
        EXPECT_EQ(GetLevelData(70), "enciphered");
    });
}
