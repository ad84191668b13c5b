#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/data/Log.h"
#include "engine/scene/Component.h"

// Passes errors of the log on to the service for crash reports. Nothing connects it to the log or starts it: it sends nothing.
class CrashlyticsManager : public Component {
public:
    // From any thread. Errors wait until the service is there.
    void HandleLog(const std::string& message, const std::string& stackTrace, Log::Level type);
    Task<> Initialize();

private:
    std::mutex lock_;
    std::vector<std::string> waiting_;
    bool isInitialized_ = false;
};
