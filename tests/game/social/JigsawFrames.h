#pragma once

#include "engine/data/Json.h"
#include "game/experiments/JigsawPuzzleInstanceVariableValue.h"
#include "game/experiments/loading/Slots.h"

// The theme "Sea", whose two frames lie in tests/downloads.
inline Shared<JigsawThemeDetails> AddSeaTheme() {
    auto& payload = ExperimentHelper::_jigsawPuzzleInstanceValue.Held;
    payload = MakeShared<JigsawPuzzleInstanceVariableValue>();
    FromJson(Json::Parse(R"({"ThemeDetails": [{"Identifier": "Sea", "FrameRewards": {
        "Silver": {"Identifier": "Frame_Sea_Silver", "RequiredPuzzleSets": 2},
        "Gold": {"Identifier": "Frame_Sea_Gold", "RequiredPuzzleSets": 4}}}]})"),
             *payload);
    return payload->ThemeDetails[0];
}
