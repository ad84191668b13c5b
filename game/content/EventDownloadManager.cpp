#include "game/content/EventDownloadManager.h"

#include <fmt/format.h>

#include "engine/data/Problem.h"
#include "game/content/DownloadReports.h"
#include "game/content/RequestOutcome.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"

COMPONENT(EventDownloadManager);

using namespace DownloadReports;
namespace LifeCycle = Constants::AnalyticsEvents::DownloadLifeCycle;
namespace Words = Constants::AnalyticsConstants;

static const std::string Own = "EventDownloadManager";

template <class Callback, class... Values>
static void SafeInvoke(const std::string& tag, Callback& callback, const Values&... values) try {
    if constexpr (requires { !callback; })
        if (!callback) return;
    callback(values...);
} catch (...) {
    AnalyticsSDK::LogException(Own + "." + tag);
}

static void LogLabelLifecycleEvent(const char* eventName, const std::string& label, int64_t bytes, const std::string& detail) {
    AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = Words::Experiment::CONTENT,
                                               .phylum = Own,
                                               .analyticsClass = label,
                                               .value2 = static_cast<float>(bytes),
                                               .value3 = detail});
}

static std::string TimeSince(int64_t start) { return Now() == start ? "" : fmt::format("{}ms", Now() - start); }

// The start of the game asks for the catalogs. When it got none, a request asks again and ends either way.
static Task<> WaitForCatalogs() {
    const auto& manager = AddressablesRequestManager::Instance;
    while (!manager || !manager->HasTriedToInitialize()) co_await NextFrame();
}

// Gives the bytes that came from the network; throws when the label isn't there.
static Task<int64_t> Request(std::string label, bool loadIntoMemory, std::function<void(float)> onProgress) {
    if (!AddressablesRequestManager::Instance) throw std::runtime_error("AddressablesRequestManager.Instance is null");
    AddressablesLoad<TemplateAsset> load{
        .OnProgress = std::move(onProgress),
        .OnDownloadStart = [label](int64_t bytes) { LogLabelLifecycleEvent(LifeCycle::STARTED, label, bytes, ""); },
        .Metadata = Own,
        .LoadIntoMemory = loadIntoMemory};
    const auto outcome = co_await RequestOutcome<TemplateAsset>::Of(label, std::move(load));
    if (outcome.Error) throw std::runtime_error(outcome.Error->Message.empty() ? "Download failed" : outcome.Error->Message);
    co_return outcome.DownloadSizeBytes;
}

void EventDownloadManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    labels_ = {Constants::Event::VezavOrerez::AddressableLabel};
}

// ---- How the labels stand ----

EventDownloadManager::LabelStatus EventDownloadManager::StatusOf(const std::string& label) const {
    const auto found = labelStatuses_.find(label);
    return found == labelStatuses_.end() ? LabelStatus::PENDING : found->second;
}

int EventDownloadManager::RegisterLabelCallback(const std::string& label, LabelCallback callback) {
    if (label.empty() || !callback) return 0;
    if (HasLabelResolved(label))
        SafeInvoke("LabelCallback." + label, callback, label, IsLabelDownloaded(label));
    else
        labelCallbacks_[label][lastCallback_ + 1] = std::move(callback);
    return ++lastCallback_;
}

void EventDownloadManager::DispatchLabelCompletion(const std::string& label, bool success) {
    labelStatuses_[label] = success ? LabelStatus::DOWNLOADED : LabelStatus::FAILED;
    for (auto& [id, callback] : std::exchange(labelCallbacks_[label], {}))
        SafeInvoke("LabelCallback." + label, callback, label, success);
    SafeInvoke("OnLabelDownloadComplete." + label, OnLabelDownloadComplete, label, success);
}

// ---- In the background ----

void EventDownloadManager::SetLabels(List<std::string> labels) {
    labels_ = std::move(labels);
    if (downloadStarted_) Run(WaitForInitializationAndDownload());
}

Task<> EventDownloadManager::WaitForInitializationAndDownload() {
    co_await WaitForCatalogs();
    if (isDownloading_) co_return;
    downloadStarted_ = true;
    List<std::string> labels = labels_;
    std::erase(labels, "");
    if (!labels.empty()) co_await DownloadAllLabelsAsync(std::move(labels));
}

Task<> EventDownloadManager::DownloadAllLabelsAsync(List<std::string> labels) try {
    Hold busy(isDownloading_);
    const int64_t start = Now();
    for (const std::string& label : labels) {
        if (IsLabelDownloaded(label)) continue;
        labelStatuses_[label] = LabelStatus::DOWNLOADING;
        const bool success = co_await ProcessLabelDownloadAsync(label);
        DispatchLabelCompletion(label, success);
    }
    const auto downloaded = std::ranges::count_if(labels, [this](const std::string& label) { return IsLabelDownloaded(label); });
    DevEvent({.kingdom = Words::SPLASH_TIMING,
              .phylum = Own,
              .analyticsClass = fmt::format("{}/{}", downloaded, labels.size()),
              .value2 = static_cast<float>(Now() - start)});
} catch (...) {
    AnalyticsSDK::LogException("EventDownloadManager.DownloadAllLabelsAsync");
}

Task<bool> EventDownloadManager::ProcessLabelDownloadAsync(std::string label) try {
    const int64_t start = Now();
    const int64_t bytes = co_await Request(label, true, nullptr);
    if (bytes != 0) LogLabelLifecycleEvent(LifeCycle::COMPLETED, label, bytes, TimeSince(start));
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("EventDownloadManager.ProcessLabelDownload." + label);
    LogLabelLifecycleEvent(LifeCycle::FAILED, label, 0, MessageOf());
    co_return false;
}

// ---- While the player waits ----

struct EventDownloadManager::Listeners {
    std::function<void()> OnComplete;
    std::function<void(std::string)> OnFailed;
    std::function<void(float)> OnProgress;

    void Progress(float fraction) const { SafeInvoke("SafeInvokeProgress", OnProgress, fraction); }
    void Fail(const std::string& error) const { SafeInvoke("SafeInvokeFailed", OnFailed, error); }
    void Complete() const {
        Progress(1);
        SafeInvoke("SafeInvokeComplete", OnComplete);
    }
};

void EventDownloadManager::DownloadLabel(std::string label, std::function<void()> onComplete,
                                         std::function<void(std::string)> onFailed, std::function<void(float)> onProgress) {
    Listeners listeners{std::move(onComplete), std::move(onFailed), std::move(onProgress)};
    if (label.empty()) return listeners.Fail("Label is null or empty");
    Run(DownloadSingleLabelRoutine(std::move(label), std::move(listeners)));
}

Task<> EventDownloadManager::DownloadSingleLabelRoutine(std::string label, Listeners listeners) {
    if (!IsLabelDownloaded(label)) co_await WaitForCatalogs();
    if (IsLabelDownloaded(label)) co_return listeners.Complete();
    labelStatuses_[label] = LabelStatus::DOWNLOADING;
    const int64_t start = Now();
    std::optional<std::string> error;
    try {
        std::function<void(float)> onProgress = [listeners](float fraction) { listeners.Progress(fraction); };
        co_await Request(label, false, std::move(onProgress));
    } catch (...) {
        error = MessageOf();
    }
    DispatchLabelCompletion(label, !error);
    LogLabelLifecycleEvent(error ? LifeCycle::FAILED : LifeCycle::COMPLETED, label, 0, error.value_or(TimeSince(start)));
    error ? listeners.Fail(*error) : listeners.Complete();
}
