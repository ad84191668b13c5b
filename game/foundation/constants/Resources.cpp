#include "game/foundation/constants/Resources.h"

#include <fmt/format.h>

#include <map>
#include <string_view>

#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"

namespace Constants::Resources {

using Files = std::map<std::string_view, const char*>;

static std::string FileOf(const Files& files, const std::string& name) {
    const auto found = files.find(name);
    return found == files.end() ? "" : found->second;
}

namespace Images {

static const Files envelopeFolders = {{Rewards::BROWN_ENVELOPE, "Brown_Envelope"},
                                      {Rewards::GREEN_ENVELOPE, "Green_Envelope"},
                                      {Rewards::BLUE_ENVELOPE, "Blue_Envelope"},
                                      {Rewards::PURPLE_ENVELOPE, "Purple_Envelope"},
                                      {Rewards::RED_ENVELOPE, "Red_Envelope"}};

std::string RewardIcons::GetRewardIconPath(const std::string& iconName) {
    static const Files inStore = {
        {Rewards::WILD, "Shop-rewards_wild-card"},       {Rewards::UNDO, "Shop-rewards_undo"},
        {Rewards::SLICER, "Shop-rewards_slicer"},        {Rewards::INFINITE_SLICER, "Shop-rewards_slicer_infinite"},
        {Rewards::WINDMILL, "Shop-rewards_windmill"},    {Rewards::INFINITE_WINDMILL, "Shop-rewards_windmill_infinite"},
        {Rewards::LUCKY_DICE, "Shop-rewards_dice"},      {Rewards::INFINITE_DICE, "Shop-rewards_dice_infinite"},
        {Rewards::FIVE_CARDS, "Shop-rewards_pluscards"}, {Rewards::INFINITE_LIFE, "Shop-rewards_life_infinite"},
        {Rewards::NO_ADS, "Shop-rewards_no-ads"},        {Rewards::JIGSAW_PUZZLE_PIECE, "Jigsaw_Puzzle_Piece"},
        {Rewards::LEADERBOARD_TROPHY, "trophy"},         {Rewards::MONTHLYPASS_GEM, "Gem"}};
    static const Files elsewhere = {{Rewards::COIN_1, "DB_Reward_icons/Store_coin_icons/CoinPack_1"},
                                    {Rewards::COIN_2, "DB_Reward_icons/Store_coin_icons/CoinPack_2"},
                                    {Rewards::COIN_3, "DB_Reward_icons/Store_coin_icons/CoinPack_3"},
                                    {Rewards::COIN_4, "DB_Reward_icons/Store_coin_icons/CoinPack_4"},
                                    {Rewards::COIN_5, "DB_Reward_icons/Store_coin_icons/CoinPack_5"},
                                    {Rewards::COIN_6, "DB_Reward_icons/Store_coin_icons/CoinPack_5"},
                                    {Rewards::COINS, "DB_Reward_icons/Daily-Bonus-Rewards-Coins"},
                                    {Rewards::CHESTBOX_1, "MonthlyPass/Reward-Chest_A"},
                                    {Rewards::CHESTBOX_2, "MonthlyPass/Reward-Chest_B"},
                                    {Rewards::CHESTBOX_3, "MonthlyPass/Reward-Chest_C"},
                                    {Rewards::CHESTBOX_4, "MonthlyPass/Reward-Chest_D"},
                                    {Rewards::CHESTBOX_5, "MonthlyPass/Reward-Chest_E"},
                                    {Rewards::CHESTBOX_BASIC, "MonthlyPass/Reward-Chest_Basic"},
                                    {Rewards::CHESTBOX_GENERIC, "MonthlyPass/Reward-Chest_Generic"},
                                    {Rewards::X2, "reward_icons/SB_2xReward"},
                                    {Rewards::BROWN_ENVELOPE, "reward_icons/1_Brown_Envelope"},
                                    {Rewards::GREEN_ENVELOPE, "reward_icons/2_Green_Envelope"},
                                    {Rewards::BLUE_ENVELOPE, "reward_icons/3_Blue_Envelope"},
                                    {Rewards::PURPLE_ENVELOPE, "reward_icons/4_Purple_Envelope"},
                                    {Rewards::RED_ENVELOPE, "reward_icons/5_Red_Envelope"},
                                    {Rewards::RED_CARDS, "Collectibles/Redcard_icon_256"}};
    if (elsewhere.contains(iconName)) return FileOf(elsewhere, iconName);
    return StoreIconsFolderPath + FileOf(inStore, iconName);
}

std::string StoreRewardsIcons::GetRewardIconPath(const std::string& iconName) {
    if (envelopeFolders.contains(iconName)) return RewardIconsPath + FileOf(envelopeFolders, iconName);
    return RewardIcons::GetRewardIconPath(iconName);
}

std::string DailyBonus::GetRewardIconPath(const std::string& iconName) {
    static const Files files = {{Rewards::WILD, "Daily-Bonus-Rewards-WildCard"},
                                {Rewards::UNDO, "Daily-Bonus-Rewards-Undo"},
                                {Rewards::SLICER, "Daily-Bonus-Rewards-Slicer"},
                                {Rewards::INFINITE_SLICER, "Daily-Bonus-Rewards-Slicer_infinite"},
                                {Rewards::WINDMILL, "Daily-Bonus-Rewards-Windmill"},
                                {Rewards::INFINITE_WINDMILL, "Daily-Bonus-Rewards-Windmill_infinite"},
                                {Rewards::LUCKY_DICE, "Daily-Bonus-Rewards-Dice"},
                                {Rewards::INFINITE_DICE, "Daily-Bonus-Rewards-Dice_infinite"},
                                {Rewards::FIVE_CARDS, "Daily-Bonus-Rewards-Plus5"},
                                {Rewards::INFINITE_LIFE, "Daily-Bonus-Rewards-Life"},
                                {Rewards::COIN_1, "Daily-Bonus-Rewards-Coins"},
                                {Rewards::COIN_2, "Daily-Bonus-Rewards-Coins"},
                                {Rewards::COIN_3, "Daily-Bonus-Rewards-Coins"}};
    return RewardIconsPath + FileOf(files, iconName);
}

std::string Event::GetRequiredIconPath(const std::string& iconName) {
    return RequiredIconsPath + FileOf({{MilestoneRequirement::RED_CARDS, "Redcard_icon"}}, iconName);
}

std::string Event::GetRequiredImagePath(const std::string& iconName) {
    return RequiredImagePath +
           FileOf({{MilestoneRequirement::RED_CARDS, "Redcard_icon_256"}, {MilestoneRequirement::DIAMOND, "GG_Ruby"}}, iconName);
}

std::string Event::GetRewardIconPath(const std::string& iconName) {
    static const Files files = {{Rewards::WILD, "SB_Wildcard"},
                                {Rewards::UNDO, "SB_Undo"},
                                {Rewards::SLICER, "SB_Slicer"},
                                {Rewards::INFINITE_SLICER, "SB_Slicer_infinity"},
                                {Rewards::WINDMILL, "SB_Windmill"},
                                {Rewards::INFINITE_WINDMILL, "SB_Windmill_infinity"},
                                {Rewards::LUCKY_DICE, "SB_Dice"},
                                {Rewards::INFINITE_DICE, "SB_Dice_infinity"},
                                {Rewards::FIVE_CARDS, "SB_+5cards"},
                                {Rewards::INFINITE_LIFE, "SB_Life_infinity"},
                                {Rewards::X2, "SB_2xReward"},
                                {Rewards::COIN_1, "SB_Coinpack_1"},
                                {Rewards::COIN_2, "SB_Coinpack_2"},
                                {Rewards::COIN_3, "SB_Coinpack_3"},
                                {Rewards::CHESTBOX_1, "SB_Chestbox_1"},
                                {Rewards::CHESTBOX_2, "SB_Chestbox_2"},
                                {Rewards::CHESTBOX_3, "SB_Chestbox_3"},
                                {Rewards::JIGSAW_PUZZLE_PIECE, "SB_Puzzle_reward"},
                                {Rewards::BROWN_ENVELOPE, "1_Brown_Envelope"},
                                {Rewards::GREEN_ENVELOPE, "2_Green_Envelope"},
                                {Rewards::BLUE_ENVELOPE, "3_Blue_Envelope"},
                                {Rewards::PURPLE_ENVELOPE, "4_Purple_Envelope"},
                                {Rewards::RED_ENVELOPE, "5_Red_Envelope"}};
    return RewardIconsPath + FileOf(files, iconName);
}

std::string Event::GetChestClosedIconPath(const std::string& iconName) {
    return ChestIconsPath + FileOf({{Rewards::CHESTBOX_1, "Treasure_bronze"},
                                    {Rewards::CHESTBOX_2, "Treasure_silver"},
                                    {Rewards::CHESTBOX_3, "Treasure_gold"}},
                                   iconName);
}

std::string Event::GetChestFrontIconPath(const std::string& iconName) {
    return ChestIconsPath + FileOf({{Rewards::CHESTBOX_1, "Treasure_bronze_half"},
                                    {Rewards::CHESTBOX_2, "Treasure_silver_half"},
                                    {Rewards::CHESTBOX_3, "Treasure_gold_half"}},
                                   iconName);
}

std::string Event::GetChestOpenIconPath(const std::string& iconName) {
    return ChestIconsPath + FileOf({{Rewards::CHESTBOX_1, "Treasure_bronze_open"},
                                    {Rewards::CHESTBOX_2, "Treasure_silver_opem"},
                                    {Rewards::CHESTBOX_3, "Treasure_gold_open"}},
                                   iconName);
}

std::string ZuziruzUzazu::GetBackgroundImagePath() { return std::string(BackgroundImagePath) + "Reward_Panel_BG"; }
std::string ZuziruzUzazu::GetBonusBackgroundImagePath() { return std::string(BackgroundImagePath) + "Reward_Panel_BG_bonus"; }

std::string ZerirarCastle::GetEmoticonSpriteName(int number) { return fmt::format("Emoji_Board_{}", number); }
std::string ZerirarCastle::GetProfileAvtarSpriteName(int number) { return fmt::format("Profile_Icon-{:02}", number); }

std::string Social::GetProfileAssetSpritePath(const std::string& spriteName) { return ProfileAssetsFolderPath + spriteName; }

std::string StampCollection::GetEnvelopeFolderName(const std::string& envelopeName) {
    return FileOf(envelopeFolders, envelopeName);
}

std::string StampCollection::GetEnvelopeImagePath(const std::string& envelopeName, const std::string& imageName) {
    const std::string folder = GetEnvelopeFolderName(envelopeName);
    return folder.empty() ? "" : EnvelopeBasePath + folder + "/" + imageName;
}

std::vector<std::string> StampCollection::GetAllEnvelopeImagePaths(const std::string& envelopeName) {
    std::vector<std::string> paths;
    if (GetEnvelopeFolderName(envelopeName).empty()) return paths;
    for (const std::string& image : EnvelopeImageNames) paths.push_back(GetEnvelopeImagePath(envelopeName, image));
    return paths;
}

std::vector<std::string> StampCollection::GetChestImagesPath(int chestType) {
    std::string folder = "Star_Chest_Box_01";
    if (chestType == SILVER) folder = "Star_Chest_Box_02";
    if (chestType == GOLD) folder = "Star_Chest_Box_03";
    if (chestType == COLLECTION) folder = "Grand_ChestBox_Gold";
    if (chestType == GRAND_COLLECTION) folder = "Grand_ChestBox_Crystal";
    std::vector<std::string> paths;
    for (const char* image : {"Base", "icn_front_treasure", "icn_open_treasure", "icn_open_treasure (1)", "icn_open_treasure (2)",
                              "icn_open_treasure (3)", "icn_open_treasure (4)"})
        paths.push_back(ChestBoxesBasePath + folder + "/" + image);
    return paths;
}

}

std::string Strings::GetRewardDescription(const std::string& rewardName) {
    static const std::map<std::string_view, Localize> tooltips = {
        {Rewards::UNDO, Localize::SB_TOOLTIP_TXT_UNDO},
        {Rewards::WILD, Localize::SB_TOOLTIP_TXT_WILD},
        {Rewards::SLICER, Localize::SB_TOOLTIP_TXT_SLICER},
        {Rewards::INFINITE_SLICER, Localize::SB_TOOLTIP_TXT_SLICER},
        {Rewards::INFINITE_LIFE, Localize::SB_TOOLTIP_TXT_INFINITE_LIVES},
        {Rewards::COIN_1, Localize::SB_TOOLTIP_TXT_COINS},
        {Rewards::COIN_2, Localize::SB_TOOLTIP_TXT_COINS},
        {Rewards::COIN_3, Localize::SB_TOOLTIP_TXT_COINS},
        {Rewards::X2, Localize::SB_TOOLTIP_TXT_2X},
        {Rewards::FIVE_CARDS, Localize::SB_TOOLTIP_TXT_PLUS5},
        {Rewards::LUCKY_DICE, Localize::SB_TOOLTIP_TXT_LUCKY_DICE},
        {Rewards::INFINITE_DICE, Localize::SB_TOOLTIP_TXT_LUCKY_DICE},
        {Rewards::WINDMILL, Localize::SB_TOOLTIP_TXT_WINDMILL},
        {Rewards::INFINITE_WINDMILL, Localize::SB_TOOLTIP_TXT_WINDMILL},
        {Rewards::JIGSAW_PUZZLE_PIECE, Localize::SB_TOOLTIP_TXT_JIGSAW},
        {Rewards::BROWN_ENVELOPE, Localize::SB_TOOLTIP_TXT_BROWN_ENVELOPE},
        {Rewards::GREEN_ENVELOPE, Localize::SB_TOOLTIP_TXT_GREEN_ENVELOPE},
        {Rewards::BLUE_ENVELOPE, Localize::SB_TOOLTIP_TXT_BLUE_ENVELOPE},
        {Rewards::PURPLE_ENVELOPE, Localize::SB_TOOLTIP_TXT_PURPLE_ENVELOPE},
        {Rewards::RED_ENVELOPE, Localize::SB_TOOLTIP_TXT_RED_ENVELOPE}};
    const auto found = tooltips.find(rewardName);
    return found == tooltips.end() ? "" : LocalizationData::GetLocalizedString(found->second);
}

std::string Levels::GetLevelsPath(int level) { return fmt::format("levels/Level_{}", level); }
std::string Levels::GetInitialLevelsPaths(int level) { return fmt::format("levels/NewLevels/Level_{}", level); }

}
