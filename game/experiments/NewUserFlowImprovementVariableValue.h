#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Names.h"
#include "game/experiments/LevelRange.h"

struct SkipAutoPopup {
    std::string PopupName;
    List<LevelRange> LevelRanges;

    FIELDS((PopupName, Key("pn")), (LevelRanges, Key("lr")))
};

// How a new player is led to the home screen, and which popups leave them alone there.
struct NewUserFlowImprovementVariableValue {
    bool IsEnabled = false;
    int SkipDashboardTillLevel = 1;
    List<SkipAutoPopup> SkipAutoPopupDetails;
    bool ShouldSuppressAdSpinAutoPopup = false;

    int GetSkipDashboardTillLevel() const { return std::max(1, SkipDashboardTillLevel); }
    bool ShouldSkipAutoPopup(std::string_view popupName, int level) const {
        return std::ranges::any_of(SkipAutoPopupDetails, [&](const SkipAutoPopup& skip) {
            return SameIgnoringCase(skip.PopupName, popupName) && IsLevelInOpenRanges(skip.LevelRanges, level);
        });
    }

    FIELDS(IsEnabled, (SkipDashboardTillLevel, Key("sdtl")), (SkipAutoPopupDetails, Key("sap")),
           (ShouldSuppressAdSpinAutoPopup, Key("ssasap")))
};
