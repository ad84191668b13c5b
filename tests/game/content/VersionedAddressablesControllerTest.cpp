#include "game/content/VersionedAddressablesController.h"

#include "engine/data/Files.h"
#include "engine/draw/Sprites.h"
#include "engine/net/Http.h"
#include "game/content/RemoteAddressablesConstants.h"
#include "game/content/RemoteAddressablesController.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/foundation/constants/Server.h"
#include "tests/game/content/ContentTest.h"

namespace {

using PuzzleCatalogs = ContentTest;
VersionedAddressablesController& Themes() { return *VersionedAddressablesController::Instance; }

const std::string OnServer = "/JigsawPuzzle/Android/Puzzles/Sea_Life/1/", OnDevice = "addr_catalogs/Sea_Life/1/catalog_v1.json";

}

TEST_F(PuzzleCatalogs, CallersShareOneCatalogAndLearnWhenThePicturesAreThere) {
    int requests = 0, loaded = 0;
    Http::AnswerWith([&](const HttpRequest& request) {
        requests += request.Url.find(OnServer) != std::string::npos;
        return std::nullopt;
    });
    Await(All(Themes().GetOrLoadCatalogAsync("Sea Life", "1"), Themes().GetOrLoadCatalogAsync("Sea Life", "1")));
    EXPECT_FALSE(Await(Themes().IsVersionCachedAsync("Sea Life", "1")));
    EXPECT_GT(Await(Themes().GetAssetDownloadSize("Sea Life", "1")), 0);
    for (int i = 0; i < 2; ++i)
        Themes().LoadPuzzleByVersion(
            "Sea Life", "1", [&](auto pack) { loaded += Sprites::Exists(pack->DooberIcon); }, nullptr, false);
    game.Pass(1);
    Http::AnswerWith(nullptr);
    EXPECT_EQ(loaded, 2);
    EXPECT_EQ(requests, 2);  // the catalog and the bundle
    EXPECT_TRUE(Await(Themes().IsVersionCachedAsync("Sea Life", "1")));
}

TEST_F(PuzzleCatalogs, OnlyTheLatestPinnedPackOutlastsARelease) {
    Await(Themes().LoadPuzzleByVersionAsync("Sea Life", "1", true));
    const LoadHandle handle = Await(Themes().LoadPuzzleHandleByVersion("Sea Life", "2"));
    Themes().ReleaseAllAssets();
    EXPECT_FALSE(handle.IsValid());
    EXPECT_TRUE(Sprites::Exists("sealife/piece1"));
    EXPECT_FALSE(Sprites::Exists("sealife/piece2"));
    Await(Themes().LoadPuzzleByVersionAsync("Sea Life", "2", true));
    EXPECT_FALSE(Sprites::Exists("sealife/piece1"));
}

// As when the player signs in, which starts the game again, while the next week's pictures are on their way.
TEST_F(PuzzleCatalogs, ACatalogThatOnlyADownloadStillHoldsIsReadAgain) {
    Http::SlowDown(OnServer + "bundle.zip", 2);
    Themes().LoadPuzzleByVersion("Sea Life", "1", nullptr, nullptr, false);
    game.Pass(1);
    Themes().ClearCache();
    EXPECT_FALSE(Await(Themes().IsVersionCachedAsync("Sea Life", "1")));
    game.Pass(2);
    EXPECT_TRUE(Await(Themes().LoadPuzzleHandleByVersion("Sea Life", "1")).HasSucceeded());
}

