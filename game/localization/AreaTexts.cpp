#include "game/localization/AreaTexts.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/content/Strings.h"
#include "engine/data/JsonDocument.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Languages.h"
#include "game/foundation/constants/Screens.h"
#include "game/localization/LocalizationHelper.h"

namespace {

// An area that was drawn anew shares the texts of its older self.
struct AreaWords {
    int Id;
    const char* Name;
    const char* Tasks;
    int TaskCount;
};
constexpr AreaWords areas[] = {
    {1, "dozarodev", "dozarodev", 6},
    {2, "thinking_room", "throne_room", 8},
    {3, "meeting_room", "living_room", 9},
    {4, "poker_night", "game_room", 11},
    {5, "solitaire_garden", "solitaire_garden", 10},
    {6, "water_sport", "seaside_cafe", 10},
    {7, "sun_terrace", "sun_terrace", 10},
    {8, "club_house", "club_house", 11},
    {9, "library", "library", 10},
    {10, "mini_golf", "mini_golf", 10},
    {11, "pool_game", "cue_club", 10},
    {12, "camp_site", "camp_site", 10},
    {13, "bowling", "strike_zone", 10},
    {14, "snacks_bar", "snacks_bar", 10},
    {15, "tennis_court", "tennis_court", 10},
    {16, "ballroom", "ballroom", 8},
    {17, "bowling_alley", "strike_zone", 10},
    {18, "vip_room", "game_room", 11},
    {19, "seaside_cafe", "seaside_cafe", 10},
    {20, "break_room", "break_room", 9},
    {21, "roof_top", "sun_terrace", 10},
    {22, "study", "library", 10},
    {23, "mini_golf", "mini_golf", 10},
    {24, "wilderness", "camp_site", 10},
    {25, "cue_club", "cue_club", 10},
    {26, "green_space", "beach_park", 10},
    {27, "clay_court", "tennis_court", 10},
    {28, "game_zone", "game_room", 11},
    {29, "tasty_corner", "snacks_bar", 10},
    {30, "noble_lounge", "living_room", 9},
    {31, "vozud_dance", "ballroom", 8},
    {32, "the_kings_court", "throne_room", 8},
    {33, "green_table", "cue_club", 10},
    {34, "sky_deck", "sun_terrace", 10},
    {35, "king's_chamber", "king's_chamber", 9},
    {36, "sir_wag's_castle", "sir_wag's_castle", 10},
    {37, "new_castle", "dozarodev", 6},
    {38, "vozud_quarters", "king's_chamber", 9},
    {39, "sandy_shores", "seaside_cafe", 10},
    {40, "strike_zone", "strike_zone", 10},
    {41, "dizezadaz_keep", "sir_wag's_castle", 10},
    {42, "chill_zone", "break_room", 9},
    {43, "mini_junction", "train_room", 10},
    {44, "train_room", "train_room", 10},
    {45, "summer_castle", "summer_castle", 6},
    {46, "throne_room", "throne_room", 8},
    {47, "game_room", "game_room", 11},
    {48, "library", "library", 10},
    {49, "entrance", "entrance", 7},
    {50, "gym", "", 0},
    {51, "movie_night", "movie_night", 10},
    {52, "king's_suite", "king's_suite", 10},
    {53, "fun_park", "", 0},
    {54, "club_house", "club_house", 11},
    {55, "beach_house", "", 0},
    {56, "weapon_room", "", 0},
    {57, "fire_station", "fire_station", 11},
    {58, "movie_set", "movie_set", 10},
    {59, "art_studio", "", 0},
    {60, "ice_skating", "", 0},
    {61, "clock_tower", "", 0},
    {62, "safari", "safari", 10},
    {63, "dozarodev", "dozarodev", 6},
    {64, "sun_terrace", "sun_terrace", 10},
    {65, "exercise_studio", "exercise_studio", 10},
    {66, "weapon_vault", "weapon_vault", 10},
    {67, "time_tower", "time_tower", 10},
    {68, "adventure_park", "adventure_park", 10},
    {69, "island_escape", "island_escape", 11},
    {70, "the_easel_room", "the_easel_room", 10},
    {71, "ice_arena", "ice_arena", 10},
    {72, "safari", "safari", 10},
    {73, "starry_deck", "starry_deck", 9},
    {74, "hangar_base", "hangar_base", 11},
    {75, "treetop_retreat", "treetop_retreat", 9},
    {76, "ziraza's_castle", "ziraza's_castle", 9},
    {77, "solitaire_garden", "solitaire_garden", 10},
    {78, "garden_patio", "garden_patio", 14},
    {79, "garden", "beach_park", 10},
    {80, "living_room", "living_room", 9},
    {81, "excavation_site", "excavation_site", 12},
    {82, "king's_museum", "king’s_museum", 14},
    {83, "diamond_hall", "diamond_hall", 7},
    {84, "movie_set", "movie_set", 10},
    {85, "strike_zone", "strike_zone", 10},
    {86, "vozud_kitchen", "vozud_kitchen", 13},
    {87, "camp_site", "camp_site", 10},
    {88, "music_band", "music_band", 15},
    {89, "beach_park", "beach_park", 10},
    {90, "workshop", "workshop", 13},
    {91, "farmhouse", "farmhouse", 13},
    {92, "serenity_spa", "serenity_spa", 13},
    {93, "racing_track", "racing_track", 13},
    {94, "shipyard", "shipyard", 13},
    {95, "yacht_deck", "yacht_deck", 13},
    {96, "pizzeria", "pizzeria", 13},
    {97, "caravan", "caravan", 13},
    {98, "boot_camp", "boot_camp", 13},
    {99, "horse_stable", "horse_stable", 13},
    {100, "zen_dojo", "zen_dojo", 13},
    {101, "airport", "airport", 13},
    {102, "skate_park", "skate_park", 13},
    {103, "winter_cottage", "winter_cottage", 13},
    {104, "space_center", "space_center", 13},
    {105, "game_factory", "game_factory", 13},
    {106, "barber_shop", "barber_shop", 13},
};

const AreaWords* WordsOf(int id) {
    const auto found = std::ranges::find(areas, id, &AreaWords::Id);
    return found == std::end(areas) ? nullptr : found;
}

}

