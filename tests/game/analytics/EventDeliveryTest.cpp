#include <unistd.h>

#include <numeric>
#include <random>
#include <set>
#include <thread>

#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/motion/Tween.h"
#include "engine/time/Workers.h"
#include "engine/ui/Button.h"
#include "game/analytics/sdk/DeviceManager.h"
#include "game/analytics/sdk/NetworkService.h"
#include "game/foundation/constants/Server.h"
#include "tests/game/analytics/Reporting.h"

namespace {

struct EventDelivery : testing::Test {
    Game game{""};
    Reporting sdk{game};
};

std::vector<int> Numbers(const std::vector<Json>& events) {
    std::vector<int> numbers;
    for (const Json& event : events) numbers.push_back(event["properties"]["value"].AsInt());
    return numbers;
}

// Each life stores events, meets some trouble in the middle of its uploads and is killed a few frames later.
void LiveThroughTrouble(int lives) {
    constexpr int EventsPerLife = 30;
    for (int life = 0; life < lives; ++life)
        Reporting::Launch([life](Reporting& sdk) {
            using enum Server::Cut;
            const Server::Trouble troubles[] = {{.Connection = After},  {.Connection = Before}, {.Nonsense = true},
                                                {.Connection = During}, {.Status = 401},        {.Status = 500}};
            std::mt19937 chance(life);
            Server::Trouble trouble = troubles[life % std::size(troubles)];
            trouble.Path = Reporting::Upload;
            trouble.Times = 1 + chance() % 3;
            sdk.game.Backend().Misbehave(trouble);
            for (int i = 0; i < EventsPerLife; ++i) {
                AnalyticsSDK::LogActivityEvent("step", {.value = life * EventsPerLife + i}, chance() % 8 == 0, chance() % 4 == 0);
                if (chance() % 3 == 0) sdk.game.Pass(0);
            }
            AnalyticsSDK::WriteEventsNow();
            AnalyticsSDK::SendEventsToServer(false);
            // No frame waits for the other threads now: the kill finds them wherever they are.
            for (int turns = chance() % 12; turns > 0; --turns) {
                usleep(500);
                Workers::RunQueued();
            }
        });
    Reporting::Launch([lives](Reporting& sdk) {
        sdk.Send();
        std::vector<int> all(lives * EventsPerLife), arrived = Numbers(sdk.Arrived("step"));
        std::iota(all.begin(), all.end(), 0);
        std::ranges::sort(arrived);
        EXPECT_EQ(arrived, all);
        EXPECT_TRUE(Reporting::EventFiles().empty());
    });
}

}

TEST(EventLaunches, StoredEventsArriveExactlyOnceInSpiteOfKillsAndCutConnections) { LiveThroughTrouble(6); }
TEST(LongEventLaunches, StoredEventsArriveExactlyOnceOverManyLives) { LiveThroughTrouble(150); }

