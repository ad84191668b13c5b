#include "game/content/AddressablesRequestManager.h"

#include "engine/content/Addressables.h"
#include "engine/content/Bundle.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/draw/Sprites.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "game/content/BaseDownloadManager.h"
#include "game/content/DownloadConfig.h"
#include "game/content/EventDownloadManager.h"
#include "game/content/SpriteCache.h"
#include "game/content/VersionedAddressablesController.h"
#include "game/localization/LocalizationManager.h"
#include "game/screens/ProcessConfig.h"
#include "tests/FullDisk.h"
#include "tests/game/content/ContentTest.h"

namespace {

using enum AddressablesRequestPriority;
using Outcome = RequestOutcome<HarbourTheme>;

AddressablesRequestManager& Manager() { return *AddressablesRequestManager::Instance; }

struct AssetRequests : ContentTest {
    Outcome Load(AddressablesLoad<HarbourTheme> load = {}, std::string key = "Harbour") { return Await(Outcome::Of(key, load)); }
};

}

TEST_F(AssetRequests, ARecordArrivesWithAllThatItNeedsAndLeavesWithItsLastHolder) {
    EXPECT_FALSE(Await(Manager().IsAssetCachedAsync("Harbour")));
    const int64_t size = Addressables::DownloadSize("Seaside").value();
    Http::SlowDown(HarbourBundle, 1);
    List<float> progress;
    Outcome first = Load({.Priority = High, .OnProgress = [&](float share) { progress.Add(share); }});
    ASSERT_TRUE(first.Asset);
    EXPECT_EQ(first.DownloadSizeBytes, size);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_GT(progress.Count(), 50);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_EQ(Manager().GetRequestStatus(first.RequestId), AddressablesRequestStatus::Completed);
    EXPECT_EQ(SpriteCache::Load(first.Asset->Water), "waves/wave");
    EXPECT_TRUE(Templates::Make("Harbour/Boat"));
    EXPECT_EQ(Told("dev_event", "AddressablesV2.LogDownloadStart").front(), "DownloadStart/Normal");  // the league's
    EXPECT_EQ(Told("dev_event", "AddressablesV2.LogDownloadStart").back(), "DownloadStart/High");
    EXPECT_EQ(Told("dev_event", "AddressablesV2.LogAssetLoad").back(), "LoadSuccess/Downloaded");

    Outcome second = Await(Outcome::Of(AssetReference::To("Harbour"), {.PinOnLoad = true}));
    EXPECT_EQ(second.DownloadSizeBytes, 0);
    first.Asset = second.Asset = nullptr;
    Manager().ReleaseAllAssets();
    EXPECT_FALSE(Manager().GetRequestStatus(first.RequestId));
    EXPECT_TRUE(Sprites::Exists("waves/wave"));
    Manager().ReleaseAsset(second.RequestId);
    EXPECT_EQ(SpriteCache::Load("waves/wave"), "");
    EXPECT_EQ(SpriteCache::Count(), 0);
}

TEST_F(AssetRequests, AThemeSpeaksThePlayersLanguageOrEnglish) {
    const LocalizedString title = Load().Asset->Title;
    LocalizationManager& languages = *LocalizationManager::Instance;
    for (auto [code, text] :
         {std::pair{"de", "Der Hafen"}, {"fr", "The Harbour"}, {"ko", "The Harbour"}, {"DE", "The Harbour"}}) {
        languages.currentLanguageCode = code;
        EXPECT_EQ(title.GetLocalizedString(), text) << code;
    }
}

TEST_F(AssetRequests, WhatMayPassIsTriedThreeTimesAndNothingBadStaysOnTheDevice) {
    Problems::Expect("Addressables_LoadAsset");
    struct Case {
        Server::Trouble Trouble;
        int Attempts;
        const char* Error;
    };
    for (auto [trouble, attempts, error] : {Case{{.Times = 3, .Status = 503}, 3, "503"},
                                            {{.Times = 3, .Connection = Server::Cut::During}, 3, "Network Error"},
                                            {{.Status = 404}, 1, "404"},
                                            {{.Nonsense = true}, 1, "checksum"},
                                            {{.Damaged = true}, 1, "checksum"},
                                            {{.WrongSum = true}, 1, "checksum"}}) {
        SCOPED_TRACE(error);
        trouble.Path = HarbourBundle;
        game.Backend().Misbehave(trouble);
        int started = 0;
        const double start = Clock::RealNow();
        const Outcome outcome = Load({.OnDownloadStart = [&](int64_t) { ++started; }});
        ASSERT_TRUE(outcome.Error);
        EXPECT_EQ(outcome.Error->ErrorCode, "DOWNLOAD_ERROR");
        EXPECT_TRUE(outcome.Error->Message.starts_with("Download failed: "));
        EXPECT_NE(outcome.Error->Message.find(error), std::string::npos) << outcome.Error->Message;
        EXPECT_EQ(started, attempts);
        EXPECT_NEAR(Clock::RealNow() - start, attempts == 3 ? 1 + 2 : 0, 0.4);
        EXPECT_FALSE(Await(Manager().IsAssetCachedAsync("Harbour")));
    }
    EXPECT_EQ(Content::AllBelow(Files::FullPath("bundles"), ".zip").size(), 2u);  // the league's, and the waves
    EXPECT_EQ(Content::AllBelow(Files::FullPath("bundles"), ".arrived").size(), 0u);

    Manager().Config.RequestTimeoutSeconds = 5;
    Http::SlowDown(HarbourBundle, 60);
    const double start = Clock::RealNow();
    EXPECT_TRUE(Load().Asset);
    EXPECT_NEAR(Clock::RealNow() - start, 5 + 1, 0.4);
}

