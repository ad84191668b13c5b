#pragma once
#include <string>
#include <vector>

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"

class Json;

// The dates of the jigsaw's weeks and of the stamp seasons. They are computed from the clock, so they never run out: the packs
// take turns from a fixed day on. An experiment has one beside its variants:
//   "calendar": {"epoch": "2026-01-05", "time": "08:00", "days": 42, "collections": ["Seaside", "Orchard"]}
// What has been served must not change, so packs are only ever added at the end, before the first round is over.
namespace Backend {

struct Calendar {
    struct Puzzle {
        std::string name, version = "1";
        FIELDS(name, version)
    };
    struct Frame {
        std::string name;
        int puzzles = 0;  // finished weeks of the theme
        FIELDS(name, puzzles)
    };
    struct Theme {
        std::string name;
        std::vector<Puzzle> puzzles;
        Frame silver, gold;
        FIELDS(name, puzzles, silver, gold)
    };

    std::string epoch, time;  // in UTC
    int days = 0;             // of one run; the next begins as it ends
    std::vector<std::string> collections;
    // A theme that returns must not be found completed, so its names carry the round: "Harbour-2".
    std::vector<Theme> themes;
    FIELDS(epoch, time, days, collections, themes)

    // Puts all runs from the epoch up to the next collection or theme into the payload, and tells how many they are.
    int FillIn(Json& payload, DateTime now) const;
};

}