TEST(EventLaunches, TheFirstSignsInAndLaterOnesKeepItsIdentity) {
    Reporting::Launch([](Reporting& sdk) {
        const Json body = sdk.wire.LastBody(Reporting::SignIn);
        EXPECT_EQ(body["platformId"], -1);
        EXPECT_EQ(body["clientAppId"], Constants::AnalyticsKey());
        EXPECT_TRUE(body["iid"].AsText().starts_with(Device::Facts().Id + "-"));
        EXPECT_EQ(body["hasServerSetIId"], false);
        EXPECT_EQ(body["deviceInfo"].Count(), 35);
        EXPECT_EQ(body["deviceInfo"]["id"], Device::Facts().Id);
        EXPECT_TRUE(body["deviceInfo"].Has("graphicsDeviceID"));
        EXPECT_EQ(body["appInfo"].Text(),
                  R"({"bundleId":"com.hollowmint.apps.dozarodev","installSource":null,"appVersion":"1.80"})");
        EXPECT_NE(AnalyticsSDK::GetInstallationId(), body["iid"].AsText());
        Reporting::Log("hello");
        sdk.Send();
    });
    Reporting::Launch([](Reporting& sdk) {
        EXPECT_EQ(sdk.wire.Count(Reporting::SignIn), 0);
        const auto identity = AnalyticsSDK::GetAllPlayerPrefs();
        Preferences::DeleteAll();
        AnalyticsSDK::SetAllPlayerPrefs(identity);
        EXPECT_EQ(AnalyticsSDK::GetAllPlayerPrefs(), identity);

        AnalyticsSDK::LogoutUser();
        sdk.game.Pass(0.1);
        EXPECT_EQ(sdk.wire.Requests("/user/logout").at(0).Body, "{}");
        Reporting::Log("hello");
        sdk.Send();
        EXPECT_EQ(sdk.wire.Count(Reporting::SignIn), 1) << "the service no longer knew the token";

        AnalyticsSDK::Reset();
        Reporting::Log("hello");
        sdk.Send();
        const auto events = sdk.Arrived();
        ASSERT_EQ(events.size(), 3u);
        EXPECT_EQ(events[0]["sessionId"], 1);
        EXPECT_EQ(events[1]["sessionId"], 2);
        EXPECT_EQ(events[1]["iid"], events[0]["iid"]);
        EXPECT_NE(events[2]["iid"], events[0]["iid"]);
    });
}

TEST(EventLaunches, AChangedDeviceIsReportedOnce) {
    const struct {
        const char* system;
        std::optional<std::string> advertisingId, limit;
        size_t reports;
    } launches[] = {{"13", "ad", "false", 0}, {"14", "ad", "false", 1}, {"14", "ad", "true", 1},
                    {"14", {}, "true", 2},    {"14", {}, "false", 3},   {"14", {}, "false", 3}};
    for (const auto& launch : launches)
        Reporting::Launch(
            [&](Reporting& sdk) {
                sdk.Send();
                const auto updates = sdk.Arrived("DEVICE_UPDATE_EVENT");
                ASSERT_EQ(updates.size(), launch.reports);
                if (updates.empty()) return;
                EXPECT_EQ(updates[0]["deviceInfo"]["operatingSystem"], "14");
                EXPECT_EQ(updates[0]["deviceInfo"].Count(), 36);
                EXPECT_EQ(updates[0]["clientId"], 0);
            },
            [&] {
                DeviceFacts facts = Device::Facts();
                facts.OperatingSystem = launch.system;
                Device::Change(facts);
                Hardware::Change(
                    {.Platform = "Android", .AdvertisingId = launch.advertisingId, .IsAdTrackingLimited = launch.limit});
            });
}

