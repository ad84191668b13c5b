/*
 * Exercises the client of an experiment service against the game's test backend: signing in,
 * fetching variables in batches, keeping them encrypted in Variables.dat and reading them back.
 * Client joins the game with a Wire, which hears and scripts requests, and a log of reported
 * events. ABTestClient gives a test one that is already configured, whereas Launch plays a whole
 * life of the game, so that two in a row show what outlasts a restart. The last tests turn to the
 * backend: how it picks variants, versions and payloads.
 */
#include "game/abtest/Experiment.h"

#include <fmt/format.h>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/content/Content.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/abtest/Constants.h"
#include "game/abtest/PayloadCoding.h"
#include "game/foundation/constants/Server.h"
#include "tests/game/Await.h"
#include "tests/game/Wire.h"

namespace {

using ABTestSDK::VariableDetails;

constexpr auto SignIn = "/experiments/auth/signIn", Batch = "/experiments/user-experiment/v4/all",
               SetUId = "/experiments/user/setUId";
// In milliseconds, the unit of the fetch interval, of Wait and of the timestamps given to the
// client.
constexpr int64_t Minute = 60'000, Hour = 60 * Minute;

// The client alone, with a service that runs two small experiments.
struct Client {
    Game& game;
    Wire wire;
    ABTestSDK::Experiment& sdk = ABTestSDK::ABTestManager::Instance();
    std::vector<EventProperties> logged;

    explicit Client(Game& in) : game(in) {
        // With an interval of zero, what was just fetched doesn't count as fresh, so a test can
        // fetch again and again without moving the clock.
        ABTestSDK::ABTestManager::SetFetchInterval(0);
        sdk.OnLogEvent.Add([this](const std::string&, const EventProperties& says) { logged.push_back(says); });
        // Only red has a weight, so a player gets blue through the campaign or by force, not by
        // chance. Red's hue is 0 in version 2 but 10 in version 1, which shows which version was
        // served.
        Define("colour", R"({"id": 9001, "version": 2,
            "variants": [{"id": 1, "name": "red", "weight": 1, "value": {"hue": 0}}, {"id": 2, "name": "blue", "value": {"hue": 240}}],
            "segments": [{"id": 5, "campaign": "sea", "variant": "blue"}],
            "older": [{"version": 1, "variants": [{"id": 1, "name": "red", "value": {"hue": 10}}]}]})");
        Define("size", R"({"id": 9002, "version": 1, "variants": [{"id": 7, "name": "big", "weight": 1, "value": 99}]})");
    }

    void Define(const char* slug, std::string_view definition) { game.Backend().AddExperiment(slug, Json::Parse(definition)); }
    bool Configure() { return Await(game, sdk.Configure(Constants::ABTestAppId(), Constants::ABTestId())); }
    // An entry holds the slug, the latest version the app knows, the variant ids it knows and,
    // optionally, default files in the order of those ids.
    bool Fetch(std::vector<ABTestSDK::GetVariableRequestV2> entries = {{"colour", 2, {1, 2}}, {"size", 1, {7}}}) {
        return Await(game, sdk.GetAllVariablesAsync({std::move(entries)}, false, false));
    }
    // A variable that isn't held yet is asked of the service, so this can stand in for a first
    // fetch. Offline, such a variable comes back as null.
    Shared<VariableDetails> Held(const char* slug) { return Await(game, sdk.GetLocalVariableAsync(slug)); }

    void AnswerBatch(std::string_view variables) {
        // Batch replies are encrypted, so a handwritten one has to be as well. It serves a single
        // request; after that the backend answers again.
        wire.AnswerNext(Batch, ABTestSDK::EncryptionManager::Encrypt(
                                   fmt::format(R"({{"Success": true, "VariablesDetails": {{"variables": {}}}}})", variables)));
    }
    // Time passes on the device, and the game's probe tells of it.
    void Wait(int64_t milliseconds) {
        // The time is told before each step, so the client learns of it in rounds of ten seconds:
        // Wait(20 * Minute) makes 120 of them.
        for (int64_t passed = 0; passed < milliseconds; passed += 10'000) {
            sdk.HandleServerTimestampChanged(Device::UtcNow().ToUnixMilliseconds());
            Engine::Step(10);
        }
        // Gives a request that began in the last round a moment to be answered.
        game.Pass(0.1);
    }
};

// The order of the members matters: client keeps a reference to game, and sdk and wire refer into
// client. SetUp has already signed in once, so counts of sign-ins in the tests start from one.
struct ABTestClient : testing::Test {
    Game game{""};
    Client client{game};
    ABTestSDK::Experiment& sdk = client.sdk;
    Wire& wire = client.wire;

