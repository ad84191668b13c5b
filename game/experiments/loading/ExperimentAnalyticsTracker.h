#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Fields.h"
#include "engine/time/Task.h"
#include "game/experiments/loading/ExperimentVariableDetails.h"

namespace ABTestSDK {
struct VariableDetails;
}

struct ExperimentEventState {
    int LastAssignedVersion = 0;
    int LastAssignedVariantId = 0;

    FIELDS(LastAssignedVersion, LastAssignedVariantId)
};

// Remembers which version and variant of each experiment analytics last heard of.
struct ExperimentAnalyticsTracker {
    std::map<int, ExperimentEventState> Experiments;  // by the experiment's id

    static ExperimentAnalyticsTracker& Instance();
    static Task<> Load();  // its file is read before those of the loaders, so they needn't wait for this
    Task<> Save() const;
    static Task<> Reload();  // for another account: all is news again
    static std::string GetFilePath();

    bool ShouldFireAssigned(int expId) const { return !Experiments.contains(expId); }
    bool ShouldFireReassigned(int expId, int variantId) const;
    bool ShouldFireNewVersion(int expId, int expVersion) const;
    bool ShouldFireNoNewVersion(int expId, int expVersion) const;
    ExperimentEventState GetPreviousAssignment(int expId) const;
    int GetPreviousVersion(int expId) const { return GetPreviousAssignment(expId).LastAssignedVersion; }
    void MarkAsSent(int expId, int expVersion, int variantId);

    FIELDS(Experiments)
};

namespace ExperimentHelper {

// Tells analytics how the latest assignment stands to the one they know. `isUpgradeSkip`: its payload isn't used.
void SendAnalyticsEvents(std::string_view eventName, const std::optional<ExperimentVariableDetails>& current,
                         const ABTestSDK::VariableDetails& latest, bool isUpgradeSkip);

}
