/*
 * Gathers the folder and file names of bundled assets as text constants and declares the functions
 * that turn a reward, sprite or level into a path or sprite name. The text constants are plain
 * character pointers, so two of them cannot be joined with + or compared by content with ==; one
 * side must first become a std::string. The functions that look up by name take a std::string and
 * accept such a constant directly. Function and constant names recur in sibling namespaces, so the
 * qualifier decides which one is meant.
 */
#pragma once

#include <string>
#include <vector>

// Where the pictures, levels and tables that come with the game lie. A path that ends in "/" is a folder: it is also the
// answer for a reward that has no picture there.

namespace Constants::Resources::Images {
namespace RewardIcons {
// This folder lies inside DailyBonus::RewardIconsPath but is spelled out in full, so renaming
// "DB_Reward_icons" means changing both constants. The space in "Store Icons" belongs to the
// folder name.
inline constexpr auto StoreIconsFolderPath = "DB_Reward_icons/Store Icons/";
std::string GetRewardIconPath(const std::string& iconName);
}

namespace StoreRewardsIcons {
// Repeats StampCollection::EnvelopeBasePath as its beginning; the two must move together.
inline constexpr auto RewardIconsPath = "StampCollection/Envelope/Store_Icons/";
std::string GetRewardIconPath(const std::string& iconName);
}

namespace DailyBonus {
inline constexpr auto RewardIconsPath = "DB_Reward_icons/";
std::string GetRewardIconPath(const std::string& iconName);
}

namespace Event {
inline constexpr auto RequiredIconsPath = "Progressbar_Event_Icon/";
inline constexpr auto RequiredImagePath = "Collectibles/";
inline constexpr auto RewardIconsPath = "reward_icons/";
inline constexpr auto ChestIconsPath = "Treasure Box/";
std::string GetRequiredIconPath(const std::string& iconName);
std::string GetRequiredImagePath(const std::string& iconName);
std::string GetRewardIconPath(const std::string& iconName);
std::string GetChestClosedIconPath(const std::string& iconName);
std::string GetChestFrontIconPath(const std::string& iconName);
std::string GetChestOpenIconPath(const std::string& iconName);
}

namespace MonthlyPass {
// No lookup function goes with this folder. To append a picture name to it, one side of the + has
// to be a std::string.
inline constexpr auto RewardIconsPath = "MonthlyPass/";
}

namespace ZuziruzUzazu {
inline constexpr auto BackgroundImagePath = "ZuziruzUzazu/";
std::string GetBackgroundImagePath();
std::string GetBonusBackgroundImagePath();
}

namespace ZerirarCastle {
std::string GetEmoticonSpriteName(int number);
// Avatar numbers count from 1, and Constants::Size::NO_OF_AVTARS puts the last one at 152, so a
// zero-based index needs 1 added.
std::string GetProfileAvtarSpriteName(int number);
}

namespace Social {
inline constexpr auto ProfileAssetsFolderPath = "Social/Edit Profile/";
inline constexpr auto VIP_FRAME_1 = "Frame_VIP_01";
// Unlike the other VIP frame this name carries no number, so it cannot be built from a prefix and
// a counter.
inline constexpr auto XL_VIP_FRAME_1 = "Frame_XL_VIP";
inline constexpr auto DEFAULT_AVATAR = "Frame_BG";
inline constexpr auto FB_AVATAR = "Avatar_FB_button";
inline constexpr auto JIGSAW_FRAME_FALLBACK = "JigsawFrameFallback";
std::string GetProfileAssetSpritePath(const std::string& spriteName);

namespace BASIC_FRAMES {
inline constexpr auto BASIC_1 = "Frame_Basic_01";
inline constexpr auto BASIC_2 = "Frame_Basic_02";
inline constexpr auto BASIC_3 = "Frame_Basic_03";
inline constexpr auto BASIC_4 = "Frame_Basic_04";
inline constexpr auto BASIC_5 = "Frame_Basic_05";
inline constexpr auto BASIC_6 = "Frame_Basic_06";
inline constexpr auto BASIC_7 = "Frame_Basic_07";
inline constexpr auto BASIC_8 = "Frame_Basic_08";
inline constexpr auto BASIC_9 = "Frame_Basic_09";
// Listed in number order, so a frame stands at its number minus one: "Frame_Basic_04" is at index
// 3. A new frame must be added here as well as above, or code that walks the list will not meet
// it.
inline const std::vector<std::string> AllBasicFrames = {BASIC_1, BASIC_2, BASIC_3, BASIC_4, BASIC_5,
                                                        BASIC_6, BASIC_7, BASIC_8, BASIC_9};
}

namespace BASIC_AVATARS {
inline constexpr auto BASIC_1 = "Avatar_01";
inline constexpr auto BASIC_2 = "Avatar_02";
inline constexpr auto BASIC_3 = "Avatar_03";
inline constexpr auto BASIC_4 = "Avatar_04";
inline constexpr auto BASIC_5 = "Avatar_05";
inline constexpr auto BASIC_6 = "Avatar_06";
inline constexpr auto BASIC_7 = "Avatar_07";
inline constexpr auto BASIC_8 = "Avatar_08";
inline constexpr auto BASIC_9 = "Avatar_09";
inline constexpr auto BASIC_10 = "Avatar_10";
inline constexpr auto BASIC_11 = "Avatar_11";
inline constexpr auto BASIC_12 = "Avatar_12";
// The BASIC_ names here are avatars, while the same names in BASIC_FRAMES are frames. Opening both
// namespaces with using makes BASIC_1 to BASIC_9 ambiguous.
inline const std::vector<std::string> AllBasicAvatars = {BASIC_1, BASIC_2, BASIC_3, BASIC_4,  BASIC_5,  BASIC_6,
                                                         BASIC_7, BASIC_8, BASIC_9, BASIC_10, BASIC_11, BASIC_12};
}
}

namespace StampCollection {
// The values run from 0 for BRONZE to 4 for GRAND_COLLECTION and convert to the int that
// GetChestImagesPath takes. Inserting a type in the middle shifts the numbers after it, which
// matters wherever a chest type is held as a plain number.
enum ChestType { BRONZE, SILVER, GOLD, COLLECTION, GRAND_COLLECTION };

inline constexpr auto EnvelopeBasePath = "StampCollection/Envelope/";
inline constexpr auto ChestBoxesBasePath = "StampCollection/Chest_Boxes/";
// "Flap_08" stands at index 1 and again at index 11, so the 13 entries hold 12 different names.
// Keying images by name would merge the two; keep to positions where each entry counts.
inline const std::vector<std::string> EnvelopeImageNames = {"Envelope_Back", "Flap_08",   "Envelope_front", "Flap_01", "Flap_02",
                                                            "Flap_03",       "Flap_03_1", "Flap_04",        "Flap_05", "Flap_06",
                                                            "Flap_07",       "Flap_08",   "Emblem"};
// Empty for anything that is no envelope
std::string GetEnvelopeFolderName(const std::string& envelopeName);
std::string GetEnvelopeImagePath(const std::string& envelopeName, const std::string& imageName);
std::vector<std::string> GetAllEnvelopeImagePaths(const std::string& envelopeName);
// The base, the front, and the open chest in its five steps
std::vector<std::string> GetChestImagesPath(int chestType);
}

namespace SkyDash {
inline constexpr auto DefaultHeader = "Skydash/Skydash_Header";
// Lies in the monthly pass folder, not beside the default header, so the two share no common
// prefix.
inline constexpr auto XL_Header = "MonthlyPass/XL_Event/Season_popup/Header";
}
}