    void SetUp() override { ASSERT_TRUE(client.Configure()); }
};

// The client, with its wire and its log, ends with each life, while files and preferences stay for
// the next Launch.
void Launch(const std::function<void(Client&)>& life) {
    Game::Live(
        [&](Game& game) {
            Client client(game);
            life(client);
        },
        "");
}

// Throws when there is no file, so a test that reads it also proves that it was written.
Json OnFile() { return Json::Parse(ABTestSDK::EncryptionManager::Decrypt(Files::Read("Variables.dat").value())); }

}

TEST(ABTestLaunches, TheFirstSignsInAndFetchesAndTheNextStartsOfflineFromTheFile) {
    Launch([](Client& client) {
        // Until the first sign-in the instance id is made up on the device. The service then gives
        // another in its place, and hasServerSetIId tells later sign-ins that this has happened.
        const std::string madeUp = client.sdk.GetAllPlayerPrefs().UniqueInstanceId;
        EXPECT_TRUE(madeUp.starts_with(Device::Facts().Id + "-"));
        ASSERT_TRUE(client.Configure());
        EXPECT_EQ(client.wire.LastBody(SignIn), Json::Object({{"bundleId", Constants::App::PROD_BUNDLE_ID},
                                                              {"clientId", Constants::ABTestId()},
                                                              {"clientAppId", Constants::ABTestAppId()},
                                                              {"iid", madeUp},
                                                              {"hasServerSetIId", false}}));
        EXPECT_NE(client.sdk.GetAllPlayerPrefs().UniqueInstanceId, madeUp);
        Preferences::SetText("assigned", client.sdk.GetAllPlayerPrefs().UniqueInstanceId);

        ASSERT_TRUE(client.Fetch({{"colour", 2, {1, 2}}}));
        // Nothing is held yet, so the ids are null and the version sent is the app's own, 2.
        EXPECT_EQ(client.wire.LastBody(Batch), Json::Parse(R"({"uId": null, "appVersion": "1.80", "enforceVersionCheck": true,
            "shouldRefresh": true, "shouldRefreshSegment": false, "variables": [{"slug": "colour", "id": null, "variantId": null,
            "version": 2, "segmentId": null, "segmentVersion": null, "segmentVariantId": null}]})"));
        // The value is kept as text even when it is an object, hence the escaped quotes.
        EXPECT_EQ(OnFile(), Json::Parse(R"([{"Status": "ASSIGNED", "Version": 2, "VariantId": 1, "VariantName": "red", "Id": 9001,
            "Slug": "colour", "Value": "{\"hue\":0}", "ValueEncoding": null, "Type": "JSON", "Message": null, "IsLocalVersion": null,
            "SegmentId": null, "SegmentVersion": null, "SegmentVariantId": null}])"));
    });
    Launch([](Client& client) {
        // The token from the first launch lets Configure succeed without a network. The fetch
        // fails, yet colour still comes from the file; size was never fetched, so there is nothing
        // to give.
        Device::SetInternet(false);
        EXPECT_TRUE(client.Configure());
        EXPECT_FALSE(client.Fetch());
        EXPECT_EQ(client.Held("colour")->Value, R"({"hue":0})");
        EXPECT_EQ(Await(client.game, client.sdk.GetVariableAsync("colour", 2, true))->VariantName, "red");
        EXPECT_FALSE(client.Held("size"));

        Device::SetInternet(true);
        // Configure sent no sign-in in this life, and the wire is new. Refusing one batch brings
        // about the sign-in whose body is checked below.
        client.game.Backend().Misbehave({.Path = Batch, .Status = 401});
        EXPECT_TRUE(client.Fetch());
        EXPECT_EQ(client.wire.LastBody(SignIn)["hasServerSetIId"], true);
        EXPECT_EQ(client.sdk.GetAllPlayerPrefs().UniqueInstanceId, Preferences::GetText("assigned"));
    });
}

