#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Downloads what live events keep under a label, in the background as soon as the catalogs are there, and knows how each label
// stands. Nothing that a listener throws gets past it.
class EventDownloadManager : public Component {
public:
    static inline Ref<EventDownloadManager> Instance;

    // ---- In the background ----

    void SetLabels(List<std::string> labels);
    bool IsDownloading() const { return isDownloading_; }

    bool IsLabelDownloaded(const std::string& label) const { return StatusOf(label) == LabelStatus::DOWNLOADED; }
    bool HasLabelResolved(const std::string& label) const { return StatusOf(label) >= LabelStatus::DOWNLOADED; }  // or failed

    // Called once, when the label is resolved; at once if it is. The answer is for unregistering.
    using LabelCallback = std::function<void(std::string label, bool success)>;
    int RegisterLabelCallback(const std::string& label, LabelCallback callback);
    void UnregisterLabelCallback(const std::string& label, int callback) { labelCallbacks_[label].erase(callback); }
    Event<std::string, bool> OnLabelDownloadComplete;

    // ---- While the player waits ----

    void DownloadLabel(std::string label, std::function<void()> onComplete, std::function<void(std::string)> onFailed,
                       std::function<void(float)> onProgress);

private:
    enum class LabelStatus { PENDING, DOWNLOADING, DOWNLOADED, FAILED };
    struct Listeners;

    void OnCreate() override;
    void OnStart() override { Run(WaitForInitializationAndDownload()); }

    LabelStatus StatusOf(const std::string& label) const;
    Task<> WaitForInitializationAndDownload();
    Task<> DownloadAllLabelsAsync(List<std::string> labels);
    static Task<bool> ProcessLabelDownloadAsync(std::string label);
    Task<> DownloadSingleLabelRoutine(std::string label, Listeners listeners);
    void DispatchLabelCompletion(const std::string& label, bool success);

    List<std::string> labels_;
    std::map<std::string, LabelStatus> labelStatuses_;
    std::map<std::string, std::map<int, LabelCallback>> labelCallbacks_;  // in the order in which they came
    int lastCallback_ = 0;
    bool isDownloading_ = false, downloadStarted_ = false;
};
