#pragma once

#include <string>

#include "engine/data/List.h"

// How the requests for downloadable assets are served.
struct AddressablesConfig {
    int MaxConcurrentDownloads = 3;  // read once, when the manager is created
    int RequestTimeoutSeconds = 120;
    int MaxRetryAttempts = 2;
    bool EnableDebugLogs = true;
    bool EnableAnalytics = true;
    bool LogAnalyticsForCachedLoads = false;
    bool CheckCacheBeforeDownload = true;
    bool AutoReleaseHandles = false;  // an asset is let go one frame after its caller got it

    // What is wrong with it; empty when nothing is
    List<std::string> Validate() const {
        List<std::string> faults;
        if (MaxConcurrentDownloads < 1) faults.Add("MaxConcurrentDownloads must be at least 1");
        if (RequestTimeoutSeconds < 1) faults.Add("RequestTimeoutSeconds must be at least 1");
        return faults;
    }
};