std::optional<std::string> AreaNameMapping::GetAreaNameKey(int areaIndex) {
    const AreaWords* area = WordsOf(areaIndex);
    if (!area) return std::nullopt;
    return fmt::format("area_name_{}", area->Name);
}

std::vector<int> AreaNameMapping::GetAllAreaIndices() {
    std::vector<int> all;
    for (const AreaWords& area : areas) all.push_back(area.Id);
    return all;
}

std::optional<std::string> UpgradeTaskMapping::GetUpgradeTaskKey(int areaIndex, int taskIndex) {
    static const std::map<std::pair<int, int>, const char*> borrowed = {
        {{3, 1}, "ballroom_task_5"},     {{3, 7}, "throne_room_task_3"},     {{11, 4}, "break_room_task_6"},
        {{11, 5}, "mini_golf_task_1"},   {{13, 6}, "strike_zone_task_7"},    {{13, 7}, "strike_zone_task_8"},
        {{13, 8}, "strike_zone_task_6"}, {{17, 6}, "strike_zone_task_7"},    {{17, 7}, "strike_zone_task_8"},
        {{17, 8}, "strike_zone_task_6"}, {{22, 6}, "library_task_7"},        {{22, 7}, "library_task_6"},
        {{24, 6}, "camp_site_task_7"},   {{24, 7}, "camp_site_task_6"},      {{27, 1}, "snacks_bar_task_2"},
        {{29, 1}, "library_task_8"},     {{30, 1}, "ballroom_task_5"},       {{30, 3}, "break_room_task_6"},
        {{30, 7}, "throne_room_task_3"}, {{31, 7}, "vozud_dance_task_7"},    {{33, 4}, "break_room_task_6"},
        {{33, 5}, "mini_golf_task_1"},   {{38, 5}, "vozud_quarters_task_5"}, {{41, 6}, "dizezadaz_keep_task_6"},
        {{100, 3}, "ballroom_task_1"},   {{101, 11}, "movie_night_task_8"},
    };
    const AreaWords* area = WordsOf(areaIndex);
    if (!area || taskIndex < 1 || taskIndex > area->TaskCount) return std::nullopt;
    if (const auto other = borrowed.find({areaIndex, taskIndex}); other != borrowed.end())
        return fmt::format("upgrade_task_{}", other->second);
    return fmt::format("upgrade_task_{}_task_{}", area->Tasks, taskIndex);
}

