#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct JigsawPuzzleEventUserProgress;
struct MonthlyPassEventUserProgress;
struct SkyDashEventUserProgress;
struct ZerirarCastleEventUserProgress;
namespace FirebaseData {
struct EventUserProgress;
}

// What a card on the lock screen needs to know of the live events. An event that does not run has no progress.
struct LiveActivityEvents {
    template <class Record>
    struct Running {
        Shared<Record> Progress;
        int UnlockLevel = 0;
    };
    template <class Record>
    struct WithMilestones : Running<Record> {
        int MilestoneRequirement = 0;  // of the current one
    };

    struct : WithMilestones<FirebaseData::EventUserProgress> {
        std::string Id;  // of the kind that runs
    } ProgressBar;

    WithMilestones<SkyDashEventUserProgress> SkyDash;

    struct : WithMilestones<MonthlyPassEventUserProgress> {
        std::string HeaderTitle;  // of this month's theme, in the player's language
        bool HasUserCompletedAllMilestones = false;
        int BonusBankRequirement = 0, BonusBankMaxLimit = 0;
    } MonthlyPass;

    struct : Running<JigsawPuzzleEventUserProgress> {
        List<List<int>> PieceRequirements;  // in the shape of the progress's CurrentPuzzleProgress
    } Jigsaw;

    Running<ZerirarCastleEventUserProgress> ZerirarCastle;
};