TEST_F(AssetRequests, OneThatFindsNoRoomIsLoadedLater) {
    Problems::Expect("");  // all that can't be written is reported
    FillDisk(0);
    const Outcome refused = Load();
    EXPECT_TRUE(refused.Error);
    EXPECT_FALSE(refused.Asset);
    FillDisk();
    EXPECT_TRUE(Load().Asset);
}

TEST_F(AssetRequests, EachFailureHasItsCode) {
    Problems::Expect("Addressables_");
    std::string code;
    const auto note = [&](const AddressablesRequestError& error) { code = error.ErrorCode; };
    EXPECT_EQ(Manager().LoadAssetAsync<HarbourTheme>("", {.OnFailure = note}), "");
    EXPECT_EQ(code, "INVALID_ADDRESS");
    EXPECT_EQ(Manager().LoadAssetAsync<HarbourTheme>(AssetReference{}, {.OnFailure = note}), "");
    EXPECT_EQ(code, "INVALID_assetReference");
    EXPECT_EQ(Load({.CustomCatalogUrl = ContentServer + "/none.json"}).Error->ErrorCode, "PROCESS_ERROR");
    const Outcome nowhere = Load({.PinOnLoad = true}, "Nowhere");
    EXPECT_EQ(nowhere.Error->ErrorCode, "DOWNLOAD_ERROR");
    EXPECT_EQ(Manager().GetRequestStatus(nowhere.Error->RequestId), AddressablesRequestStatus::Failed);
    Manager().ReleaseAllAssets();
    EXPECT_FALSE(Manager().GetRequestStatus(nowhere.Error->RequestId));
    EXPECT_EQ(Load({}, "Harbour/Boat").Error->ErrorCode, "LOAD_ERROR");  // a template, not a record
}

TEST_F(AssetRequests, TwoForOneAssetShareItsDownloadAndEachIsAnswered) {
    Await(Manager().InitializeAsync());
    int fetched = 0, answered = 0;
    Http::AnswerWith([&](const HttpRequest& request) {
        fetched += request.Url.ends_with(HarbourBundle);
        return std::nullopt;
    });
    for (bool isLoaded : {true, false})
        Manager().LoadAssetAsync<HarbourTheme>(
            "Harbour", {.OnSuccess = [&, isLoaded](Shared<HarbourTheme> theme, int64_t) { answered += bool(theme) == isLoaded; },
                        .LoadIntoMemory = isLoaded});
    game.Pass(1);
    Http::AnswerWith(nullptr);
    EXPECT_EQ(answered, 2);
    EXPECT_EQ(fetched, 1);
}

TEST_F(AssetRequests, OneThatHasRottedOnTheDeviceIsFetchedAnew) {
    Problems::Expect("The bundle on the device is damaged");
    Load({.LoadIntoMemory = false});
    const std::string cache = Files::FullPath(Bundle::CacheFolder);
    Files::Write(cache + "/" + Content::AllBelow(cache, "Harbour.json").at(0) + "Harbour.json", "");
    EXPECT_EQ(Load().Error.value().ErrorCode, "LOAD_ERROR");
    EXPECT_TRUE(Load().Asset);
}

TEST_F(AssetRequests, ASceneMayLetGoOfThemAndOfThePuzzles) {
    Load();
    Await(VersionedAddressablesController::Instance->LoadPuzzleByVersionAsync("Sea Life", "1", false));
    for (bool isHeld : {true, false}) {
        EXPECT_EQ(Sprites::Exists("waves/wave"), isHeld);
        EXPECT_EQ(Sprites::Exists("sealife/piece1"), isHeld);
        ProcessConfig::ReleaseAddressablesOnSceneTransition();
    }
}

TEST_F(AssetRequests, WithAutomaticReleaseAnAssetLastsOneFrame) {
    Manager().Config.AutoReleaseHandles = true;
    EXPECT_FALSE(Manager().HandleOf(Load().RequestId).IsValid());
    game.Pass(0.1);
    EXPECT_FALSE(Sprites::Exists("waves/wave"));
}

