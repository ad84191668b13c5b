#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"

// One week of the schedule: when it runs, and in which version of its pictures.
struct JigsawPuzzleInstance {
    std::string StartDate;  // "yyyy-MM-dd"
    std::string StartTime;  // "HH:mm"
    int Duration = 0;       // hours, while DurationInMins is 0
    int DurationInMins = 0;
    std::string BundleIdentifier;
    std::string BundleVersion;  // "3" or "v3"
    std::string BundleVersionIOS;
    bool ShouldForceLoad = false;  // its new version must not wait until the player opens it

    // As a wall clock shows them, in whichever zone the event names. They throw when the start can't be read.
    DateTime Start() const;
    DateTime End() const;

    std::string GetBundleIdentifier() const { return BundleIdentifier + "_" + BundleVersion; }
    const std::string& GetBundleVersion() const { return BundleVersion; }
    float ParsedVersion() const { return ParsedVersion(BundleVersion); }
    static float ParsedVersion(const std::string& version);  // -1 for what is no number

    FIELDS(StartDate, StartTime, Duration, DurationInMins, BundleIdentifier, BundleVersion, BundleVersionIOS, ShouldForceLoad)
};
