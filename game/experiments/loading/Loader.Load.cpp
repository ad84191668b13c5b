/*
 * Carries out a loader's run: read the device's copy, get the latest variable, put its payload in
 * place, and write a new copy if the old one is stale. The copy is read first because the
 * analytics, the staleness test and the fallback all need it. When nothing should be fetched, an
 * existing copy ends the run at once. When a step fails, the copy is used, or else the shipped
 * default. The loader's Kind decides where runs differ.
 */
#include "game/experiments/loading/Loader.h"

#include "engine/data/Json.h"
#include "engine/time/Workers.h"
#include "game/abtest/VariableDetails.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/NoBuyInEconomyValue.h"
#include "game/experiments/loading/ExperimentAnalyticsTracker.h"
#include "game/experiments/loading/ExperimentDefaults.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"

using ABTestSDK::VariableDetails;
namespace Known = Constants::ABTestVariables;

namespace ExperimentHelper {

using enum Loader::Form;

namespace {

Json TextOrNull(const std::string& text) { return text.empty() ? Json() : Json(text); }

// One run of a loader.
class Loading {
public:
    Loading(const Loader& loader, bool shouldRefresh) : loader_(loader), shouldRefresh_(shouldRefresh) {}

    Task<> Run() {
        co_await ReadCache();
        // TakeCached restores the saved decision on whether a version-gated experiment applies,
        // while the fallback works it out again from the payload.
        if (cached_ && !ShouldFetchData()) co_return loader_.TakeCached(*cached_);
        try {
            latest_ = co_await GetLatest(loader_.Of, shouldRefresh_);
            if (MayGoWithoutAnswer()) co_return GoWithoutAnswer();
            co_await TakeLatest();
        } catch (const std::exception& problem) {
            Report(problem);
            // Outside the try block, so an exception from here leaves Load and reaches its caller.
            FallBack();
        }
    }

private:
    bool Is(Loader::Form form) const { return loader_.Kind == form; }

    void Report(const std::exception& problem) const {
        LogFailure(loader_.Name, problem, startTime_);
        if (Is(Reporting) || Is(Quiet)) AnalyticsSDK::LogException(problem, loader_.Name);
    }

    // A damaged copy counts as none, so that the next answer replaces it.
    Task<> ReadCache() try {
        cached_ = co_await OnWorker([loader = &loader_] { return loader->ReadCache(); }, Workers::DoInOrder);
    } catch (const std::exception& problem) {
        Report(problem);
    }

    bool MayGoWithoutAnswer() const {
        // Reporting loaders accept a missing value here, and Quiet ones an empty text as well. For
        // the other kinds TakeLatest throws on a missing value and takes an empty text as a null
        // payload.
        const bool isMissing = !latest_ || !latest_->Value;
        return (Is(Reporting) && isMissing) || (Is(Quiet) && (isMissing || latest_->Value->empty()));
    }

    void GoWithoutAnswer() const {
        if (Is(Reporting))
            AnalyticsSDK::LogException(
                std::runtime_error(std::string(loader_.Name) + ": GetVariable returned null or has null Value"), loader_.Name);
        FallBack();
    }

    void FallBack() const {
        if (cached_) return loader_.Take(cached_->Payload());
        // With neither a copy nor a default, the slot is left as it was.
        if (const auto shipped = ExperimentDefaults::GetExperimentDefaults(loader_.Of.Slug))
            loader_.Take(ExperimentVariableDetails::Parse(*shipped).Payload());
    }

    Task<> TakeLatest() const {
        if (!latest_) throw std::runtime_error("The experiment has no variable");
        // A version-gated loader learns in Take whether its payload applies, and the report
        // includes that, so it has to wait. Kinds that report last say nothing if the payload
        // fails; the others have reported by then.
        const bool isReportedLast = Is(VersionGated) || Is(Economy) || Is(Store);
        if (!isReportedLast) ReportAssignment();
        if (!latest_->Value) throw std::runtime_error("The variable has no value");
        loader_.Take(ParsePayload(*latest_->Value));
        // Kept apart from the condition below because it also changes the held economy. It has to
        // run after Take, which supplies that economy, and before WriteCache, which encodes it.
        const bool hasOtherLevels = Is(Economy) && !KeepLevelPacks();
        if (hasOtherLevels || IsCacheStale()) co_await WriteCache();
        if (isReportedLast) ReportAssignment();
    }

