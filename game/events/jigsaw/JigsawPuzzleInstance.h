#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "game/foundation/Extends.h"

// A puzzle as it is offered: when, and in which version of its pictures.
struct JigsawPuzzleInstance {
    std::string StartDate;
    std::string BundleIdentifier;
    std::string BundleVersion;
    bool ShouldForceLoad = false;  // its new version must not wait until the player opens it

    const std::string& GetBundleVersion() const { return BundleVersion; }
    float ParsedVersion() const { return Extends::FloatConversion(BundleVersion); }

    FIELDS(StartDate, BundleIdentifier, BundleVersion, ShouldForceLoad)
};