TEST_F(PuzzleCatalogs, EachFailureTellsItsReasonAndTheNextTryGetsOn) {
    Problems::Expect("VersionedAddressablesController.");
    const auto reason = [&](std::string name) {
        const std::string failure = FailureOf(Themes().LoadPuzzleByVersionAsync(name, "1", false));
        const std::string start = "Failed to load " + name + " v1 - all methods failed. Reasons: ";
        return failure.starts_with(start) ? failure.substr(start.size()) : failure;
    };
    const std::string noCatalog = "Version catalog load failed (expected for missing catalogs): ";
    const std::string loads = "VersionedAddressablesController.LoadCatalogInternalAsync";
    Device::SetInternet(false);
    EXPECT_TRUE(reason("Sea Life").starts_with(noCatalog));
    EXPECT_EQ(Told("dev_exception_event", loads), Texts{});
    Device::SetInternet(true);

    game.Backend().Misbehave({.Path = OnServer + "catalog_v1.json", .Status = 503});
    game.Backend().Misbehave({.Path = OnServer + "catalog_v1.json", .Nonsense = true});
    EXPECT_TRUE(reason("Sea Life").starts_with(noCatalog));
    EXPECT_TRUE(reason("Sea Life").starts_with(noCatalog));
    EXPECT_EQ(Told("dev_exception_event", loads), Texts({"CatalogDownloadFailed/Sea Life", "Exception/Sea Life",
                                                         "CatalogLoadFailed/Sea Life", "Exception/Sea Life"}));
    EXPECT_FALSE(Files::Exists(OnDevice));

    game.Backend().Misbehave({.Path = OnServer + "bundle.zip", .Times = 2, .Status = 404});
    EXPECT_EQ(reason("Sea Life"), "Failed to load Sea Life_1: HTTP/1.1 404 Not Found");
    EXPECT_EQ(reason("Sea Life"), "Asset 'Sea Life_1' load failed: HTTP/1.1 404 Not Found");
    Constants::API::TIMEOUT_IN_SECONDS = 2;
    Http::SlowDown(OnServer + "bundle.zip", 3);
    EXPECT_EQ(reason("Sea Life"), "Asset 'Sea Life_1' load timed out after 2s");
    EXPECT_EQ(reason("Sea Life"), "none");

    EXPECT_EQ(reason("Blank"), "Failed to load Blank_1: result is null");
    EXPECT_EQ(reason("Blank"), "Asset 'Blank_1' load failed: result is null");
}

TEST_F(PuzzleCatalogs, ClearingDeletesWhatIsNamedAndNothingElse) {
    Problems::Expect("ClearPuzzleDependencyCacheAsync");
    Problems::Expect("This is no puzzle's name");
    for (const char* version : {"1", "2"}) Await(Themes().LoadPuzzleByVersionAsync("Sea Life", version, false));
    for (auto [name, version] : {std::pair{"..", ""}, {"", ""}, {"Sea Life", ".."}, {"Sea Life/1", ""}, {"Sea Life", "7"}})
        Await(Themes().ClearPuzzleCache(name, version));
    EXPECT_TRUE(Files::Exists(OnDevice));
    EXPECT_FALSE(Await(Themes().GetOrLoadCatalogAsync("..", "x")).IsValid());

    Await(Themes().ClearPuzzleDependencyCacheAsync("Sea Life", "1"));  // in use
    EXPECT_EQ(Told("dev_exception_event", "VersionedAddressablesController.ClearPuzzleDependencyCacheAsync").back(),
              "Failed/Sea Life");
    Themes().ReleaseAllAssets();
    Await(Themes().ClearPuzzleCache("Sea Life", "1"));
    Themes().ClearCache();
    EXPECT_FALSE(Files::Exists(OnDevice));
    EXPECT_FALSE(Await(Themes().IsVersionCachedAsync("Sea Life", "1")));
    EXPECT_TRUE(Await(Themes().IsVersionCachedAsync("Sea Life", "2")));
    Await(Themes().ClearPuzzleCache("Sea Life", ""));
    EXPECT_FALSE(Files::FolderExists("addr_catalogs/Sea_Life"));
}

// At a sign-in the next one is there before this one is freed, and mustn't count on its catalogs.
TEST_F(PuzzleCatalogs, GoAtOnceWithTheirKeeper) {
    Await(Themes().LoadPuzzleByVersionAsync("Sea Life", "1", false));
    SceneObject::Destroy(Themes().Object());
    EXPECT_FALSE(VersionedAddressablesController::IsCatalogAssetsLoaded("Sea Life", "1"));
}

TEST(PuzzlesAfterARestart, TheirCatalogsAreKnownOfflineAndBadOnesAreGone) {
    Game::Live([](Game& game) {
        Downloading(game).Await(Themes().LoadPuzzleByVersionAsync("Sea Life", "1", false));
        Files::Write("addr_catalogs/Broken/1/catalog_v1.json", "{ half a");
        Files::Write("addr_catalogs/Broken/2/catalog_v1.json", "{}");
    });
    Game::Live([](Game& game) {
        Device::SetInternet(false);
        Downloading content(game);
        EXPECT_TRUE(Themes().IsCatalogAssetsLoaded("Sea Life", "1"));
        EXPECT_EQ(content.Await(Themes().LoadPuzzleByVersionAsync("Sea Life", "1", false))->DooberIcon, "sealife/piece1");
        EXPECT_EQ(Content::AllBelow(Files::FullPath("addr_catalogs/Broken"), ".json").size(), 0u);
    });
}