TEST_F(AssetRequests, AFailedCatalogIsAskedForAgainButNotTheOthers) {
    Problems::Expect("503");
    EventDownloadManager::Instance->SetLabels({});
    CatalogUrls().back() = " " + TestCatalog + " ";
    CatalogUrls().Add("");
    game.Backend().Misbehave({.Path = "/content/test-catalog.json", .Status = 503});
    Await(All(Manager().InitializeAsync(), Manager().InitializeAsync()));
    EXPECT_FALSE(Manager().IsInitialized());
    EXPECT_TRUE(Load().Asset);
    EXPECT_TRUE(Manager().IsInitialized());
    Texts loads = Told("dev_event", "AddressablesV2.LogCatalogLoad");
    std::ranges::sort(loads);
    EXPECT_EQ(loads, Texts({"CatalogLoadFailure/" + TestCatalog, "CatalogLoadSuccess/" + ContentServer + "/content/catalog.json",
                            "CatalogLoadSuccess/" + TestCatalog}));
}

TEST(AssetRequestsAfterARestart, WhatWasDownloadedServesOffline) {
    for (bool isOnline : {true, false})
        Game::Live([isOnline](Game& game) {
            Downloading content(game);
            Device::SetInternet(isOnline);
            const Outcome outcome = content.Await(Outcome::Of(std::string("Harbour"), {}));
            EXPECT_TRUE(outcome.Asset);
            EXPECT_EQ(outcome.DownloadSizeBytes > 0, isOnline);
            EXPECT_TRUE(game.Until([] { return EventDownloadManager::Instance->IsLabelDownloaded("DoviDadede"); }));
        });
}

// ---- The queue ----

TEST(DownloadQueue, TheMostUrgentStartFirstAndAFailureFreesItsPlace) {
    Game game("");
    EXPECT_THROW(AddressablesDownloadQueue(0), std::invalid_argument);
    AddressablesDownloadQueue queue(3);
    std::string started, failed;
    queue.OnDownloadStarted.Add([&](std::string id) { started += id; });
    queue.OnDownloadCompleted.Add([&](std::string id, bool success) { failed += success ? "" : id; });
    const auto work = [](bool fails) -> Task<> {
        co_await Seconds(fails ? 1 : 3);
        if (fails) throw std::runtime_error("cut");
    };
    for (auto [id, priority] : {std::pair{"a", Low}, {"c", Critical}, {"d", Normal}, {"b", Critical}, {"e", High}, {"f", Low}})
        EXPECT_TRUE(queue.Enqueue(id, priority, [=] { return work(priority == High); }));
    EXPECT_FALSE(queue.Enqueue("a", Critical, [=] { return work(false); }));
    game.Pass(0.5);
    EXPECT_EQ(started, "bce");
    EXPECT_FALSE(queue.Dequeue("b"));
    EXPECT_TRUE(queue.Dequeue("f"));
    game.Pass(1);
    EXPECT_EQ(started, "bced");
    game.Pass(6);
    EXPECT_EQ(started, "bceda");
    EXPECT_EQ(failed, "e");
    EXPECT_EQ(queue.TotalRequestCount(), 0);
}

// ---- Labels ----

using EventLabels = ContentTest;

TEST_F(EventLabels, TheLeaguesArrivesByItselfAndAListenerThatThrowsStopsNoOther) {
    Problems::Expect("EventDownloadManager.LabelCallback.DoviDadede");
    EventDownloadManager& labels = *EventDownloadManager::Instance;
    std::string heard;
    labels.RegisterLabelCallback("DoviDadede", [](std::string, bool) { throw std::runtime_error("broken"); });
    labels.RegisterLabelCallback("DoviDadede", [&](std::string, bool success) { heard += success ? "a" : "?"; });
    labels.UnregisterLabelCallback("DoviDadede",
                                   labels.RegisterLabelCallback("DoviDadede", [&](std::string, bool) { heard += "x"; }));
    labels.OnLabelDownloadComplete.Add([&](std::string, bool) { heard += "b"; });
    game.Pass(1);
    EXPECT_FALSE(labels.HasLabelResolved("DoviDadede"));  // until the start asks for the catalogs
    Await(Manager().InitializeAsync());
    game.Pass(1);
    labels.RegisterLabelCallback("DoviDadede", [&](std::string, bool) { heard += "c"; });
    labels.SetLabels({"", "DoviDadede"});
    game.Pass(1);
    EXPECT_EQ(heard, "abc");
    EXPECT_EQ(Told("download_completed", "experiment_content"), Texts{"EventDownloadManager/DoviDadede"});
    EXPECT_EQ(std::ranges::count(Told("dev_event", "splash_timing"), "EventDownloadManager/1/1"), 2);
}

