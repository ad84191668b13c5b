/*
 * Holds the shipped areas against each other in all the places that describe them: the bundle list
 * of the remote config, each area's source record, its scene, its sprites and its texts. The first
 * test walks the list in order and carries a running number, the last cost and the star total from
 * area to area. The second spot-checks the text lookups, with their answers for unknown areas and
 * tasks.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/draw/Sprites.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Image.h"
#include "game/areas/Area.h"
#include "game/areas/AreaObjectDetails.h"
#include "game/content/DownloadConfig.h"
#include "game/developer/Words.h"
#include "game/localization/AreaTexts.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "tests/game/dashboard/AtHome.h"

TEST(AreaContent, ListRecordSceneAndTextsOfEveryAreaAgree) {
    AtHome home(5);
    // Each area's folder becomes a content root before the walk, so that its sprites and templates
    // are found without a download. The paths are relative to the working directory, and a missing
    // folder throws.
    for (const char* areas : {"content/built-in", "content/downloads/areas/v2"})
        for (const auto& folder : std::filesystem::directory_iterator(areas)) Content::AddRoot(folder);

    int number = 0, stars = 0, lastCost = 0;
    for (const FirebaseData::Bundle& entry : FirebaseConfig::Instance->AssetBundleData->Areas) {
        const FirebaseData::BundleDetails& listed = entry.BundleData;
        SCOPED_TRACE(listed.BundleName);
        // Indices run from 1 without gaps. The number is raised here, and the checks below rely on
        // it.
        EXPECT_EQ(listed.BundleIndex, ++number);
        // Only the first LocalCacheAreaCount areas go without an address; each later one needs it.
        EXPECT_EQ(entry.BundleURL.empty(), number <= DownloadConfig::LocalCacheAreaCount);
        EXPECT_TRUE(FirebaseData::GetAreaRewards(number));
        for (const std::string& icon : {listed.GetDisableSprite(), listed.GetEnableSprite(), listed.GetCompleteSprite()})
            EXPECT_TRUE(Sprites::Exists(icon)) << icon;

        const std::optional<Area> area = Words::SourceOfArea(number);
        // Has to stop the test on failure, as the record is dereferenced from here on.
        ASSERT_TRUE(area);
        EXPECT_EQ(area->AreaID, listed.AreaId);
        // Also fatal, because the loop below indexes the animations up to TotalTasks.
        ASSERT_EQ(area->Animations.Count(), listed.TotalTasks);
        EXPECT_FALSE(LocalizationData::GetAreaName(listed.AreaId).empty());
        // One past the last task there must be no key, so the texts can't outnumber the tasks.
        EXPECT_FALSE(UpgradeTaskMapping::GetUpgradeTaskKey(listed.AreaId, listed.TotalTasks + 1));
        int cost = 0;
        for (int task = 0; task < listed.TotalTasks; ++task) {
            const std::string key = UpgradeTaskMapping::GetUpgradeTaskKey(listed.AreaId, task + 1).value_or("none");
            EXPECT_TRUE(Strings::Has("upgrade_task/" + key)) << key;
            EXPECT_TRUE(Sprites::Exists(area->Animations[task].Icon)) << task;
            EXPECT_GE(area->Animations[task].RequireStar, 1);
            cost += area->Animations[task].RequireStar;
        }
        // The exchange stores this cost and hands back the previous one, so costs must rise
        // strictly: 12 after 10 passes, 12 after 12 fails.
        EXPECT_GT(cost, std::exchange(lastCost, cost));
        stars += cost;

        const Ref<SceneObject> scene = Templates::Make(area->StaticParts);
        EXPECT_EQ(scene->Get<AreaObjectDetails>()->AnimationsTasks.Count(), listed.TotalTasks);
        // Ruins count tasks from 1, while the animations above are indexed from 0.
        for (const auto& ruin : scene->Get<AreaObjectDetails>()->DisableTaskObject)
            EXPECT_TRUE(ruin->task >= 1 && ruin->task <= listed.TotalTasks) << ruin->task;
        for (const Ref<Image>& image : scene->GetAllBelow<Image>())
            EXPECT_TRUE(Sprites::Exists(image->Sprite())) << image->Sprite();
        SceneObject::Destroy(scene);
    }
    // The lower bounds catch an empty or shortened list, which the loop would pass without a
    // complaint.
    EXPECT_GE(number, 15);
    EXPECT_GE(stars, 950);
    EXPECT_LE(stars, 1100) << "a won level brings one star, and from level 1101 on, the league's shields take their place";
}

TEST(AreaContent, TextsGoByAreaAndTask) {
    Game game("");
    EXPECT_EQ(LocalizationData::GetAreaName(63), "Dozarodev");
    EXPECT_EQ(LocalizationData::GetAreaName(107), "");
    EXPECT_EQ(LocalizationData::GetAreaDescription(1, 0), "Build Castle");
    // Here tasks count from 0, so index 2 without a text of its own falls back to "Task 3".
    // GetUpgradeTaskKey counts from 1.
    EXPECT_EQ(LocalizationData::GetAreaDescription(50, 2), "Task 3");
    // Areas may share a task's text, so a key doesn't tell which area it belongs to.
    EXPECT_EQ(UpgradeTaskMapping::GetUpgradeTaskKey(3, 1), UpgradeTaskMapping::GetUpgradeTaskKey(16, 5));
    EXPECT_EQ(UpgradeTaskMapping::GetAllUpgradeTasks().size(), 1026u);
    for (const int area : AreaNameMapping::GetAllAreaIndices())
        EXPECT_TRUE(Strings::Has("area_name/" + *AreaNameMapping::GetAreaNameKey(area))) << area;
}