TEST(PuzzlesAfterARestart, AWrongCatalogIsFetchedAnew) {
    const auto load = [](Game& game) { return Downloading(game).FailureOf(Themes().LoadPuzzleHandleByVersion("Sea Life", "1")); };
    Game::Live([&](Game& game) {
        Problems::Expect("LoadPuzzleHandleByVersion");
        game.Backend().Misbehave({.Path = OnServer + "catalog_v1.json",
                                  .Spoil = [](std::string& body) { body.replace(body.find("\"Sha256\":\"") + 10, 4, "0000"); }});
        EXPECT_EQ(load(game), "Failed to load puzzle handle Sea Life 1 - ");
    });
    Game::Live([&](Game& game) { EXPECT_EQ(load(game), "none"); });
}

TEST_F(PuzzleCatalogs, DevelopersFindTheVersions) {
    Await(RemoteAddressablesLayer::LoadCatalogAsync(TestCatalog));
    EXPECT_EQ(Await(Themes().GetAvailableVersions("Sea Life")), List<int>({3, 10}));
    EXPECT_EQ(Await(Themes().GetAvailableVersions("Nothing")), List<int>());
    Await(Themes().DebugVersionCatalog("Sea Life", "2"));
    Await(Themes().TestCatalogLoading("Sea Life", "1"));
    EXPECT_TRUE(Themes().IsCatalogAssetsLoaded("Sea Life", "2"));
    EXPECT_EQ(Files::FoldersIn("addr_catalogs/Sea_Life"), List<std::string>{"1"});
}

// ---- The layer below them ----

TEST(RemoteLayer, ItStartsWithItsCatalogsAndHeadersAndHoldsWhatItLoads) {
    namespace Layer = RemoteAddressablesLayer;
    RemoteAddressablesConstants::ProdCatalogs = {" " + TestCatalog, "", ContentServer + "/none.json"};
    RemoteAddressablesConstants::ProdHeaders = {{"X-Shop", "ours"}, {"X-Empty", ""}};
    EXPECT_THROW(Layer::GetDownloadSize("Seaside"), std::logic_error);
    static std::vector<std::pair<std::string, std::string>> headers;
    Http::AnswerWith([](const HttpRequest& request) -> std::optional<Http::Reply> {
        if (request.Url != TestCatalog) return std::nullopt;
        headers = request.Headers;
        return Http::Reply{
            {.Text = *Files::Read(std::filesystem::absolute("build/test-downloads/content/test-catalog.json").string())}};
    });
    Game game;
    Downloading content(game);
    ASSERT_TRUE(Layer::IsInitialized());
    EXPECT_EQ(headers, (decltype(headers){{"X-Shop", "ours"}}));

    float progress = 0;
    game.Backend().Misbehave({.Path = HarbourBundle, .Status = 503});
    EXPECT_EQ(content.FailureOf(Layer::DownloadDependenciesAsync("Seaside", [&](float share) { progress = share; })),
              "DownloadDependencies failed for Seaside: HTTP/1.1 503 Service Unavailable");
    EXPECT_LT(progress, 1);

    RemoteAddressablesController& remote = *RemoteAddressablesController::Instance;
    EXPECT_FALSE(remote.IsAssetCached("Harbour"));
    const auto theme = content.Await(remote.LoadAssetHandleAsync<HarbourTheme>("Harbour"));
    EXPECT_EQ(theme.Result()->Title.en, "The Harbour");
    EXPECT_TRUE(remote.IsAssetCached("Harbour"));
    std::string told;
    remote.LoadAssetAsync<SpriteAsset>("waves/wave", [&](auto sprite) { told += sprite->Name; }, nullptr);
    remote.LoadAssetAsync<SpriteAsset>("none", nullptr, [&](auto error) { told += " " + MessageOf(error); });
    content.Await(remote.CacheAssetHandleAsync<PuzzleThemePack>("v3"));
    EXPECT_EQ(told, "waves/wave No catalog has the key none");
    EXPECT_EQ(Layer::GetDownloadSize("v10"), 0);
    EXPECT_EQ(remote.LoadedAssetCount(), 2);
    remote.ReleaseAsset(theme);
    EXPECT_FALSE(Content::Exists("records/Harbour.json"));
    EXPECT_TRUE(Sprites::Exists("waves/wave"));
    remote.ReleaseAllAssets();
    EXPECT_FALSE(Sprites::Exists("waves/wave"));
}