TEST(ABTestLaunches, ASignInWithoutATokenIsNone) {
    Launch([](Client& client) {
        // An empty token makes Configure return false, whereas a reply without AuthData makes it
        // throw.
        client.wire.AnswerNext(SignIn, R"({"success": true, "AuthData": {"token": ""}})");
        EXPECT_FALSE(client.Configure());
        client.wire.AnswerNext(SignIn, R"({"success": true})");
        EXPECT_ANY_THROW(client.Configure());
        EXPECT_ANY_THROW(Await(client.game, client.sdk.Configure("another app", Constants::ABTestId())));
        Preferences::SetText("first", client.sdk.GetAllPlayerPrefs().UniqueInstanceId);
    });
    // An id that no sign-in has confirmed isn't kept, so the next launch makes up a new one.
    Launch([](Client& client) { EXPECT_NE(client.sdk.GetAllPlayerPrefs().UniqueInstanceId, Preferences::GetText("first")); });
}

TEST(ABTestLaunches, APlayerWhoWasAssignedWithoutAnIdIsNamedUntilTheServiceTakesIt) {
    Launch([](Client& client) {
        client.Configure();
        // Size is assigned here while the player has no name. Naming the player afterwards
        // succeeds without a request; the request goes out in the next life.
        client.Held("size");
        EXPECT_TRUE(Await(client.game, client.sdk.SetUIdAsync("ANNA")));
        EXPECT_EQ(client.wire.Count(SetUId), 0);
    });
    Launch([](Client& client) {
        // Of the three calls the first is refused, the second is taken and the third finds nothing
        // left to tell, which makes two requests.
        client.wire.AnswerNext(SetUId, R"({"success": false, "networkCallData": {"message": "no"}})");
        EXPECT_FALSE(Await(client.game, client.sdk.SetUIdAsync("ANNA")));
        EXPECT_TRUE(Await(client.game, client.sdk.SetUIdAsync("ANNA")));
        EXPECT_TRUE(Await(client.game, client.sdk.SetUIdAsync("ANNA")));
        EXPECT_EQ(client.wire.Count(SetUId), 2);
        EXPECT_EQ(client.wire.LastBody(SetUId).Text(), R"({"uId":"ANNA"})");

        // The same id is sent just once, however often it is set.
        for (int twice = 0; twice < 2; ++twice) Await(client.game, client.sdk.SetAnalyticsIId("iid"));
        EXPECT_EQ(client.wire.Count("/user/setIId"), 1);
    });
}

TEST(ABTestLaunches, ADamagedFileCountsAsEmpty) {
    Launch([](Client&) { Files::Write("Variables.dat", "\x01 nothing of use"); });
    Launch([](Client& client) {
        client.Configure();
        // Nothing can be read from the file, so size is fetched anew and the file is written again
        // with that one variable.
        EXPECT_EQ(client.Held("size")->Value, "99");
        EXPECT_EQ(OnFile().Count(), 1);
    });
}

TEST_F(ABTestClient, EachRequestIsRepeatedOnceAfterARefusedTokenAndReported) {
    // The first refusal leads to a new sign-in and a repeat. The repeat is refused too, and the
    // client gives up after two batches.
    game.Backend().Misbehave({.Path = Batch, .Times = 2, .Status = 401});
    EXPECT_FALSE(client.Fetch());
    EXPECT_EQ(wire.Count(Batch), 2);

    client.logged.clear();
    game.Backend().Misbehave({.Path = Batch, .Status = 401});
    EXPECT_TRUE(client.Fetch());
    std::string steps;
    for (const EventProperties& says : client.logged) steps += *says.phylum + " " + *says.analyticsClass + "\n";
    // The repeat is announced before the new sign-in, so the sign-in's two events stand between
    // the second "initiated" and its "success".
    EXPECT_EQ(steps,
              "/user-experiment/v4/all initiated\n/user-experiment/v4/all failed\n/user-experiment/v4/all initiated\n"
              "/auth/signIn initiated\n/auth/signIn success\n/user-experiment/v4/all success\n");
    EXPECT_EQ(client.logged[1].kingdom, "ABTestSDK.PostJsonAsync");
    EXPECT_EQ(client.logged[1].order, "HTTP/1.1 401 Unauthorized");
    EXPECT_EQ(Wire::Header(wire.Requests(Batch).back(), "Authorization"), "Bearer " + sdk.GetAllPlayerPrefs().Token);

    // Neither a server error nor an unreadable answer leads to another sign-in. The three are the
    // one in SetUp and one for each fetch above that met a 401.
    game.Backend().Misbehave({.Path = Batch, .Status = 500});
    EXPECT_FALSE(client.Fetch());
    game.Backend().Misbehave({.Path = Batch, .Nonsense = true});
    EXPECT_FALSE(client.Fetch());
    EXPECT_EQ(wire.Count(SignIn), 3);
}

