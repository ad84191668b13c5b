/*
 * Wraps an experiment's first shipped file in the form of a device copy, so that one parser can
 * read both.
 */
#include "game/experiments/loading/ExperimentDefaults.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/loading/Batch.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/AnalyticsEvents.h"

std::optional<std::string> ExperimentDefaults::GetExperimentDefaults(const std::string& slug) {
    // Logged before the lookup, so a slug without defaults leaves a trace too.
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "GetExperimentDefaults",
                                                                                     .phylum = "Giving control value",
                                                                                     .analyticsClass = slug,
                                                                                     .order = AnalyticsSDK::NowText()});
    const auto paths = ExperimentHelper::GetDefaultPathsBySlug(slug);
    if (!paths) return {};
    // The text goes in unquoted and has to be JSON itself: {"a":1} becomes
    // {"variableValue":{"a":1}}. The list of paths must not be empty.
    return "{\"variableValue\":" + FileHandler::ReadFileFromResources(paths->front()) + "}";
}