TEST_F(EventDelivery, EachKindIsStampedStoredAndSent) {
    Device::SetTimeZone("CET-1CEST");
    const int64_t now = Device::UtcNow().ToUnixMilliseconds();
    AnalyticsSDK::LogActivityEventWithLevel("tap", {.kingdom = "k", .analyticsClass = "c", .value = 0, .value2 = 0.5f}, 12, 3);
    AnalyticsSDK::LogEconomyEventWithLevel("buy", "coins", "spend", {}, 13, 1);
    AnalyticsSDK::LogSocialEvent("wave", "BERT", {});
    EXPECT_TRUE(sdk.EventFiles().empty());
    sdk.Drain();
    EXPECT_EQ(sdk.Stored(0)[1].Count(), 17) << "an economy event has a shorter form";
    EXPECT_TRUE(sdk.Arrived().empty());

    AnalyticsSDK::SetUId("ANNA");
    AnalyticsSDK::SetUserProperties("stars", 12);
    AnalyticsSDK::LogInstallAttributesEvent({{"Campaign", "sea"}});
    EXPECT_ANY_THROW(AnalyticsSDK::SetUserProperties("nothing", nullptr));
    sdk.Drain();
    const HttpRequest request = sdk.wire.Requests(Reporting::Upload).at(0);
    EXPECT_EQ(Wire::Header(request, "Content-Encoding"), "gzip");
    const Json body = Wire::Body(request), &events = body["events"];
    ASSERT_EQ(events.Count(), 6);

    Json expected = Json::Parse(R"({"online": true, "deviceTimezone": "CET", "sessionId": 1, "appVersion": "1.80",
        "platform": "Unknown", "clientId": -1, "clientOrder": 1, "type": "ACTIVITY_EVENT", "eventName": "tap", "key": null,
        "value": null, "uId": null, "uId2": null, "transaction": null, "currency": null, "deviceInfo": null,
        "installAtrributionInfo": null, "level": 12, "attemptNumber": 3, "properties": {"kingdom": "k", "phylum": null, "class": "c",
        "order": null, "family": null, "value": 0, "value2": 0.5, "value3": null, "totalValue": null, "platform": null}})");
    expected.Set("deviceTimeStamp", now);
    expected.Set("batchId", body["batchId"]);
    expected.Set("id", events[0]["id"]);
    EXPECT_TRUE(events[0] == expected) << events[0].Text();
    EXPECT_EQ(events[0]["id"].AsText().size(), Device::Facts().Id.size() + 37);

    const char* own[] = {
        R"({"type": "ECONOMY_EVENT", "currency": "coins", "transaction": "spend", "level": 13, "clientOrder": 2})",
        R"({"type": "SOCIAL_EVENT", "uId2": "BERT", "eventName": "wave"})",
        R"({"type": "SET_UID_EVENT", "uId": "ANNA", "eventName": null})",
        R"({"type": "SET_USER_PROPERTY_EVENT", "key": "stars", "value": "12"})",
        R"({"eventName": "INSTALL_ATTRIBUTION_EVENT", "installAtrributionInfo": {"campaign": "sea"}})"};
    for (int i = 1; const char* text : own) {
        const Json members = Json::Parse(text);
        for (const auto& [name, value] : members.Members()) EXPECT_EQ(events[i][name].Text(), value.Text()) << text;
        EXPECT_EQ(events[i++].Count(), 23);
    }
    EXPECT_EQ(sdk.Arrived().size(), 6u);
    EXPECT_TRUE(sdk.EventFiles().empty());
}

TEST_F(EventDelivery, OrdinaryEventsWaitThreeMinutesAndOfflineLonger) {
    const auto logAfter = [&](double seconds) {
        Engine::Step(seconds);
        Reporting::Log("step");
        sdk.Drain();
    };
    logAfter(0);
    logAfter(170);
    EXPECT_EQ(sdk.wire.Count(Reporting::Upload), 0);
    logAfter(10);
    EXPECT_EQ(sdk.Arrived().size(), 3u);

    NetworkData::SetIsOnline(false);
    Reporting::Log("urgent", 0, true);
    sdk.Drain();
    AnalyticsSDK::SendEventsToServer(false);
    AnalyticsSDK::SendEventsToServerAsync();
    game.Backend().Misbehave({.Path = "/analytics", .Status = 503});
    sdk.Send();
    EXPECT_EQ(sdk.wire.Count(Reporting::Upload), 1);
    sdk.Send();  // its own look finds the service
    EXPECT_EQ(sdk.Arrived("urgent").at(0)["online"], false);
}

TEST_F(EventDelivery, AFullFileIsFollowedByANewOneAndARefusedOneHoldsUpNoOther) {
    for (int file = 0; file < 3; ++file) {
        for (int i = 0; i < 200; ++i) Reporting::Log("step", file);
        AnalyticsSDK::WriteEventsNow();  // all within one millisecond
    }
    ASSERT_EQ(sdk.EventFiles().Count(), 3);
    EXPECT_NE(sdk.Stored(0)[0]["batchId"], sdk.Stored(1)[0]["batchId"]);

    sdk.wire.AnswerNext(Reporting::Upload, R"({"success": false, "data": {"message": "later"}})");
    sdk.Send();
    EXPECT_EQ(sdk.EventFiles().Count(), 1);
    sdk.Send();
    const std::vector<int> files = Numbers(sdk.Arrived());
    ASSERT_EQ(files.size(), 600u);
    EXPECT_EQ((std::vector{files[0], files[200], files[400]}), (std::vector{1, 2, 0}));
}

