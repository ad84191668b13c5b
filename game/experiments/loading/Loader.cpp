/*
 * Decides which loaders a player needs, reads their copies from the device, and hands payloads to
 * their slots. Take works out whether a version-gated experiment applies, while TakeCached
 * restores the stored decision. The slots use the same path when a getter needs a value before the
 * loaders have run.
 */
#include "game/experiments/loading/Loader.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileSystemManager.h"

namespace Known = Constants::ABTestVariables;

namespace ExperimentHelper {

using enum Loader::Form;

bool Loader::IsWanted() const {
    // Equality of two truths covers both sides: a buy-in user wants NoBuyInEconomy, and anyone
    // else wants an Economy loader for another experiment.
    if (Kind == Economy) return _isBuyInUser == (&Of == &Known::NoBuyInEconomy);
    if (&Of == &Known::Lives) return ShouldFetchLifeExperiment();
    return &Of != &Known::IosNotifPromptTimingSlugData &&
           &Of != &Known::LiveActivitySlugData;  // these two are for Apple's devices
}

std::string Loader::CachePath() const { return CachePathOf(Of); }

std::optional<ExperimentVariableDetails> Loader::ReadCache() const {
    const std::string text = FileSystemManager::DecryptFile(CachePath());
    // An empty text means that there is no copy, which is no error.
    if (text.empty()) return {};
    auto cached = ExperimentVariableDetails::Parse(text);
    Payload->Check(cached.Payload());
    return cached;
}

void Loader::Take(const Json& payload) const {
    Payload->Take(payload);
    if (Kind == VersionGated) Payload->Place.ShouldApply = Payload->Applies();
}

void Loader::TakeCached(const ExperimentVariableDetails& cached) const {
    Payload->Take(cached.Payload());
    if (Kind == VersionGated) Payload->Place.ShouldApply = cached.ShouldApplyExperiment;
}

// ---- A getter that comes before the loaders ----

const Loader& LoaderOf(const SlotBase& slot) {
    // The result is dereferenced at once, so the slot has to belong to a loader. For an economy,
    // the slot alone doesn't settle it, and the loader must also be the one this player wants.
    return *std::ranges::find_if(Loaders(), [&](const Loader& loader) {
        return &loader.Payload->Place == &slot && (loader.Kind != Economy || loader.IsWanted());
    });
}

void SlotBase::ReadCache() {
    const Loader& loader = LoaderOf(*this);
    // Without a copy the slot keeps its present value.
    if (const auto cached = loader.ReadCache()) loader.TakeCached(*cached);
}

void SlotBase::TryReadCache(const char* tag) try { ReadCache(); } catch (const std::exception& problem) {
    // A tag sends the problem to analytics, and a null tag only to the log. The caller sees no
    // exception in either case.
    if (tag)
        AnalyticsSDK::LogException(problem, tag);
    else
        Log::Warn("ExperimentHelper: Failed to load {} data: {}", LoaderOf(*this).Of.Slug, problem.what());
}

}
