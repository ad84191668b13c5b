/*
 * Runs the whole loading of the experiments against a test backend and checks what is in force,
 * what is stored and what is reported. A `Live` block is one run of the game, and the blocks of a
 * test share the device's files and preferences, so their order matters: an early block or
 * `FirstLife` leaves the copies that later ones find. Inside a block the payloads are patched
 * first, then `Start` loads them, or `Prepare` and `Finish` with `Configure` where something has
 * to happen in between. Problems that a test provokes are announced with `Problems::Expect`.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "backend/Server.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ConfigOverrides.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileSystemManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/UserType.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "tests/game/experiments/Configured.h"

using namespace Configured;
using namespace ExperimentHelper;

static int RatingLevel() { return FirebaseData::ConstantData()->RatingPopupUnlockLevel; }
static void Patch(Game& game, const char* slug, const char* patch) { game.Backend().PatchPayload(slug, Json::Parse(patch)); }

// The names stay in the order of the record, so a comparison with a fixed string checks order and
// capitals as well as presence.
static std::string KeysOf(const Json& record) {
    std::string keys;
    for (const JsonMember& member : record.Members()) keys += member.Name + " ";
    return keys;
}

TEST(Experiments, AFirstLaunchGetsAllAndLaterOnesNeedNoNetwork) {
    // Runs after the online launch and again after the offline one, so both must give the same
    // values. A loader that isn't wanted may stay empty, but each wanted one needs a payload.
    const auto expectServed = [] {
        EXPECT_EQ(WildRushUnlockLevel(), 7);
        EXPECT_EQ(RatingLevel(), 77);
        EXPECT_EQ(FirebaseData::ConstantData()->InitialCoins, 1234);
        EXPECT_TRUE(IsNoBuyInEconomyAssigned());
        EXPECT_EQ(GetGameStorePacks()[0].items[0].name, "coin5");
        for (const Loader& loader : Loaders()) EXPECT_TRUE(!loader.IsWanted() || !loader.Payload->IsEmpty()) << loader.Name;
        for (const auto& event : AnalyticsSDK::Reported("dev_event"))
            EXPECT_NE(event.Properties.phylum, "Fail") << *event.Properties.kingdom;
    };
    Live([&](Game& game) {
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        Patch(game, "no_buy_in_v2", R"({"InitialCoins": 1234})");
        Patch(game, "remote_config_v3", R"({"ConstantData": {"RatingPopupUnlockLevel": 77}})");
        Prepare(game);
        // The callback given to `Configure` marks progress, and a full load calls it five times.
        int steps = 0;
        EXPECT_EQ(Finish(game, Configure(false, [&] { steps++; })), "");
        EXPECT_EQ(steps, 5);
        expectServed();
        EXPECT_EQ(Preferences::GetText("currentAppVersion"), Device::Facts().AppVersion);
        EXPECT_FALSE(Reported("dev_api_event", "ABTestSDK.PostJsonAsync", "/user-experiment/v4/wild_rush"))
            << "one request is enough";
        EXPECT_TRUE(Reported("dev_api_event", "ABTestSDK.PostJsonAsync", "/user-experiment/v4/all"));
        for (const char* step : {"Fetch all completed", "Fetch load variable completed", "Fetch load zuziruz uzazu completed"})
            EXPECT_TRUE(Reported("dev_event", "Configure", step)) << step;
        for (const char* slug : {"wild_rush", "no_buy_in_v2", "project_shild", "train_race"})
            EXPECT_TRUE(Assignment(slug, "assigned")) << slug;
        for (const char* slug : {"remote_config_v3", "jigsaw_puzzle_instance"})
            EXPECT_TRUE(Assignment(slug, "assigned", "remote_config")) << slug;
    });
    Live([&](Game& game) {
        EXPECT_EQ(WildRushUnlockLevel(), 7) << "before the start, the copy answers";
        EXPECT_EQ(Start(game, false), "");
        expectServed();
        // Assignments were reported in the first run. A start from the copies must not report them
        // again.
        EXPECT_TRUE(AnalyticsSDK::Reported("experiment").empty());
    });
}

// How often this thread has asked the system to read ("syscr:") or to write ("syscw:").
static int CallsOfThisThread(const std::string& kind) {
    // Linux counts here for the calling thread alone, so reads and writes that other threads do
    // for the game don't show. The file holds pairs such as "syscr: 12", which the loop takes two
    // words at a time.
    std::ifstream counts("/proc/thread-self/io");
    for (std::string name, count; counts >> name >> count;)
        if (name == kind) return std::stoi(count);
    return 0;
}

TEST(Experiments, NoFrameWaitsForTheirFiles) {
#if __has_feature(address_sanitizer)
    GTEST_SKIP() << "the sanitizers write to a pipe of their own, and that is counted too";
#endif
    for (const char* kind : {"syscw:", "syscr:"})  // a first launch writes them, a later one reads them
        Live([&](Game& game) {
            Prepare(game);
            // Taken after `Prepare`, so that only the calls made during the load count towards the
            // limit of 10.
            const int before = CallsOfThisThread(kind);
            EXPECT_EQ(Finish(game, Configure(false)), "");
            EXPECT_LT(CallsOfThisThread(kind) - before, 10) << kind << " a few preferences, and none of the forty copies";
        });
}

TEST(Experiments, TheCopiesHaveTheFormThatOtherVersionsRead) {
    Live([](Game& game) {
        Patch(game, "table_algo_difficulty", R"({"isEnabled": false})");
        Start(game);
        // These strings pin the format down to the letter. Most of the records checked here name
        // the payload "variableValue", but no_ads_popup_trigger has a capital V,
        // stamp_reward_config lacks the last key, and game_store adds three for its segment.
        const std::string before = "Status Version VariantId Slug Id VariantName ",
                          usual = before + "variableValue Type ShouldApplyExperiment ";
        EXPECT_EQ(KeysOf(Copy("retry_optimisation")), usual);
        EXPECT_EQ(KeysOf(Copy("game_store")), usual + "SegmentId SegmentVersion SegmentVariantId ");
        EXPECT_EQ(KeysOf(Copy("no_ads_popup_trigger")), before + "VariableValue Type ShouldApplyExperiment ");
        EXPECT_EQ(KeysOf(Copy("stamp_reward_config")), before + "variableValue Type ");
        EXPECT_TRUE(Copy("stamp_collection_instance")["Value"].IsText());
        EXPECT_EQ(Copy("retry_optimisation")["ShouldApplyExperiment"], true);
        EXPECT_EQ(Copy("table_algo_difficulty")["ShouldApplyExperiment"], false);
        EXPECT_EQ(Copy("daily_bonus_v2")["ShouldApplyExperiment"], false);
        // The remote config is stored twice, as text in its copy and encrypted in DefaultData.
        // Both must hold the same text.
        EXPECT_EQ(FileSystemManager::DecryptFile("DefaultData/DefaultData"), Copy("remote_config_v3")["Value"].AsText());
    });
}

TEST(Experiments, ACopyIsRenewedOnlyForAReason) {
    struct Case {
        const char* reason;
        std::function<void(Game&)> change;
        int level;
        const char* report;
    };
    // The rows run in this order on one device. `FirstLife` leaves a copy with 40, which the first
    // row must still find, and each later row overwrites what the row before it stored.
    const Case cases[] = {
        {"none", [](Game&) {}, 40, "no_new_version"},
        {"version", [](Game& game) { Publish(game, "wild_rush", 2, "{}"); }, 41, "new_version"},
        {"variant", [](Game& game) { game.Backend().ForceVariant("wild_rush", "off"); }, 42, "reassigned"},
        {"update", [](Game&) { InstallVersion("1.81"); }, 43, "no_new_version"},
    };
    FirstLife();
    for (const Case& one : cases)
        Live([&](Game& game) {
            SCOPED_TRACE(one.reason);
            // Without a reason to renew, the server sends 99: the game plays with 99 in this run,
            // but the file keeps 40. In the other rows the served level and the stored one are the
            // same, for example 41 after a new version. An update renews the copy as well, though
            // the report still says "no_new_version".
            const int served = one.level == 40 ? 99 : one.level;
            one.change(game);
            game.Backend().PatchPayload("wild_rush", Json::Object({{"LevelStart", served}}));
            EXPECT_EQ(Start(game), "");
            EXPECT_EQ(WildRushUnlockLevel(), served);
            EXPECT_EQ(Copy("wild_rush")["variableValue"]["LevelStart"], one.level);
            EXPECT_TRUE(Assignment("wild_rush", one.report));
        });
}

TEST(Experiments, AnotherAccountStartsAfresh) {
    FirstLife();
    Live([](Game& game) {
        Start(game);
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        // A second `Configure(false)` in the same run loads nothing anew, so the 7 that was just
        // patched in isn't seen and the level stays 40.
        EXPECT_EQ(Finish(game, Configure(false)), "");
        EXPECT_EQ(WildRushUnlockLevel(), 40) << "nothing asks for another load";
        EXPECT_FALSE(Assignment("wild_rush", "assigned"));

        // All three settings have to be in place before `Configure(true)`, which loads again for
        // the new account and replaces the copy, 40 by 7. They also turn the player into one who
        // pays fees, as the last lines show.
        SetIsUserInSignInProcess(true);
        SetIsBuyInUser(1);
        SetBaseAppVersion("1.60");  // who pays fees began before there were lives
        EXPECT_EQ(Finish(game, Configure(true)), "");
        EXPECT_EQ(Copy("wild_rush")["variableValue"]["LevelStart"], 7);
        EXPECT_TRUE(Assignment("wild_rush", "assigned"));
        EXPECT_FALSE(IsNoBuyInEconomyAssigned());
        EXPECT_TRUE(GetLevelCheckPointCreditsHelper(10));
        EXPECT_EQ(CurrentUserType, UserType::BUY_IN);
    });
}

TEST(Experiments, OnlyAFetchThatFailedHoldsUpAFirstLaunchOrUpdate) {
    int prompts = 0;
    OnConfigureFailed.Add([&] { prompts++; });
    // With no network a first launch or an update ends with an error text and exactly one prompt.
    // The counter is set back first, because this runs twice in the test.
    const auto startOffline = [&](Game& game) {
        const std::string before = Preferences::GetText("currentAppVersion");
        prompts = 0;
        EXPECT_EQ(Start(game, false), "FetchAllVariables failed");
        EXPECT_EQ(prompts, 1);
        EXPECT_EQ(Preferences::GetText("currentAppVersion"), before) << "the next start does it again";
    };
    // "[1]" is valid JSON but a list where an object is needed. The fetch itself succeeds, so the
    // launch goes through and the built-in control values fill each wanted loader.
    const auto startWithNonsense = [&](Game& game) {
        for (const char* expected : {"FirebaseConfig.SetData", "Giving control value", "Load"}) Problems::Expect(expected);
        for (const Loader& loader : Loaders())
            if (loader.IsWanted()) game.Backend().ReplacePayload(loader.Of.Slug, "[1]");
        game.Backend().ReplacePayload("remote_config_v3", "[1]");
        EXPECT_EQ(Start(game), "");
        for (const Loader& loader : Loaders()) EXPECT_TRUE(!loader.IsWanted() || !loader.Payload->IsEmpty()) << loader.Name;
        EXPECT_EQ(FirebaseData::ConstantData()->InitialCoins, 2000);
    };
    // The order matters. The offline start stores no version, so the start after it is still a
    // first launch. In the loop below, the failed update to 1.81 likewise leaves the second start
    // an update again.
    Live(startOffline);
    Live(startWithNonsense);
    for (const auto& start : {std::function(startOffline), std::function(startWithNonsense)})
        Live([&](Game& game) {
            InstallVersion("1.81");
            start(game);
        });
}

TEST(Experiments, SomeHoldNoLaunchUp) {
    Problems::Expect("Giving control value");
    Live([](Game& game) {
        Problems::Expect("LoadFailOfferData");
        // Three kinds of bad payload: a text where a number belongs, nothing at all, and JSON that
        // breaks off. In each case the game still gets a value.
        game.Backend().ReplacePayload("fail_offer", R"({"attemptCooldown": "often"})");
        game.Backend().ReplacePayload("w2e_capping", "");
        game.Backend().ReplacePayload("jigsaw_puzzle_instance", "{");
        EXPECT_EQ(Start(game), "");
        EXPECT_TRUE(FailOfferValue());
        EXPECT_TRUE(GetW2ECappingValue());
        EXPECT_EQ(GetJigsawPuzzleInstancePuzzleThresholdFor3StepFTUE(), 1);
        EXPECT_EQ(Reported("dev_exception_event", "GetExperimentDefaults", "Giving control value")->analyticsClass, "fail_offer");
        EXPECT_TRUE(Reported("dev_event", "LoadFailOfferData", "Fail"));
        EXPECT_TRUE(Reported("dev_event", "LoadJigsawPuzzleInstanceData", "Fail"));
        // An empty payload counts as no failure, unlike the other two. The broken jigsaw payload
        // is not written to disk either, so no later start can pick it up.
        EXPECT_FALSE(Reported("dev_event", "LoadW2ECappingData", "Fail"));
        EXPECT_FALSE(Files::Exists(PathOf("jigsaw_puzzle_instance")));
    });
}

TEST(Experiments, ABadAnswerLeavesTheCopyInForce) {
    Live([](Game& game) {
        // This run stores good copies with 7 and 77, which the two runs below must fall back on.
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        Patch(game, "remote_config_v3", R"({"ConstantData": {"RatingPopupUnlockLevel": 77}})");
        Start(game);
    });
    for (const bool isOnline : {true, false})
        Live([&](Game& game) {
            Problems::Expect("FirebaseConfig.SetData");
            // Version 2 would normally replace the copy, but a text for the level and null for the
            // constants are refused, and the stored 7 and 77 stay in force.
            if (isOnline) Publish(game, "wild_rush", 2, R"({"LevelStart": "soon"})");
            if (isOnline) Publish(game, "remote_config_v3", 2, R"({"ConstantData": null})");
            // Offline and without DefaultData, the 77 has to come from the copy of
            // remote_config_v3, which holds the same text.
            if (!isOnline) Files::DeleteFolder("DefaultData");
            EXPECT_EQ(Start(game, isOnline), "");
            EXPECT_EQ(WildRushUnlockLevel(), 7);
            EXPECT_EQ(RatingLevel(), 77);
        });
}

TEST(Experiments, ADocumentThatSaysNothingTakesNeitherTheEconomyNorTheStore) {
    Live([](Game& game) {
        Patch(game, "no_buy_in_v2", R"({"InitialCoins": 1234})");
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        Start(game);
    });
    // All three documents parse, yet none says anything about the economy or the store. Because
    // the runs follow each other on one device, each also shows that the one before it didn't
    // overwrite the good copies.
    for (const char* document : {"null", "{}", R"({"isNoBuyIn": null, "StorePacks": []})"})
        Live([&](Game& game) {
            SCOPED_TRACE(document);
            for (const char* slug : {"no_buy_in_v2", "game_store"}) game.Backend().ReplacePayload(slug, document);
            game.Backend().ReplacePayload("wild_rush", "null");
            EXPECT_EQ(Start(game), "");
            EXPECT_TRUE(IsNoBuyInEconomyAssigned()) << "everybody pays for each level";
            EXPECT_EQ(FirebaseData::ConstantData()->InitialCoins, 1234);
            EXPECT_FALSE(GetGameStorePacks().empty());
            EXPECT_EQ(WildRushUnlockLevel(), 7);
        });
}

TEST(Experiments, ADamagedCopyCountsAsNone) {
    Live([](Game& game) {
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        Start(game);
    });
    // The first breaks off, the second holds no record, and the third is a record whose payload is
    // a list instead of an object.
    for (const char* damage : {"{\"Vers", "null", R"({"Version": 1, "variableValue": [3]})"})
        Live([&](Game& game) {
            ReplaceCopy("wild_rush", damage);
            ReplaceCopy("remote_config_v3", "{\"Vers");
            // Before the start a damaged copy gives the built-in 40. The start then brings back 7
            // without a network, from what the device holds besides the copies, and writes the
            // copy anew.
            EXPECT_EQ(WildRushUnlockLevel(), 40);
            EXPECT_EQ(Start(game, false), "");
            EXPECT_EQ(WildRushUnlockLevel(), 7);
            EXPECT_EQ(Copy("wild_rush")["variableValue"]["LevelStart"], 7);
            EXPECT_TRUE(Copy("remote_config_v3").Has("Value"));
        });
}

TEST(Experiments, ADamagedRemoteConfigIsRenewedThoughItsVersionIsTheSame) {
    FirstLife();
    Live([](Game& game) {
        // The text is encrypted properly, so decrypting works and only the JSON inside is broken.
        // The version hasn't changed, so the damage alone must be reason enough to write the file
        // again.
        FileSystemManager::EncryptStringToFile("DefaultData/DefaultData", "{\"Const");
        EXPECT_EQ(Start(game), "");
        EXPECT_EQ(FileSystemManager::DecryptFile("DefaultData/DefaultData"), Copy("remote_config_v3")["Value"].AsText());
    });
}

TEST(Experiments, WithNothingOnTheDeviceTheBuiltInPayloadsServe) {
    Problems::Expect("Giving control value");
    // After a completed launch an offline start may succeed. Without this line it would end in
    // "FetchAllVariables failed", as a first launch does.
    FirstLife();
    Live([](Game& game) {
        Problems::Expect("GetVariable returned null or has null Value");
        // Both stores have to go: with only the copies deleted, the stored variables could still
        // answer.
        Files::DeleteFolder("ABTestData");
        ForgetVariables();
        EXPECT_EQ(Start(game, false), "");
        for (const Loader& loader : Loaders()) EXPECT_TRUE(!loader.IsWanted() || !loader.Payload->IsEmpty()) << loader.Name;
        EXPECT_EQ(FirebaseData::ConstantData()->InitialCoins, 2000);
        // For a missing variable this loader sends an exception event and no "Fail", whereas the
        // one for wild_rush does report "Fail".
        EXPECT_TRUE(
            Reported("dev_exception_event", "LoadDevoreData: GetVariable returned null or has null Value", "LoadDevoreData"));
        EXPECT_FALSE(Reported("dev_event", "LoadDevoreData", "Fail"));
        EXPECT_TRUE(Reported("dev_event", "LoadWildRushData", "Fail"));
    });
}

TEST(Experiments, ACopyThatCannotBeWrittenCostsNoPayload) {
    Live([](Game& game) {
        Patch(game, "wild_rush", R"({"LevelStart": 7})");
        // `Start` would leave no room for the next step. The blocking file has to be there after
        // the preparation and before the load, so that no copy can be written into the folder.
        Prepare(game);
        Files::Write("ABTestData", "a file in the place of the folder");
        Problems::Expect("ABTestData");
        EXPECT_EQ(Finish(game, Configure(false)), "");
        // The payload is used from memory, so a copy that fails to be written costs only a report.
        EXPECT_EQ(WildRushUnlockLevel(), 7);
        EXPECT_TRUE(Reported("dev_event", "LoadWildRushData", "Fail"));
        EXPECT_TRUE(Reported("dev_event", "ExperimentAnalyticsTracker.Save", "Fail"));
    });
}

TEST(Experiments, APayloadForALaterVersionIsWithheld) {
    for (const bool isOnline : {true, false})
        Live([&](Game& game) {
            // By its parts 1.100 is later than 1.70, though by letters it would come first. The
            // payload is withheld as a whole: 99 is not taken, the helper gives -1, and the
            // constants keep their 26.
            Patch(game, "project_shild", R"({"SupportedAppVersion": "1.100", "KennelRevealLevelIndex": 99})");
            Start(game, isOnline);
            EXPECT_FALSE(GetHintConfig());
            EXPECT_EQ(GetKennelRevealLevelIndex(), -1);
            EXPECT_EQ(FirebaseData::ConstantData()->KennelRevealLevelIndex, 26);
            EXPECT_EQ(GetSpinUnlockedIndex(), 8);
            // Leaves this run only. The assignments are checked just for the run that is online.
            if (!isOnline) return;
            EXPECT_EQ(Assignment("project_shild", "assigned").value().analyticsClass, "upgrade_user_skip");
            EXPECT_EQ(Assignment("d0_optimisation", "assigned").value().analyticsClass, std::nullopt);
        });
}

TEST(Experiments, LivesAreLoadedOnlyForPlayersOfTheirTrial) {
    // Only 1.70 is inside the trial. 1.71 is past its end, 1.64 is before its beginning, and a
    // player without a base version doesn't belong to it.
    for (const auto& [base, isLoaded] : {std::pair{"1.70", true}, {"1.71", false}, {"1.64", false}, {"", false}})
        Live([&](Game& game) {
            Preferences::SetText("BaseAppVersion", base);
            Start(game);
            EXPECT_EQ(bool(_livesValue.Held), isLoaded) << base;
        });
}

TEST(Experiments, TheStoresCopyFollowsTheSegmentButNotAnUpdate) {
    Live([](Game& game) {
        Start(game);
        // Marks the stored copy with the type "old", changes one member to 3 and loads again. If
        // the mark is gone afterwards, the copy was written anew.
        const auto isRenewedBy = [&](const char* member, int value) {
            Json copy = Copy("game_store");
            copy.Set("Type", "old");
            copy.Set(member, value);
            ReplaceCopy("game_store", copy.Text());
            Finish(game, LoaderOf(_gameStoreValue).Load(false));
            return Copy("game_store")["Type"] != "old";
        };
        // An update renews the copy of wild_rush, but here it must not count as a reason. A
        // changed `SegmentId` alone isn't one either, while a changed version or variant of the
        // segment is.
        isUpdateMode = true;
        EXPECT_FALSE(isRenewedBy("SegmentId", 3));
        EXPECT_TRUE(isRenewedBy("SegmentVersion", 3));
        EXPECT_TRUE(isRenewedBy("SegmentVariantId", 3));
    });
}
