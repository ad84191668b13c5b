/*
 * Brings the remote config into FirebaseConfig from the best source at hand. LoadRemoteData first
 * reads the record and the document from the device; if there is a record and the service may not
 * be asked, the document is used, else the service's answer is. An answer that differs from what
 * the device has is written back by Keep. After a failure the value in the record is tried, then
 * the default that came with the game.
 */
#include "engine/data/Json.h"
#include "game/abtest/VariableDetails.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/loading/ExperimentAnalyticsTracker.h"
#include "game/experiments/loading/ExperimentDefaults.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/FirebaseConfig.h"

using Constants::ABTestVariables::RemoteConfig;

// The remote config comes as an experiment too. The device keeps the service's answer, and the document alone beside it.
namespace ExperimentHelper {

constexpr auto Step = "LoadRemoteData";

static std::string DocumentPath() { return FileHandler::GetPath(StaticData::DefaultData, StaticData::DefaultData); }

// A missing or empty document is refused before FirebaseConfig sees it, so callers can go on to
// their next source.
static bool TrySet(const std::optional<std::string>& document) {
    return document && !document->empty() && FirebaseConfig::Instance->SetData(*document);
}

// A damaged file counts as none, so that the next answer replaces it.
static Task<std::optional<ExperimentVariableDetails>> ReadRecord(int64_t startTime) try {
    const std::string text = co_await FileSystemManager::DecryptFileAsync(CachePathOf(RemoteConfig));
    // An empty text counts as no record, and unlike a damaged one it isn't logged.
    if (text.empty()) co_return std::nullopt;
    co_return ExperimentVariableDetails::Parse(text);
} catch (const std::exception& problem) {
    LogFailure(Step, problem, startTime);
    co_return std::nullopt;
}

static Task<std::string> ReadDocument() try {
    co_return co_await FileSystemManager::DecryptFileAsync(DocumentPath());
} catch (const std::exception&) {
    // The empty text makes TrySet refuse the document, and makes it differ from a record that has
    // a value, so it gets written anew.
    co_return "";
}

// The record comes last, since it says that both are up to date.
static Task<> Keep(Shared<ABTestSDK::VariableDetails> latest, int64_t startTime) try {
    // If the run ends between the two writes, the old record stands beside the new document. Their
    // values differ, so the next answer that is fetched writes both again.
    co_await FileSystemManager::EncryptStringToFileAsync(DocumentPath(), *latest->Value);
    co_await FileSystemManager::EncryptStringToFileAsync(CachePathOf(RemoteConfig), ToJson(*latest));
} catch (const std::exception& problem) {
    LogFailure(Step, problem, startTime);
}

Task<> LoadRemoteData(bool shouldRefresh) {
    const int64_t startTime = AnalyticsSDK::Now();
    const auto cached = co_await ReadRecord(startTime);
    const std::string document = co_await ReadDocument();
    try {
        // Without a record the service is asked even when ShouldFetchData says no.
        if (cached && !ShouldFetchData()) {
            if (TrySet(document)) co_return;
            // Leads to the catch below, where the record's own value gets its turn.
            throw std::runtime_error("The copy of the remote config can't be read");
        }
        const auto latest = co_await GetLatest(RemoteConfig, shouldRefresh);
        if (!latest) throw std::runtime_error("The experiment has no variable");
        SendAnalyticsEvents(Constants::AnalyticsEvents::REMOTE_CONFIG, cached, *latest, false);
        if (!TrySet(latest->Value)) throw std::runtime_error("The remote config can't be read");
        // Both files must agree with each other, and the record with the answer's version and
        // variant.
        const bool isUpToDate = cached && !IsOtherAssignment(*cached, *latest) && cached->Value == document;
        // Comes after the config is in use, and Keep handles its own failures, so a full disk
        // doesn't undo a good answer.
        if (!isUpToDate || shouldRefresh || isAuthSwitching) co_await Keep(latest, startTime);
    } catch (const std::exception& problem) {
        LogFailure(Step, problem, startTime);
        if (cached && TrySet(cached->Value)) co_return;
        TrySet(ExperimentVariableDetails::Parse(ExperimentDefaults::GetExperimentDefaults(RemoteConfig.Slug).value())
                   .Payload()
                   .Text());
    }
}

}