TEST_F(EventDelivery, EventsAreStoredWhileAnUploadHangsAndFollowIt) {
    sdk.wire.AnswerNext(Reporting::Upload, R"({"success": true})", 8);
    Reporting::Log("first", 0, true);
    sdk.Drain();
    Reporting::Log("second", 0, true);
    sdk.Drain();
    ASSERT_EQ(sdk.EventFiles().Count(), 2);
    EXPECT_EQ(sdk.Stored(1)[0]["eventName"], "second");
    AnalyticsSDK::SendEventsToServer(false);  // gives up: one is under way
    game.Pass(1);
    EXPECT_EQ(sdk.wire.Count(Reporting::Upload), 1);
    game.Pass(6);
    EXPECT_EQ(sdk.Arrived("second").size(), 1u);
    EXPECT_TRUE(sdk.EventFiles().empty());
}

TEST_F(EventDelivery, APauseWritesTheQueueAndEndsAnUploadAfterItsFile) {
    for (int i = 0; i < 200; ++i) Reporting::Log("early");
    sdk.Drain();
    Reporting::Log("late");
    sdk.wire.AnswerNext(Reporting::Upload, R"({"success": true})", 1);
    sdk.Send();
    Reporting::Log("last");
    Engine::Pause(true);
    EXPECT_EQ(sdk.Stored(1)[1]["eventName"], "last");
    Engine::Pause(false);
    game.Pass(1.5);
    EXPECT_EQ(sdk.wire.Count(Reporting::Upload), 1);
    sdk.Send();
    EXPECT_EQ(sdk.Arrived().size(), 2u);
}

TEST_F(EventDelivery, OnlyWhatIsBeyondRepairIsThrownAway) {
    Files::Write("Events/9999999999999.dat", "the newest, and nothing of use");
    Files::Write("Events/notes.txt", "mine");
    Files::Write("Events/3.json", R"([{"type": "ACTIVITY_EVENT", "id": "a", "batchId": "b", "eventName": "plain", "uId": "x"},
        {"type": "SESSION_EVENT", "id": "c"}, {"type": "DEVICE_UPDATE_EVENT", "id": "d", "properties": {"OSVersion": "9"}}])");
    Files::Write("Events/4.json", R"([{"type": "SET_UID_EVENT", "id": "without a batch"}])");
    ASSERT_EQ(symlink("/proc/self/mem", Files::FullPath("Events/5.dat").c_str()), 0);  // reading it is an error of the disk
    Reporting::Log("new");
    sdk.Send();

    const auto events = sdk.Arrived();
    ASSERT_EQ(events.size(), 3u);
    EXPECT_FALSE(events[0].Has("uId"));
    EXPECT_EQ(events[1]["properties"]["osVersion"], "9");
    EXPECT_EQ(events[2]["eventName"], "new");
    EXPECT_EQ(sdk.EventFiles(), (List<std::string>{"4.json", "5.dat", "notes.txt"}));
}

TEST_F(EventDelivery, AFileThatIsDamagedInTheMiddleSwallowsNoLaterEvents) {
    Reporting::Log("lost");
    sdk.Drain();
    const std::string path = "Events/" + sdk.EventFiles()[0];
    std::string bytes = *Files::Read(path);
    bytes.replace(64, 64, 64, 'x');  // it still deciphers, to a text between brackets
    Files::Write(path, bytes);

    Reporting::Log("later");
    sdk.Send();
    EXPECT_EQ(sdk.Arrived("later").size(), 1u);
    EXPECT_TRUE(sdk.EventFiles().empty());
}

