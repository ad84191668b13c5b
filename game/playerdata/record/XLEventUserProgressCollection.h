#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/events/BaseXLEventUserProgress.h"

namespace FirebaseData {

// Whether the player's next run of an event starts in its XL variant. It outlives the single run.
struct XLEventUserProgressCollection {
    Shared<MonthlyPassXLEventUserProgress> MonthlyPass = MakeShared<MonthlyPassXLEventUserProgress>();
    Shared<SkyDashXLEventUserProgress> SkyDash = MakeShared<SkyDashXLEventUserProgress>();
    Shared<JigsawPuzzleXLEventUserProgress> JigsawPuzzle = MakeShared<JigsawPuzzleXLEventUserProgress>();

    Shared<BaseXLEventUserProgress> GetDetailsForEvent(const std::string& id) const;

    FIELDS(MonthlyPass, SkyDash, JigsawPuzzle)
};

}
