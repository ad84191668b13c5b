/*
 * Compares the payloads that ship with the game to the backend's experiments, to the keys that the
 * game reads and to the remote config. The game's list and the backend's folder are checked in
 * both directions, so an experiment added on one side alone fails. The other tests feed the
 * shipped files through the real loaders or walk through them as JSON. Most need no network, but
 * they read content and backend by relative paths and so depend on the working directory.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/data/Json.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/experiments/ConfigOverrides.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/loading/Batch.h"
#include "game/experiments/loading/Loader.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/startup/SplashScreen.h"
#include "tests/game/experiments/Configured.h"

using namespace ExperimentHelper;

TEST(ShippedPayloads, TheGameAndTheServiceKnowTheSameVariants) {
    Game game("");
    const auto& read = SplashScreen::GetExperimentDataFromFile(Constants::ABTestVariables::slugs);
    const Json list = Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/save_file"));
    for (const Json& listed : list.Items())
        ASSERT_TRUE(read.contains(listed["slug"].AsText()))
            << listed["slug"].AsText() << " is missing in ABTestVariables::slugs, or in Event::Slugs if it is a live event";

    std::set<std::string> fetched;
    std::set<int> ids;
    // Which variables are requested can depend on whether the player pays fees, as no_buy_in
    // shows. Only the union of both rounds is compared with the backend's folder below.
    for (const int isBuyIn : {0, 1}) {
        SetIsBuyInUser(isBuyIn);
        EXPECT_EQ(GetDefaultPathsBySlug("no_buy_in").has_value(), isBuyIn == 1);
        for (const auto& known : BuildGetAllVariableRequest().Variables) {
            SCOPED_TRACE(known.Slug + ": content/ABTestDefaults/save_file.json must list what backend/experiments has");
            const Json served = Configured::Definition(known.Slug);
            std::vector<int> variants;
            for (const Json& variant : served["variants"].Items()) variants.push_back(variant["id"].AsInt());
            EXPECT_EQ(known.VariantIds, variants);
            EXPECT_EQ(served["version"], known.LatestVersion);
            // The first default path must belong to the backend's first variant, since the two
            // lists are matched by position.
            EXPECT_EQ(served["variants"][0]["file"], "content/" + known.DefaultFilePaths[0] + ".json");
            fetched.insert(known.Slug);
            ids.insert(served["id"].AsInt());
        }
    }
    for (const auto& served : std::filesystem::directory_iterator("backend/experiments"))
        EXPECT_TRUE(fetched.contains(served.path().stem()))
            << served.path() << " is missing in game/experiments/loading/Batch.cpp";
    // A set drops duplicates, so if two experiments shared an id there would be fewer ids than
    // slugs.
    EXPECT_EQ(ids.size(), fetched.size());
}

// A record keeps the keys that it doesn't know after its own, so a misspelt one makes it longer than an empty record.
TEST(ShippedPayloads, HoldNoKeyThatTheGameDoesNotRead) {
    Game game("Startup/Persistent");
    SplashScreen::GetExperimentDataFromFile(Constants::ABTestVariables::slugs);
    for (const Loader& loader : Loaders()) {
        if (loader.Of.VariantIds().empty()) continue;
        // Gives the loader the barest document of its kind, to count the keys of a record without
        // extras. An economy needs `isNoBuyIn` and a store at least one pack, because documents
        // without them are not taken.
        loader.Take(loader.Kind == Loader::Form::Economy ? Json::Object({{"isNoBuyIn", true}})
                    : loader.Kind == Loader::Form::Store ? Json::Parse(R"({"StorePacks": [{}]})")
                                                         : Json::Object());
        // If the bare record has 10 keys and the shipped file brings one that is unknown, the
        // second count is 11. Only the outermost keys are counted, not those of nested records.
        const int known = loader.Payload->Encoded().Count();
        loader.Take(Json::Parse(FileHandler::ReadFileFromResources(loader.Of.DefaultFilePaths().front())));
        EXPECT_EQ(loader.Payload->Encoded().Count(), known) << loader.Of.Slug;
    }
}

// In the names of its members a payload says to whom it gives something: "NoBuyInUserWithLives", in the league "nblri".
static void FindEndlessLives(const Json& in, const std::string& path, std::vector<std::string>& found) {
    if (in.IsText() && in.AsText() == Constants::Rewards::INFINITE_LIFE) found.push_back(path);
    // Items get the path of their list without an index, so several hits in one list give the same
    // path several times.
    if (in.IsList())
        for (const Json& item : in.Items()) FindEndlessLives(item, path, found);
    if (!in.IsObject()) return;
    // A member meant for players with lives is skipped with everything below it.
    for (const auto& [name, member] : in.Members())
        if (name.find("WithLives") == name.npos && name != "nblri") FindEndlessLives(member, path + "/" + name, found);
}

TEST(ShippedPayloads, EndlessLivesAreForPlayersWithLives) {
    std::vector<std::string> found;
    for (const auto& file : std::filesystem::directory_iterator("content/ABTestDefaults")) {
        const std::string name = file.path().stem();
        FindEndlessLives(Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/" + name)), name, found);
    }
    // The economy with a fee has a crate of its own.
    EXPECT_EQ(found, std::vector<std::string>{"remote_config/CrateUnlockRewards/RewardName"});
    const Json economy = Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/no_buy_in_control"));
    EXPECT_TRUE(economy.Has("CrateUnlockRewards"));
}

// Where both name a level or an amount, the experiment wins. A change of the remote config alone would go unnoticed.
TEST(ShippedPayloads, AgreeWithTheRemoteConfig) {
    for (const int isBuyIn : {0, 1})
        Configured::Live([&](Game&) {
            SetIsBuyInUser(isBuyIn);
            FirebaseConfig::Instance->OnSplashSceneLoaded();
            // Has to be taken before the built-in payloads are applied, because they change the
            // same constants.
            const Json alone = ToDocument(*FirebaseData::ConstantData());
            UseBuiltInPayloads();
            const Json inForce = ToDocument(*FirebaseData::ConstantData());
            // Nested objects are passed over. Numbers, texts and lists must be the same before and
            // after.
            for (const auto& [name, value] : alone.Members())
                EXPECT_TRUE(value.IsObject() || inForce[name] == value) << name << " is " << inForce[name].Text();
            // The dashboard must be back before the level of the building tutorial. Without a
            // setting, 1 is assumed.
            EXPECT_LT(SkipDashboardTillLevel().value_or(1), GetTaskBuildFTUELevelIndex());
        });
}