    void ReportAssignment() const {
        namespace Events = Constants::AnalyticsEvents;
        SendAnalyticsEvents(Is(Raw) ? Events::REMOTE_CONFIG : Events::EXPERIMENT, cached_, *latest_,
                            !loader_.Payload->Place.ShouldApply);
    }

    bool MustStartAfresh() const { return !cached_ || shouldRefresh_ || isAuthSwitching; }

    // Only the device's list says which packs are downloaded. Tells whether it still holds.
    bool KeepLevelPacks() const {
        if (MustStartAfresh()) return false;
        const Shared<NoBuyInEconomyValue>& economy = _noBuyInEconomyValue.Held;
        const Json kept = cached_->Payload();
        // With version 4 on both sides, the device's list replaces the one just taken, download
        // marks included. With 4 against 5, the new list stays and the copy is rewritten.
        if (kept["levelVersion"] != (economy ? Json(economy->levelVersion) : Json())) return false;
        FromJson(kept["levelData"], economy->levelData);
        return true;
    }

    bool IsCacheStale() const {
        // MustStartAfresh comes first, since it is what guarantees that there is a copy to
        // dereference.
        if (MustStartAfresh() || IsOtherAssignment(*cached_, *latest_)) return true;
        // A store also depends on its segment. Missing numbers count as 0, just as Record writes
        // them.
        if (Is(Store))
            return cached_->SegmentVariantId != latest_->SegmentVariantId.value_or(0) ||
                   cached_->SegmentVersion != latest_->SegmentVersion.value_or(0);
        return isUpdateMode && !Is(Raw);
    }

    // A full disk is no reason to play with an older payload.
    Task<> WriteCache() const try {
        // Raw loaders keep the service's answer whole, with the payload as text in Value; the
        // others store a record with the payload under a key of its own.
        // ExperimentVariableDetails::Payload copes with both text and JSON.
        co_await FileSystemManager::EncryptStringToFileAsync(loader_.CachePath(), Is(Raw) ? ToJson(*latest_) : Record().Text());
    } catch (const std::exception& problem) {
        Report(problem);
    }

    // Three files have differed from the others ever since they were first written.
    Json Record() const {
        // Experiments are told apart by address, so a loader must refer to the constant itself and
        // not to a copy.
        const Known::Experiment* const experiment = &loader_.Of;
        Json record = Json::Object({
            {"Status", TextOrNull(latest_->Status)},
            {"Version", latest_->Version},
            {"VariantId", latest_->VariantId.value_or(0)},
            {"Slug", TextOrNull(latest_->Slug)},
            {"Id", latest_->Id},
            {"VariantName", TextOrNull(latest_->VariantName)},
            {experiment == &Known::NoAdPopUpTrigger ? "VariableValue" : "variableValue", loader_.Payload->Encoded()},
            {"Type", TextOrNull(latest_->Type)},
        });
        if (experiment != &Known::StampRewardConfig)
            record.Set("ShouldApplyExperiment", experiment != &Known::DailyBonusV2 && loader_.Payload->Applies());
        if (Is(Store)) {
            record.Set("SegmentId", latest_->SegmentId.value_or(0));
            record.Set("SegmentVersion", latest_->SegmentVersion.value_or(0));
            record.Set("SegmentVariantId", latest_->SegmentVariantId.value_or(0));
        }
        return record;
    }

    const Loader& loader_;
    const bool shouldRefresh_;
    // Taken when the run is set up, so a reported failure is timed from before the cache was read.
    const int64_t startTime_ = AnalyticsSDK::Now();
    std::optional<ExperimentVariableDetails> cached_;
    Shared<VariableDetails> latest_;
};

}

Task<> Loader::Load(bool shouldRefresh) const {
    // Lives in this coroutine's frame, so the copy and the answer outlast each suspension of Run.
    Loading loading(*this, shouldRefresh);
    co_await loading.Run();
}

}
