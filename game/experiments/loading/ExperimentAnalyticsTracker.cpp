/*
 * Compares an experiment's latest assignment with the one last recorded under its id, and logs an
 * event if one of the cases fits. SendAnalyticsEvents chooses the event, logs it, and then marks
 * the assignment as sent in the shared instance. The mark has to come last, because it overwrites
 * what the comparisons read. It changes memory only: Save writes the record to its encrypted file
 * and Load brings it back. Failures of either are logged and not passed on.
 */
#include "game/experiments/loading/ExperimentAnalyticsTracker.h"

#include "game/abtest/VariableDetails.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"

using namespace Constants;

ExperimentAnalyticsTracker& ExperimentAnalyticsTracker::Instance() {
    static ExperimentAnalyticsTracker tracker;
    return tracker;
}

std::string ExperimentAnalyticsTracker::GetFilePath() { return ExperimentHelper::CachePathOf({"experiment_analytics_tracker"}); }

Task<> ExperimentAnalyticsTracker::Load() {
    const int64_t startTime = AnalyticsSDK::Now();
    try {
        const std::string text = co_await FileSystemManager::DecryptFileAsync(GetFilePath());
        // An empty text gives an empty tracker, so each experiment looks newly assigned. A text
        // that can't be parsed throws before the assignment, and the instance keeps what it had.
        Instance() = text.empty() ? ExperimentAnalyticsTracker() : FromJson<ExperimentAnalyticsTracker>(text);
    } catch (const std::exception& problem) {
        ExperimentHelper::LogFailure("ExperimentAnalyticsTracker.Load", problem, startTime);
    }
}

Task<> ExperimentAnalyticsTracker::Save() const try {
    co_await FileSystemManager::EncryptStringToFileAsync(GetFilePath(), ToJson(*this));
} catch (const std::exception& problem) {
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EVENT,
        {.kingdom = "ExperimentAnalyticsTracker.Save", .phylum = "Fail", .analyticsClass = problem.what()});
}

// Emptied last, since a load may still be under way.
Task<> ExperimentAnalyticsTracker::Reload() {
    const ExperimentAnalyticsTracker empty;
    // Save doesn't throw on a failed write, so the instance is emptied in that case too.
    co_await empty.Save();
    Instance() = empty;
}

ExperimentEventState ExperimentAnalyticsTracker::GetPreviousAssignment(int expId) const {
    const auto known = Experiments.find(expId);
    // An unknown experiment yields zeros, which the comparisons below read as "nothing known
    // before".
    return known == Experiments.end() ? ExperimentEventState() : known->second;
}

bool ExperimentAnalyticsTracker::ShouldFireReassigned(int expId, int variantId) const {
    const int previous = GetPreviousAssignment(expId).LastAssignedVariantId;
    // Going from variant 4 to 7 is a reassignment; going from 0 to 7 is not, as 0 stands for no
    // variant.
    return previous != 0 && previous != variantId;
}

bool ExperimentAnalyticsTracker::ShouldFireNewVersion(int expId, int expVersion) const {
    const int previous = GetPreviousVersion(expId);
    return previous != 0 && previous != expVersion;
}

bool ExperimentAnalyticsTracker::ShouldFireNoNewVersion(int expId, int expVersion) const {
    // Without the first test, an unknown experiment, whose previous version reads as 0, would pass
    // for unchanged when the latest version is 0.
    return Experiments.contains(expId) && GetPreviousVersion(expId) == expVersion;
}

void ExperimentAnalyticsTracker::MarkAsSent(int expId, int expVersion, int variantId) {
    Experiments[expId] = {.LastAssignedVersion = expVersion, .LastAssignedVariantId = variantId};
}

namespace ExperimentHelper {

namespace Words = AnalyticsConstants::Experiment;
using ABTestSDK::VariableDetails;
using Current = std::optional<ExperimentVariableDetails>;

static float LocalMark(const VariableDetails& latest) { return latest.IsLocalVersion.value_or(false) ? 1.0f : 0.0f; }

// Without a kingdom there is nothing to tell.
static EventProperties DescribeAssignment(const Current& current, const VariableDetails& latest, bool isUpgradeSkip) {
    // The first case that fits wins: never seen, other variant, other version, same version. If
    // variant 4 of version 2 becomes variant 7 of version 3, the event is a reassignment, with 2
    // as its family and 4 as its second value.
    const auto& tracker = ExperimentAnalyticsTracker::Instance();
    const ExperimentEventState previous = tracker.GetPreviousAssignment(latest.Id);
    EventProperties event;
    // Set ahead of the cases, since the test for a reassignment reads it. A missing variant
    // becomes 0.
    event.value = latest.VariantId.value_or(0);
    if (tracker.ShouldFireAssigned(latest.Id)) {
        event.kingdom = Words::ASSIGNED;
        if (isUpgradeSkip) event.analyticsClass = Words::UPGRADE_USER_SKIP;
        event.value2 = LocalMark(latest);
    } else if (tracker.ShouldFireReassigned(latest.Id, *event.value)) {
        event.kingdom = Words::REASSIGNED;
        if (current && !current->VariantName.empty()) event.analyticsClass = current->VariantName;
        event.family = std::to_string(previous.LastAssignedVersion);
        event.value2 = static_cast<float>(previous.LastAssignedVariantId);
    } else if (tracker.ShouldFireNewVersion(latest.Id, latest.Version)) {
        event.kingdom = Words::NEW_VERSION;
        event.family = std::to_string(previous.LastAssignedVersion);
    } else if (tracker.ShouldFireNoNewVersion(latest.Id, latest.Version)) {
        event.kingdom = Words::NO_NEW_VERSION;
    }
    // It can happen that no case fits: a record with version 0 and variant 0, followed by version
    // 2, leaves the kingdom unset.
    return event;
}

void SendAnalyticsEvents(std::string_view eventName, const Current& current, const VariableDetails& latest, bool isUpgradeSkip) {
    EventProperties event;
    // Taken from the device's copy and not from the tracker. With no copy at all, being unassigned
    // is still news.
    const bool wasUnassigned = current && current->Status == ABTestStatus::Unassigned;
    if (latest.Status == ABTestStatus::Assigned) {
        event = DescribeAssignment(current, latest, isUpgradeSkip);
    } else if (latest.Status == ABTestStatus::Unassigned && !wasUnassigned) {
        event.kingdom = Words::NOT_ASSIGNED;
        event.value2 = LocalMark(latest);
    }

    if (event.kingdom) {
        AnalyticsSDK::Text segment;
        // An empty optional compares as less than any number, so this also keeps an absent id from
        // being dereferenced. Segment 12 of version 3 is written "12:3", and without a version
        // "12:".
        if (latest.SegmentId > 0)
            segment =
                std::to_string(*latest.SegmentId) + ":" + (latest.SegmentVersion ? std::to_string(*latest.SegmentVersion) : "");
        AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = event.kingdom,
                                                   .phylum = std::to_string(latest.Id),
                                                   .analyticsClass = event.analyticsClass,
                                                   .order = std::to_string(latest.Version),
                                                   .family = event.family,
                                                   .value = event.value,
                                                   .value2 = event.value2,
                                                   .value3 = segment});
    }
    // Done even if nothing was logged, so that the next comparison starts from this answer. The
    // same assigned details sent again then count as no new version.
    ExperimentAnalyticsTracker::Instance().MarkAsSent(latest.Id, latest.Version, latest.VariantId.value_or(0));
}

}