TEST_F(EventLabels, WithoutCatalogsTheyFailAndComeLaterOnDemand) {
    Problems::Expect("No catalog has the key");
    EventDownloadManager& labels = *EventDownloadManager::Instance;
    Device::SetInternet(false);
    Await(Manager().InitializeAsync());
    EXPECT_TRUE(game.Until([&] { return labels.HasLabelResolved("DoviDadede"); }));
    EXPECT_FALSE(labels.IsLabelDownloaded("DoviDadede"));

    const auto download = [&](std::string label) {
        std::string end;
        labels.DownloadLabel(label, [&] { end = "done"; }, [&](std::string error) { end = error; }, nullptr);
        game.Pass(1);
        return end;
    };
    EXPECT_EQ(download(""), "Label is null or empty");
    EXPECT_EQ(download("Seaside"), "Download failed: No catalog has the key Seaside");
    Device::SetInternet(true);
    EXPECT_EQ(download("Seaside"), "done");
    EXPECT_TRUE(Await(Manager().IsAssetCachedAsync("Harbour")));
    EXPECT_FALSE(Sprites::Exists("waves/wave"));  // only on the device
}

// ---- An event's own manager ----

namespace {

class HarbourDownloadManager : public BaseDownloadManager<HarbourTheme, HarbourDownloadManager> {
public:
    std::string Wanted = "Harbour";
    std::string ManagerName() const override { return "HarbourDownloadManager"; }
    std::string GetAssetIdentifier() override { return Wanted; }
    bool ShouldSkipAsset(const std::string& identifier) override { return identifier == "BuiltIn"; }
    Task<Shared<HarbourTheme>> DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress,
                                                         bool loadIntoMemory) override {
        return DownloadAssetAsync(identifier, onProgress, loadIntoMemory);
    }
    using BaseDownloadManager::DownloadAssetAsync;
};
COMPONENT(HarbourDownloadManager);

struct EventThemes : ContentTest {
    HarbourDownloadManager& themes = *SceneObject::Create("Themes")->Add<HarbourDownloadManager>();
};

}

TEST_F(EventThemes, AThemeIsKeptUntilItIsReleasedAndThenLoadedFromTheDevice) {
    Problems::Expect("HarbourDownloadManager.DownloadAssetAsync.OnProgress.Harbour");
    EXPECT_TRUE(Await(themes.CheckIfDownloadRequiredAsync()));
    EXPECT_TRUE(Await(themes.DownloadWithProgress([](float) { throw std::runtime_error("the bar is gone"); })));
    EXPECT_EQ(Await(themes.DownloadAssetAsync("Harbour")), themes.GetCachedAsset("Harbour"));
    Manager().ReleaseAllAssets();
    EXPECT_FALSE(themes.GetCachedAsset("Harbour"));
    EXPECT_FALSE(Await(themes.CheckIfDownloadRequiredAsync()));
    EXPECT_TRUE(themes.GetCachedAsset("Harbour"));
    themes.ReleaseDownloadedAsset("Harbour");
    EXPECT_FALSE(Sprites::Exists("waves/wave"));

    Problems::Expect("InvalidAssetReference");
    EXPECT_EQ(FailureOf(themes.DownloadAssetAsync(AssetReference{"12"})), "AssetReference is null or has an invalid runtime key");
    themes.Wanted = "BuiltIn";
    EXPECT_FALSE(Await(themes.CheckIfDownloadRequiredAsync()));
    EXPECT_TRUE(Await(themes.DownloadWithProgress(nullptr)));
}

TEST_F(EventThemes, TheStartFetchesThemInTheBackgroundAndTellsAFailureAsOne) {
    Problems::Expect("404");
    DownloadConfig::Enlist(DownloadConfig::ThemedEvent::Jigsaw, themes);
    game.Backend().Misbehave({.Path = HarbourBundle, .Status = 404});
    for (int start = 0; start < 3; ++start) {
        DownloadConfig::Instance->StartBackgroundEventDownloads();
        game.Pass(1);
    }
    Texts ends;
    for (const auto& event : AnalyticsSDK::Reported("dev_event"))
        if (event.Properties.phylum == "BackgroundDownload_JigsawPuzzle") ends.push_back(*event.Properties.value3);
    EXPECT_EQ(ends, Texts({"faulted", "success"}));
}

TEST(AddressablesByHand, ADeveloperLoadsAndReleasesAnAsset) {
    Game game("Developer/Addressables");
    game.Pass(0.5);
    game.Tap("Load");
    EXPECT_TRUE(game.Until([&] { return game.Sees("Success! Loaded: VezavOrerez/Emblem"); }));
    game.Tap("Check");
    EXPECT_TRUE(game.Sees("Status: Completed"));
    game.Tap("Release");
    EXPECT_FALSE(Templates::Exists("VezavOrerez/Emblem"));
}
