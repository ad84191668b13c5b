#pragma once

#include <functional>

#include "engine/time/Task.h"

// Whoever brings the theme of a live event.
class IDownloadManager {
public:
    virtual Task<bool> CheckIfDownloadRequiredAsync() = 0;
    // Tells whether the theme is there. The progress of a download, from 0 to 1, ends with 1 either way.
    virtual Task<bool> DownloadWithProgress(std::function<void(float)> onProgress) = 0;

protected:
    ~IDownloadManager() = default;
};
