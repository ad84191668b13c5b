#pragma once

#include <cstdint>

#include "engine/scene/Component.h"

// Reports once why the last run of the app ended. A reward that was lost with that run may be given back for some reasons.
class ApplicationExitInfo : public Component {
public:
    static inline Ref<ApplicationExitInfo> Instance;

    static bool IsPlatformSupported() { return true; }
    static bool IsSupported();  // the system keeps such records

    int GetLastExitReason() const { return lastExitReason_; }  // the number of an ExitReason; -1 when none was read
    int64_t GetLastExitTimestampMs() const { return lastExitTimestampMs_; }

    void PullAndReportOnce();

private:
    void OnCreate() override;
    void OnStart() override { PullAndReportOnce(); }

    bool pulledThisLaunch_ = false;
    int lastExitReason_ = -1;
    int64_t lastExitTimestampMs_ = 0;
};