namespace Constants::Resources::Strings {
// What a reward does, in the player's language; empty for a reward without a tooltip
std::string GetRewardDescription(const std::string& rewardName);

namespace ZerirarCastle {
// What a player says who falls into the water
inline const std::vector<std::string> DrownExpressions = {
    "Not Again!",    "Soaked...",         "Drenched!",       "Missed It!",    "Epic Fail", "Splash Fail", "Oh No!",
    "I’ll be back!", "To infinity—oops!", "Pool: 1, Me: 0.", "puddle party!", "Wet Jedi!", "I'm Aquaman!"};
}
}

namespace Constants::Resources::Levels {
std::string GetLevelsPath(int level);
std::string GetInitialLevelsPaths(int level);
}

// The table that eases some levels: one level a line, for the levels from the first to the last named here
namespace Constants::Resources::LevelDifficulty {
inline constexpr auto CsvPath = "LevelDifficulty/level_difficulty";
// Both ends belong to the range: 5001 and 9000 are in it, 5000 and 9001 are not, which makes 4000
// levels.
inline constexpr auto CsvEaseStartLevel = 5001;
inline constexpr auto CsvEaseEndLevel = 9000;
// Columns count from 0, so the level is the first field of a line and the difficulty the second.
inline constexpr auto LevelColumnIndex = 0;
inline constexpr auto DifficultyColumnIndex = 1;
}

// Styles in which a player's name is written
namespace Constants::Resources::FontStyles::Social {
inline constexpr auto VIP_NAME_1 = "Namestyle_VIP_01";
inline constexpr auto XL_VIP_NAME_1 = "Namestyle_XL_VIP_01";
inline constexpr auto BASIC_NAME_1 = "Namestyle_Basic_01";
}
