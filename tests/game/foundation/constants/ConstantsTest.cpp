/*
 * Checks tables and name builders that the game uses to find its addresses, pictures, experiment
 * files and animation states. Addresses are put together from Settings, so the test sets the
 * servers first and then asks. The rest are plain lookups, where the interesting cases are keys or
 * numbers outside the table: depending on the function they give a bare folder, an empty list, a
 * default entry or no value.
 */
#include <gtest/gtest.h>

#include "game/foundation/Settings.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Server.h"

using namespace Constants;

TEST(ConstantsTest, EverythingFollowsItsServer) {
    Settings::Set("game_server", "https://other.example");
    Settings::Set("content_server", "https://files.example");
    EXPECT_EQ(API::PUZZLE_HISTORY_GET_URL(), "https://other.example/puzzle-history/get");
    // The version is part of each bundle's own path, v27 here and v14 below, so bundles move to
    // new versions separately.
    EXPECT_EQ(AssetBundles::assetBundleData().at(46).BundleUrl, "https://files.example/content/v27/minijunction");
    EXPECT_EQ(AssetBundles::areaNumberBundleMapping().at(8).bundleUrl, "https://files.example/content/v14/clubarea");
    EXPECT_EQ(ABTestVariables::LevelDataManipulation::latestZipUrls().at(0),
              "https://files.example/levels/release-1.39/HMX-1.39_1-50_v5.zip");
}

TEST(ConstantsTest, ASettingThatIsMissingIsEmpty) { EXPECT_EQ(Settings::Text("no_such_setting"), ""); }

TEST(ConstantsTest, EveryRewardHasItsPicture) {
    using namespace Resources::Images;
    // The number in the file name is not the one in the key: coin6 shows CoinPack_5.
    EXPECT_EQ(RewardIcons::GetRewardIconPath("coin6"), "DB_Reward_icons/Store_coin_icons/CoinPack_5");
    // An unknown reward gives just the folder, with no file name after it.
    EXPECT_EQ(RewardIcons::GetRewardIconPath("chestbox6"), "DB_Reward_icons/Store Icons/");
    EXPECT_EQ(StoreRewardsIcons::GetRewardIconPath("wild"), "DB_Reward_icons/Store Icons/Shop-rewards_wild-card");
    EXPECT_EQ(StoreRewardsIcons::GetRewardIconPath("red_envelope"), "StampCollection/Envelope/Store_Icons/Red_Envelope");
    EXPECT_EQ(DailyBonus::GetRewardIconPath("coin4"), "DB_Reward_icons/");
    EXPECT_EQ(StampCollection::GetAllEnvelopeImagePaths("red_envelope").at(1), "StampCollection/Envelope/Red_Envelope/Flap_08");
    EXPECT_TRUE(StampCollection::GetAllEnvelopeImagePaths("envelope").empty());
    // A chest number outside the table falls back to the picture of chest 0.
    EXPECT_EQ(StampCollection::GetChestImagesPath(7), StampCollection::GetChestImagesPath(0));
}

TEST(ConstantsTest, ExperimentsNameTheirBuiltInVariants) {
    using Paths = std::vector<std::string>;
    // The extra parentheses around the list keep its comma from splitting the macro's arguments.
    EXPECT_EQ(ABTestVariables::DailyBonus.DefaultFilePaths(),
              (Paths{"ABTestDefaults/daily_bonus_control", "ABTestDefaults/daily_bonus_variantA"}));
    // An experiment without variants has one path, without a suffix.
    EXPECT_EQ(ABTestVariables::RemoteConfig.DefaultFilePaths(), Paths{"ABTestDefaults/remote_config"});
    EXPECT_EQ(ABTestVariables::NoBuyInEconomy.DefaultFilePaths().size(), 4u);
}

TEST(ConstantsTest, ThereIsNoStateBeyondTheLastPlatform) {
    EXPECT_EQ(ANIMATIONS::JUMP_TO_N_PLATFORM(7), "Platform_7_Jump");
    // Platform 7 can be jumped to but has no state for drowning, so callers must handle an empty
    // result.
    EXPECT_EQ(ANIMATIONS::DROWN_FROM_N_PLATFORM(7), std::nullopt);
    EXPECT_EQ(ANIMATIONS::DROWN_FROM_N_PLATFORM(0), "Entry_Platform_fall");
    // For platform 3 the state is named after station 2, the one before it.
    EXPECT_EQ(ANIMATIONS::TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(3), "Station_2_to_Intermediate_Idle");
}