TEST_F(EventDelivery, OddValuesSpoilNoFile) {
    AnalyticsSDK::LogActivityEvent("step", {.kingdom = "half a \xC3", .value = 1});
    AnalyticsSDK::LogActivityEvent("step", {.value = 2, .value2 = std::numeric_limits<float>::quiet_NaN()});
    sdk.Drain();
    Reporting::Log("step", 3);
    sdk.Send();
    EXPECT_EQ(Numbers(sdk.Arrived()), (std::vector{1, 2, 3}));
}

TEST_F(EventDelivery, ThreadsLogWhileFilesAreWrittenAndSent) {
    constexpr int Threads = 3, EventsEach = 100;
    {
        std::vector<std::jthread> others;
        for (int other = 0; other < Threads; ++other)
            others.emplace_back([] {
                for (int i = 0; i < EventsEach; ++i) AnalyticsSDK::LogActivityEvent("step", {}, i % 40 == 0, i % 25 == 0);
                AnalyticsSDK::WriteEventsNow();
            });
        AnalyticsSDK::Init();  // as each return to the first screen does
        sdk.Send();
    }
    game.Pass(1);
    sdk.Send();
    std::set<int> places;
    for (const Json& event : sdk.Arrived()) places.insert(event["clientOrder"].AsInt());
    EXPECT_EQ(std::ssize(places), Threads * EventsEach);
    EXPECT_EQ(sdk.Arrived().size(), places.size());
}

TEST_F(EventDelivery, TheCallsThatTheGameDoesNotMakeSpeakAsTheOthersDo) {
    HM::Tessary::DeviceManager device;
    HM::Tessary::NetworkService network(device);
    const std::string bearer = "Bearer " + AnalyticsSDK::GetAllPlayerPrefs().Token;
    const auto authenticate = [&](const char* answer) {
        sdk.wire.AnswerNext("/analytics/auth", answer);
        return Await(game, network.AuthenticateAsync("K", "A", "I", "B"));
    };

    const auto accepted = authenticate(R"({"success": true, "data": {"token": "T", "iId": null, "message": "welcome"}})");
    EXPECT_TRUE(accepted.IsSuccess && accepted.Token == "T" && !accepted.IId && accepted.Error.empty());
    const auto refused = authenticate(R"({"Data": {"token": "T", "iId": "J", "message": "no"}})");
    EXPECT_TRUE(!refused.IsSuccess && refused.Token == "T" && refused.IId == "J" && refused.Error == "no");
    EXPECT_ANY_THROW(authenticate("<html>"));
    const HttpRequest post = sdk.wire.Requests("/analytics/auth").at(0);
    EXPECT_EQ(post.Body, R"({"key":"K","appId":"A","instanceId":"I","bundleId":"B"})");
    EXPECT_EQ(Wire::Header(post, "Authorization"), bearer);

    EXPECT_TRUE(
        Json::Parse(Await(game, network.GetAsync("", "", {.headers = {{"authorization", "mine"}}}))).Has("serverTimestamp"));
    const HttpRequest get = sdk.wire.Requests("/analytics").at(0);
    EXPECT_EQ(get.Headers, (decltype(get.Headers){{"authorization", "mine"}}));
    EXPECT_THROW(Await(game, network.GetAsync("/nothing")), ServiceError);

    EXPECT_TRUE(Await(game, network.LogoutUser()).IsSuccess);
    sdk.wire.AnswerNext("/user/logout", R"({"success": true})");
    EXPECT_FALSE(Await(game, network.LogoutUser()).IsSuccess);
}

TEST_F(EventDelivery, AnEventSentAtOnceLeavesNoFile) {
    game.Backend().Misbehave({.Path = Reporting::Upload, .Status = 500});
    for (int number : {1, 2}) Await(game, AnalyticsSDK::SendActivityEvent("now", {.value = number}));
    sdk.Drain();
    EXPECT_EQ(Numbers(sdk.Arrived()), std::vector{2});
    EXPECT_TRUE(sdk.EventFiles().empty());
}