TEST_F(ABTestClient, RequestsSideBySideShareOneSignIn) {
    // Both requests go out with a token that is no longer good, yet they cause one new sign-in
    // between them: one in SetUp and one here make two.
    auto identity = sdk.GetAllPlayerPrefs();
    identity.Token = "expired";
    sdk.SetAllPlayerPrefs(identity);
    Await(game, All(sdk.GetLocalVariableAsync("colour"), sdk.GetLocalVariableAsync("size")));
    EXPECT_EQ(wire.Count(SignIn), 2);
    EXPECT_EQ(OnFile().Count(), 2);
}

TEST_F(ABTestClient, ABatchTellsWhatIsHeld) {
    // From here on colour is held as variant 2 of version 5.
    client.AnswerBatch(R"([{"slug": "colour", "id": 9001, "version": 5, "variantId": 2, "value": "1", "segmentId": 4}])");
    client.Fetch();
    const auto versionSent = [&](std::vector<int> known) {
        // The empty answer leaves what is held as it was, so the calls can be compared.
        wire.AnswerNext(Batch, "");
        client.Fetch({{"colour", 3, known}});
        return wire.LastBody(Batch)["variables"][0]["version"].AsInt();
    };
    // The held version 5 is sent when the app knows the held variant 2. If it knows only variant
    // 1, its own version 3 is sent instead. A refresh is asked for once something in the batch
    // isn't held, as size below.
    EXPECT_EQ(versionSent({1, 2}), 5);
    EXPECT_EQ(versionSent({1}), 3);
    EXPECT_EQ(wire.LastBody(Batch)["variables"][0]["segmentId"], 4);
    EXPECT_EQ(wire.LastBody(Batch)["shouldRefresh"], false);
    client.Fetch();
    EXPECT_EQ(wire.LastBody(Batch)["shouldRefresh"], true) << "one of them isn't held";
}

TEST_F(ABTestClient, AValueThatIsLeftOutComesFromTheDevice) {
    const std::string first = "ABTestDefaults/save_file", second = "ABTestDefaults/game_store_control";
    const struct {
        const char* answer;
        int latestVersion;
        std::vector<std::string> defaults;
        std::optional<std::string> value;
        // A held value serves if it is of the same variant and the app knows no later version.
        // Otherwise the default file at the variant's place among the known ids is read: variant 2
        // of {1, 2} takes the second. With too few defaults there is no value and no local mark;
        // with a missing file there is no value, but the mark is set. A null variant leaves the
        // held value alone.
        std::optional<bool> isLocal;
    } cases[] = {
        {R"("variantId": 1)", 2, {first, second}, R"({"hue":0})", true},
        {R"("variantId": 1, "value": "bm8gZ3ppcA==", "valueEncoding": "gzip")", 2, {}, R"({"hue":0})", true},
        {R"("variantId": 1)", 3, {first, second}, Content::Read(first + ".json"), true},
        {R"("variantId": 2)", 2, {first, second}, Content::Read(second + ".json"), true},
        {R"("variantId": 2)", 2, {first}, {}, {}},
        {R"("variantId": 2)", 2, {first, "missing"}, {}, true},
        {R"("variantId": null)", 2, {first, second}, R"({"hue":0})", {}},
    };
    for (const auto& [answer, latestVersion, defaults, value, isLocal] : cases) {
        // Puts red of version 2 back before each case, so that no case builds on the one before.
        client.Fetch();
        client.AnswerBatch(
            fmt::format(R"([{{"slug": "colour", "version": 2, {}}}])", answer));  // the only one, and not the first
        EXPECT_TRUE(client.Fetch({{"size", 1, {7}}, {"colour", latestVersion, {1, 2}, defaults}}));
        EXPECT_EQ(client.Held("colour")->Value, value) << answer;
        EXPECT_EQ(client.Held("colour")->IsLocalVersion, isLocal) << answer;
    }
}

