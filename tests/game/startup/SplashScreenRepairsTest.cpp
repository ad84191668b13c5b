#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/JigsawPuzzleInstance.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/startup/SplashScreen.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using FirebaseData::Bundle;

class SplashScreenRepairsTest : public PlayerDataTest {
protected:
    Ref<SplashScreen> splash = SceneObject::Create("Splash")->Add<SplashScreen>();

    SplashScreenRepairsTest() {
        splash->SetEnabled(false);
        Record().Area->CurrentAreaUnlockedIndex = 4;
        Record().Area->AreaId = 40;
        Progress() = {.AreaBundleUrl = "old/poker", .AreaBundleVersion = 2, .BundleName = "poker"};
    }
    static ServerDataConfig::AreaData& Progress() { return *Record().Area->AreaProgressData; }
    static Bundle Area(int id, int number, std::string url, int version) {
        return {.BundleData = {.BundleName = "area" + std::to_string(id), .AreaId = id, .BundleIndex = number},
                .BundleVersion = version,
                .BundleURL = std::move(url)};
    }
    static const List<Bundle>& Offered() { return FirebaseConfig::Instance->AssetBundleData->Areas; }
    void Move(const List<Bundle>& areas) {
        FirebaseData::AssetBundleData data;
        data.Areas = areas;
        FirebaseConfig::Instance->SetAssetBundleDataCopy(data);
        splash->HandleAreaMovement();
    }
    static std::string LastReport() {
        const auto events = AnalyticsSDK::Reported("dev_exception_event");
        return events.empty() ? "" : *events.back().Properties.phylum + " " + *events.back().Properties.analyticsClass;
    }
};

TEST_F(SplashScreenRepairsTest, ThePlayersAreaStaysWhereverItIsOfferedNow) {
    Problems::Expect("BundleNotFound");
    Move({Area(10, 1, "castle", 1), Area(40, 4, "old/poker", 2)});
    EXPECT_EQ(LastReport(), "");
    EXPECT_EQ(Offered()[1].BundleURL, "old/poker");

    // Another area took its place, and it has a new version.
    Move({Area(50, 4, "garden", 1), Area(40, 6, "new/poker", 3)});
    EXPECT_EQ(Offered().Count(), 2);
    EXPECT_EQ(Offered()[0].BundleData.AreaId, 40);
    EXPECT_EQ(Offered()[0].BundleData.BundleIndex, 4);
    EXPECT_EQ(Offered()[1].BundleData.BundleIndex, 6);
    EXPECT_EQ(Progress().AreaBundleUrl, "new/poker");
    EXPECT_EQ(Progress().AreaBundleVersion, 3);
    EXPECT_EQ(Record().Area->CurrentAreaUnlockedIndex, 4);

    // One that comes with the game has no address.
    Move({Area(50, 4, "garden", 1), Area(40, 6, "", 3)});
    EXPECT_EQ(Offered()[0].BundleURL, "new/poker");

    Move({Area(50, 4, "garden", 1)});
    EXPECT_EQ(LastReport(), "BundleNotFound AreaId: 40");
    Move({Area(40, 6, "new/poker", 5)});
    EXPECT_EQ(LastReport(), "SwappedBundleNotFound BundleIndex: 4");
    EXPECT_EQ(Progress().AreaBundleVersion, 3);
}

TEST_F(SplashScreenRepairsTest, AnOldSaveLearnsItsAreasId) {
    Problems::Expect("BundleMappingNotFound");
    Record().Area->AreaId = 0;
    const auto& known = Constants::AssetBundles::areaNumberBundleMapping().at(4);
    Move({Area(known.areaId, 4, known.bundleUrl, known.bundleVersion)});
    EXPECT_EQ(Record().Area->AreaId, known.areaId);
    EXPECT_EQ(Progress().BundleName, known.bundleName);
    EXPECT_EQ(LastReport(), "");

    // Areas that came later have always had one.
    List<Bundle> many;
    for (int number = 1; number <= 20; ++number) many.Add(Area(number, number, "", 1));
    Record().Area->AreaId = 0;
    Record().Area->CurrentAreaUnlockedIndex = 18;
    Move(many);
    EXPECT_EQ(LastReport(), "BundleMappingNotFound CurrentAreaUnlockedIndex: 18");
}

TEST_F(SplashScreenRepairsTest, CompletedTasksAreLoaded) {
    Move({Area(40, 4, "old/poker", 2)});
    for (int task = 0; task < 6; ++task) Progress().TaskData.Add({.TaskNo = task, .IsTaskCompleted = task < 5});
    for (const auto& [loaded, expected] : {std::pair(3, 5), std::pair(7, 7)}) {
        Progress().TotalLoadedObjects = loaded;
        splash->FixAreaTaskOrder();
        EXPECT_EQ(Progress().TotalLoadedObjects, expected);
    }
}

TEST_F(SplashScreenRepairsTest, FindsNewPicturesOfThePlayersPuzzle) {
    auto one = [](const char* name, const char* version) {
        auto instance = MakeShared<JigsawPuzzleInstance>();
        instance->BundleIdentifier = name;
        instance->BundleVersion = version;
        return instance;
    };
    const List<Shared<JigsawPuzzleInstance>> offered = {one("theme_b", "9"), one("theme_a", "4")};
    EXPECT_FALSE(SplashScreen::GetPuzzleInstance(offered));
    Constant().UserEventProgressList = MakeShared<FirebaseData::EventUserProgressCollection>();
    auto played = Constant().UserEventProgressList->JigsawPuzzle = MakeShared<JigsawPuzzleEventUserProgress>();
    played->BundleName = "theme_a";
    played->BundleVersion = "3";
    EXPECT_EQ(SplashScreen::GetPuzzleInstance(offered), offered[1]);
    played->BundleVersion = "4";
    EXPECT_FALSE(SplashScreen::GetPuzzleInstance(offered));
}
