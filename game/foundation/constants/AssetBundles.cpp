/*
 * Builds two lookup tables that lead from an area's number to its download address and bundle
 * version, one for the present content address and one for the old one. Both work alike: on the
 * first call a lambda joins the address from Settings with the folder and bundle name of each row,
 * and later calls hand back the same finished map. Settings therefore has to be loaded before
 * either function is first called, since an address that changes afterwards is not picked up. The
 * tables share no state and count differently: the first starts at 0, the second at 1.
 */
#include "game/foundation/constants/AssetBundles.h"

#include "game/foundation/Settings.h"

namespace Constants::AssetBundles {

// The ids have gaps, so a caller has to allow for a missing entry: 15 to 18, 52 to 55, 57 to 59,
// 63 and 65 are absent.
const std::map<int, AssetBundle>& assetBundleData() {
    // A local static is initialised once, even if several threads make the first call together, so
    // the map is complete before anyone reads it and needs no lock later. If the lambda throws,
    // the next call runs it again.
    static const std::map<int, AssetBundle> table = [] {
        // Plain pointers and ints keep a row usable in a constexpr array; strings are only built
        // when the rows are copied into the map.
        struct Area {
            // Becomes the map key and has to be unique: a second row with the same id would
            // silently overwrite the first.
            int Id;
            const char* Folder;
            const char* Bundle;
            int Version;
        };
        // Folder and Bundle go into the address letter for letter, so respelling one, say
        // terrecearea, points the area to another file. Folder and version are independent of each
        // other: row 46 lies in v27 at version 5, row 0 in v2 at version 6.
        static constexpr Area areas[] = {
            {0, "v2", "castlearea", 6},            // Castle
            {1, "v2", "thinkingarea", 7},          // ThroneRoom
            {2, "v3", "meetingarea", 4},           // LivingRoom
            {3, "v2", "pokerarea", 7},             // GameRoom
            {4, "v2", "gardenarea", 6},            // Garden
            {5, "v2", "beacharea", 7},             // BeachCafe
            {6, "v2", "terrecearea", 7},           // Terrace
            {7, "v2", "clubarea_v2", 7},           // Lounge
            {8, "v2", "libraryarea", 7},           // Library
            {9, "v2", "minigolfarea", 3},          // MiniGolf
            {10, "v2", "poolarea", 6},             // PoolRoom
            {11, "v2", "campsitearea", 5},         // CampSite
            {12, "v2", "bowlingarea", 7},          // BowlingAlley
            {13, "v2", "snackbararea", 9},         // SnacksBar
            {14, "v2", "tennisarea", 5},           // TennisArea
            {20, "v2", "bowlingalleyarea", 4},     // BowlingAlleyArea
            {21, "v2", "viparea", 4},              // VIPRoom
            {22, "v2", "seasidecafearea", 4},      // SeasideCafe
            {23, "v2", "breakroomarea", 2},        // BreakRoom
            {24, "v2", "rooftop", 3},              // rooftop
            {25, "v2", "studyarea", 3},            // studyarea
            {26, "v2", "puttputt", 2},             // puttputt
            {27, "v2", "wildreness", 2},           // Wildreness
            {28, "v2", "cueclub", 3},              // CueClub
            {29, "v2", "greenspace", 2},           // GreenSpace
            {30, "v2", "claycourt", 2},            // ClayCourt
            {31, "v2", "gamezone", 2},             // GameZone
            {32, "v2", "noblelounge", 2},          // NobleLounge
            {33, "v2", "skydeck", 2},              // SkyDeck
            {34, "v2", "tastycorner", 2},          // TastyCorner
            {35, "v2", "thekingscourt", 2},        // TheKingsCourt
            {36, "v2", "royaldance", 2},           // VozudDance
            {37, "v2", "greentable", 2},           // GreenTable
            {38, "v2", "thedoghousearea", 3},      // thedoghousearea
            {39, "v2", "thebedchamber", 3},        // thebedchamber
            {40, "v2", "oldcastlearea", 4},        // oldcastlearea
            {41, "v2", "royalquarters", 3},        // VozudQuarters
            {42, "v2", "sandyshores", 3},          // SandyShores
            {43, "v2", "strikezone", 2},           // StrikeZone
            {44, "v2", "dizezadazkeep", 3},        // DizezadazKeep
            {45, "v2", "chillzone", 6},            // ChillZone
            {46, "v27", "minijunction", 5},        // MiniJunction
            {47, "v2", "trainroom", 6},            // TrainRoom
            {48, "v2", "newcastlearea", 2},        // NewCastleArea
            {49, "v2", "thinkingareav2", 2},       // thinkingareav2
            {50, "v2", "pokerareav2", 2},          // pokerareav2
            {51, "v2", "libraryareav2", 2},        // libraryareav2
            {56, "v4", "firestation", 7},          // firestation
            {60, "v4", "kingsbedroomv2", 5},       // kingsbedroomv2
            {61, "v4", "movienight", 5},           // movienight
            {62, "v4", "movieset", 1},             // movieset
            {64, "v4", "treehouse", 2},            // treehouse
            {67, "v2", "sunterrace", 2},           // sunterrace
            {68, "v2", "exercisestudio", 5},       // exercisestudio
            {69, "v3", "weaponvault", 6},          // weaponvault
            {70, "v2", "timetower", 5},            // timetower
            {71, "v2", "adventurekingdom", 5},     // adventurekingdom
            {72, "v2", "theislandescape", 5},      // theislandescape
            {73, "v2", "theeaselroom", 5},         // theeaselroom
            {74, "v2", "icearena", 5},             // icearena
            {75, "v2", "sundownersafaris_v2", 8},  // sundownersafaris
            {76, "v2", "stargazersperch_v3", 4},   // stargazersperch
            {77, "v2", "hangarbay", 4},            // hangarbay
            {78, "v2", "treetopretreat", 3},       // treetopretreat
            {80, "v5", "solitairegarden", 4},      // solitairegarden
            {81, "v5", "gardenpatio", 8},          // gardenpatio
            {82, "v4", "gardenareav3", 2},         // gardenareav3
            {83, "v3", "meetingareav2", 4},        // meetingareav2
            {84, "v4", "diamondhall", 5},          // diamondhall
            {85, "v5", "workshop", 7},             // workshop
            {86, "v5", "royalkitchen", 7},         // royalkitchen
            {87, "v4", "strikezonev2", 3},         // strikezonev2
            {88, "v5", "musicband", 4},            // musicband
            {89, "v4", "chillzonev2", 2},          // chillzonev2
            {90, "v5", "excavationsite", 3},       // excavationsite
            {91, "v5", "kingsmuseum", 4},          // kingsmuseum
            {92, "v3", "gardenareav2", 1},         // gardenareav2
            {93, "v5", "farmhouse", 1},            // farmhouse
            {94, "v5", "serenityspa", 1},          // serenityspa
            {95, "v5", "racingtrack", 1},          // racingtrack
            {96, "v5", "shipyard", 1},             // shipyard
            {97, "v5", "yachtdeck", 1},            // yachtdeck
            {98, "v5", "pizzeria", 1},             // pizzeria
            {99, "v5", "caravan", 1},              // caravan
            {100, "v5", "bootcamp", 1},            // bootcamp
            {101, "v5", "horsestable", 1},         // horsestable
            {102, "v6", "zendojo", 1},             // zendojo
            {103, "v8", "airport", 1},             // airport
            {104, "v7", "skatepark", 1},           // skatepark
            {105, "v9", "wintercottage", 1},       // wintercottage
            {106, "v9", "spacecenter", 1},         // spacecenter
            {107, "v9", "gamefactory", 1},         // gamefactory
            {108, "v10", "barbershop", 1},         // barbershop
        };
        const std::string& address = Settings::Text("content_address");
        std::map<int, AssetBundle> all;
        // No slash is put between the address and the folder, so content_address has to end in one
        // itself. Row 2 becomes key 2, with the address followed by v3/meetingarea and version 4.
        for (const Area& area : areas) all[area.Id] = {address + area.Folder + "/" + area.Bundle, area.Version};
        // These come with the game and have no address
        all[19] = {"", 6};  // Ballroom
        // These ids have no row in the array. If one were added there, the assignment here would
        // still win, because it runs after the loop, and the row's address would be lost.
        all[66] = {"", 1};  // dozarodev
        all[79] = {"", 1};  // zirazascastle
        return all;
    }();
    // The map lives until the statics are destroyed at exit, so callers can keep the reference
    // instead of copying the table.
    return table;
}

// The numbers run from 1 to 15 without gaps, each one higher than the id of the same area in
// assetBundleData: castlearea is 1 here and 0 there, tennisarea 15 here and 14 there. Subtract one
// before using such a number as a key of the other table.
const std::map<int, BundleData>& areaNumberBundleMapping() {
    static const std::map<int, BundleData> table = [] {
        struct Area {
            int Number;
            const char* Folder;
            const char* Bundle;
            int Version;
        };
        // Folders and versions belong to the old address and don't follow the table above:
        // castlearea is in v8 at version 4 here, but in v2 at version 6 there.
        static constexpr Area areas[] = {
            {1, "v8", "castlearea", 4},    {2, "v8", "thinkingarea", 3},  {3, "v8", "meetingarea", 3},
            {4, "v8", "pokerarea", 4},     {5, "v8", "gardenarea", 4},    {6, "v8", "beacharea", 4},
            {7, "v8", "terrecearea", 5},   {8, "v14", "clubarea", 5},     {9, "v8", "libraryarea", 3},
            {10, "v8", "minigolfarea", 2}, {11, "v8", "poolarea", 4},     {12, "v8", "campsitearea", 4},
            {13, "v9", "bowlingarea", 4},  {14, "v9", "snackbararea", 5}, {15, "v8", "tennisarea", 4},
        };
        // Unlike content_address, this setting should have no slash at its end, as the loop adds
        // one before the folder.
        const std::string& address = Settings::Text("old_content_address");
        std::map<int, BundleData> all;
        // The number is stored twice, as the key and as areaId, so areaId counts from 1 here.
        // Number 8 gives areaId 8, the address followed by /v14/clubarea, version 5 and the bare
        // name clubarea.
        for (const Area& area : areas)
            all[area.Number] = {area.Number, address + "/" + area.Folder + "/" + area.Bundle, area.Version, area.Bundle};
        return all;
    }();
    return table;
}

}