std::vector<std::pair<int, int>> UpgradeTaskMapping::GetAllUpgradeTasks() {
    std::vector<std::pair<int, int>> all;
    for (const AreaWords& area : areas)
        for (int task = 1; task <= area.TaskCount; ++task) all.emplace_back(area.Id, task);
    return all;
}

std::string LocalizationData::GetEnglishFallback(int areaIndex) {
    static const std::map<int, const char*> own = {{5, "Garden"},  {7, "Terrace"},   {8, "Club"},
                                                   {15, "Tennis"}, {18, "VIP Room"}, {32, "The King's Court"}};
    if (own.contains(areaIndex)) return own.at(areaIndex);
    const AreaWords* area = WordsOf(areaIndex);
    std::string name = area ? area->Name : "";
    std::ranges::replace(name, '_', ' ');
    for (size_t i = 0; i < name.size(); ++i)
        if (i == 0 || name[i - 1] == ' ') name[i] = char(std::toupper(name[i]));
    return name;
}

std::string LocalizationData::GetAreaName(int areaIndex) {
    const auto key = AreaNameMapping::GetAreaNameKey(areaIndex);
    return key ? LocalizationHelper::GetString(Constants::LocalizationTableNames::AREA_NAME, *key, GetEnglishFallback(areaIndex))
               : "";
}

std::string LocalizationData::GetUpgradeTaskEnglishFallback(int areaIndex, int taskIndex) {
    const std::string numbered = fmt::format("Task {}", taskIndex);
    const auto key = UpgradeTaskMapping::GetUpgradeTaskKey(areaIndex, taskIndex);
    if (!key) return numbered;
    const Strings::Table& english = Strings::TableOf(Constants::LanguageCodes::ENGLISH);
    if (const auto drawn = english.find("upgrade_task/" + *key); drawn != english.end()) return drawn->second;

    static const Json planned = Json::Parse(FileHandler::ReadFileFromResources("defaults/planned_tasks"));
    constexpr std::string_view before = "upgrade_task_", between = "_task_";
    const size_t at = key->rfind(between);
    return planned[key->substr(before.size(), at - before.size())][key->substr(at + between.size())].AsText(numbered);
}

std::string LocalizationData::GetUpgradeTaskDescription(int areaIndex, int taskIndex) {
    const std::string fallback = GetUpgradeTaskEnglishFallback(areaIndex, taskIndex);
    const auto key = UpgradeTaskMapping::GetUpgradeTaskKey(areaIndex, taskIndex);
    return key ? LocalizationHelper::GetString(Constants::LocalizationTableNames::UPGRADE_TASK, *key, fallback) : fallback;
}

std::string LocalizationData::GetAreaDescription(int areaIndex, int task) {
    std::string text = GetUpgradeTaskDescription(areaIndex, task + 1);
    if (text.empty()) AnalyticsSDK::LogException(std::runtime_error("GetAreaDescription"), fmt::format("{} {}", areaIndex, task));
    return text;
}