TEST_F(EventDelivery, ASessionEndsAtTheFirstCheckAfterAnHour) {
    for (int minutes : {59, 1}) {
        Device::PassBy(TimeSpan::FromMinutes(minutes));
        AnalyticsSDK::CheckForNewSesson();
        std::jthread other([] { Reporting::Log("step"); });
        Reporting::Log("step");
    }
    sdk.Send();
    std::multiset<std::string> stamps;
    for (const Json& event : sdk.Arrived()) stamps.insert(event["sessionId"].Text() + "." + event["clientOrder"].Text());
    EXPECT_EQ(stamps, (std::multiset<std::string>{"1.1", "1.2", "2.1", "2.2"}));
}

// ---- Failures that nobody caught ----

namespace {

// Every way in which the engine calls the game: by a frame, a button, a task of a component or of the program, a movement, an
// answer of another thread.
struct Failing : Component {
    static inline bool inFrames = false;
    static void Fail() { throw std::runtime_error("Out of luck"); }

    void OnFrame() override {
        if (inFrames) Fail();
    }
    void OnSpin() { Fail(); }
    Task<> OnTurn(int seconds) {
        co_await Seconds(seconds);
        co_await Inner();
    }
    Task<bool> Inner() {
        Fail();
        co_return true;
    }
    void Move() { MoveTo(Object(), {10, 10}, 0.1).Then(Fail); }
    void Answer() { Later(Fail); }
};
COMPONENT(Failing, OnSpin, OnTurn);

}

TEST_F(EventDelivery, AFailureThatNobodyCaughtArrivesUnderTheNameOfItsOperation) {
    Problems::Expect("Out of luck");
    const Ref<SceneObject> object = SceneObject::Create("Wheel");
    const Ref<Failing> wheel = object->Add<Failing>();
    const Ref<Button> button = object->Add<Button>();
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"Failing.OnSpin", [&] { button->SetOperation("OnSpin"), button->OnTap(); }},
        {"Failing.OnTurn", [&] { button->SetOperation("OnTurn(1)"), button->OnTap(); }},
        {"Failing.OnTurn", [&] { Start(wheel->OnTurn(0)); }},
        {"Failing.Inner", [&] { wheel->Run(AsTask(wheel->Inner())); }},
        {"Failing.Move", [&] { wheel->Move(); }},
        {"Failing.Answer", [&] { wheel->Answer(); }},
    };
    for (const auto& [tag, fail] : ways) {
        const size_t before = sdk.Arrived("dev_exception_event").size();
        fail();
        game.Pass(1.1);
        sdk.Send();
        const auto events = sdk.Arrived("dev_exception_event");
        ASSERT_EQ(events.size(), before + 1) << tag;
        EXPECT_EQ(events.back()["properties"]["kingdom"], "Out of luck");
        EXPECT_EQ(events.back()["properties"]["phylum"], tag);
    }
}

TEST_F(EventDelivery, AFailureInEachFrameIsReportedTenTimes) {
    Problems::Expect("Failing.OnFrame");
    SceneObject::Create("Wheel")->Add<Failing>();
    Failing::inFrames = true;
    game.Pass(1);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 10u);
}

TEST_F(EventDelivery, AListenerThatFailsHearsNothingOfThat) {
    Problems::Expect("Out of luck");
    static int heard = 0;
    Problems::SetListener([](const std::string& operation, const std::string&) {
        ++heard;
        ReportUncaught(operation, "while it is told", std::make_exception_ptr(std::runtime_error("Out of luck")));
        Failing::Fail();
    });
    for (int times : {1, 2}) {
        Start(SceneObject::Create("Wheel")->Add<Failing>()->OnTurn(0));
        game.Pass(0.1);
        EXPECT_EQ(heard, times);
    }
}