TEST_F(ABTestClient, NewVariablesMergeIntoTheFileAndSurviveAFailedWrite) {
    client.AnswerBatch(R"([{"slug": "A", "value": "1"}, {"slug": "B", "value": "1"}, {"slug": "C", "value": "1"}])");
    client.Fetch();
    // The later of the two B entries wins, and the null and the entry without a slug are dropped.
    // A and C aren't in this answer and keep their values.
    client.AnswerBatch(
        R"([{"slug": "B", "value": "2"}, {"slug": "B", "value": "3"}, null, {"value": "4"}, {"slug": "D", "value": "5"}])");
    client.Fetch();
    std::string held;
    const Json file = OnFile();
    for (const Json& variable : file.Items()) held += variable["Slug"].AsText() + variable["Value"].AsText();
    EXPECT_EQ(held, "A1B3D5C1");

    Files::Delete("Variables.dat");
    // A folder in the file's place makes the write fail. The fetch still succeeds, the failure is
    // reported and the variables are held in memory. Once the folder is gone, the next fetch
    // writes all six: A, B, C, D, colour and size.
    Files::MakeFolder("Variables.dat");
    EXPECT_TRUE(client.Fetch());
    EXPECT_EQ(client.logged.back().kingdom, "ABTestSDK.StoreVariables");
    EXPECT_EQ(client.Held("size")->Value, "99");
    Files::DeleteFolder("Variables.dat");
    client.Fetch();
    EXPECT_EQ(OnFile().Count(), 6);
}

TEST_F(ABTestClient, WhatIsFreshIsNotFetchedAgain) {
    ABTestSDK::ABTestManager::SetFetchInterval(Hour);
    const int64_t start = Device::UtcNow().ToUnixMilliseconds();
    sdk.HandleServerTimestampChanged(start);
    client.Fetch();
    game.Backend().ReplacePayload("size", "100");

    // Exactly an hour after the fetch, size is still fresh and stays 99, although the service has
    // 100 by now. One millisecond more makes it stale.
    sdk.HandleServerTimestampChanged(start + Hour);
    EXPECT_TRUE(client.Fetch());
    EXPECT_EQ(Await(game, sdk.GetVariableAsync("size", 1, false))->Value, "99");
    EXPECT_EQ(wire.Count(Batch), 1);

    sdk.HandleServerTimestampChanged(start + Hour + 1);
    EXPECT_EQ(Await(game, sdk.GetVariableAsync("size", 1, false))->Value, "100");
    client.Fetch();
    EXPECT_EQ(wire.Count(Batch), 2);
}

TEST_F(ABTestClient, ItRefreshesEveryHourAlsoAcrossAPause) {
    sdk.HandleOnlineStatusChanged(true);
    client.Held("size");
    client.Fetch({{"colour", 2, {1, 2}}});
    client.Configure();  // with a token, as on a later launch
    game.Backend().ForceVariant("colour", "blue");

    // Twenty and 35 minutes make 55, too few for a refresh even with the pause between them; ten
    // more pass the hour. The fetch interval is zero here, so the hour is the refresh's own.
    client.Wait(20 * Minute);
    game.BeAway(0);
    client.Wait(35 * Minute);
    EXPECT_EQ(wire.Count(Batch), 1);
    client.Wait(10 * Minute);
    EXPECT_EQ(client.Held("colour")->VariantName, "blue");
    EXPECT_EQ(wire.LastBody(Batch)["variables"].Count(), 1) << "the last batch asked for no other";
    EXPECT_EQ(wire.LastBody(Batch)["enforceVersionCheck"], false);

    // No refresh happens offline, even after 70 minutes. It is made up for within six minutes of
    // being online again, and since its answer has no value, the held one of blue stays.
    sdk.HandleOnlineStatusChanged(false);
    client.Wait(70 * Minute);
    EXPECT_EQ(wire.Count(Batch), 2);
    sdk.HandleOnlineStatusChanged(true);
    client.AnswerBatch(R"([{"slug": "colour", "variantId": 1}])");
    client.Wait(6 * Minute);
    EXPECT_EQ(wire.Count(Batch), 3);
    EXPECT_EQ(client.Held("colour")->Value, R"({"hue":240})");

    // After an absence in which the hour ran out, the refresh comes right on the return.
    sdk.HandleServerTimestampChanged(Device::UtcNow().AddHours(2).ToUnixMilliseconds());
    game.BeAway(2);
    game.Pass(0.1);
    EXPECT_EQ(wire.Count(Batch), 4);
}

TEST_F(ABTestClient, AnIdentityOutlivesAWipeButNotAReset) {
    Await(game, sdk.SetUIdAsync("ANNA"));
    client.Fetch();
    const auto identity = sdk.GetAllPlayerPrefs();
    Preferences::DeleteAll();
    sdk.SetAllPlayerPrefs(identity);
    EXPECT_EQ(sdk.GetAllPlayerPrefs(), identity);

    Files::DeleteFolder("");
    // Reset empties the identity, token included. The fetch below therefore signs in by itself, as
    // a new player with another made-up id.
    sdk.Reset();
    EXPECT_EQ(sdk.GetAllPlayerPrefs(), ABTestSDK::PlayerPrefsData{});
    EXPECT_TRUE(client.Fetch());
    EXPECT_TRUE(wire.LastBody(Batch)["uId"].IsNull());
    EXPECT_EQ(wire.LastBody(SignIn)["hasServerSetIId"], false);
    EXPECT_NE(sdk.GetAllPlayerPrefs().UniqueInstanceId, identity.UniqueInstanceId);
    EXPECT_EQ(OnFile().Count(), 2);
}

// ---- The service ----

TEST_F(ABTestClient, ACampaignPutsThePlayerIntoItsSegment) {
    Await(game, sdk.SetUIdAsync("ANNA"));
    // No segment has the campaign "mountains", so nothing changes and the code is 200. The
    // campaign "sea" belongs to segment 5 of colour, which gives 201 and moves the player to blue,
    // a variant without weight.
    EXPECT_EQ(Await(game, sdk.ValidateUserInstallCampaign("BERT", "mountains"))->Code, 200);
    const auto answer = Await(game, sdk.ValidateUserInstallCampaign("ANNA", "sea"));
    EXPECT_EQ(answer->Code, 201);
    EXPECT_EQ(answer->Data->SegmentId, "5");
    EXPECT_EQ(client.Held("colour")->VariantName, "blue");
    EXPECT_EQ(client.Held("colour")->SegmentId, 5);
}

TEST_F(ABTestClient, ARunningEventGetsTheVersionItBeganOn) {
    // An entry is the experiment, the variant and the version. Version 8 of colour doesn't exist
    // and is left out, so two of the three come back, and nothing is written to the file.
    const auto variables = Await(game, sdk.GetAllVariablesOfVersionAsync({{9001, 1, 1}, {9001, 1, 8}, {9002, 7, 1}}));
    ASSERT_EQ(variables->Count(), 2);
    EXPECT_EQ((*variables)[0]->Value, R"({"hue":10})");
    EXPECT_EQ((*variables)[1]->Slug, "size");
    EXPECT_FALSE(Files::Exists("Variables.dat"));
}

TEST_F(ABTestClient, VariantsAreSharedOutByWeightAndStick) {
    const auto define = [&](int first, int second) {
        client.Define("coin", fmt::format(R"({{"id": 9003, "variants": [{{"id": 1, "name": "h", "weight": {}, "value": 1}},
                                              {{"id": 2, "name": "t", "weight": {}, "value": 2}}]}})",
                                          first, second));
    };
    const auto tosses = [&] {
        std::string all;
        for (int player = 0; player < 24; ++player) {
            // Without the file and under another user id, each player has to be assigned by the
            // service.
            Files::Delete("Variables.dat");
            auto identity = sdk.GetAllPlayerPrefs();
            identity.UId = std::to_string(player);
            sdk.SetAllPlayerPrefs(identity);
            all += client.Held("coin")->VariantName;
        }
        return all;
    };
    define(1, 1);
    const std::string first = tosses();
    EXPECT_NEAR(std::ranges::count(first, 'h'), 12, 6);
    // New weights don't move players who already have a variant, unless its weight falls to 0:
    // then all 24 change to the other.
    define(1000, 1);
    EXPECT_EQ(tosses(), first);
    define(0, 1);
    EXPECT_EQ(tosses(), std::string(24, 't'));
}

TEST_F(ABTestClient, APayloadComesFromAFileAndTravelsPacked) {
    client.Define("config", R"({"id": 9004, "variants": [
        {"id": 1, "name": "whole", "weight": 1, "file": "content/ABTestDefaults/remote_config.json", "patch": {"Extra": 1}},
        {"id": 2, "name": "part", "file": "content/settings.json", "member": "internal_build"}]})");
    // This patch comes on top of the variant's own, so the payload is the file's content with both
    // Extra and More.
    game.Backend().PatchPayload("config", Json::Object({{"More", 2}}));
    Json expected = Json::Parse(*Content::Read("ABTestDefaults/remote_config.json"));
    expected.Set("Extra", 1);
    expected.Set("More", 2);
    EXPECT_TRUE(Json::Parse(*client.Held("config")->Value) == expected);
    EXPECT_EQ(client.Held("config")->ValueEncoding, "");
    // The client gives null for an unknown slug, while the backend throws for an unknown slug or
    // variant.
    EXPECT_FALSE(client.Held("unknown"));
    EXPECT_ANY_THROW(game.Backend().ForceVariant("config", "unknown"));
    EXPECT_ANY_THROW(game.Backend().ForceVariant("unknown", "whole"));
}
