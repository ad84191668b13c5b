#pragma once

#include <stdexcept>

#include "engine/content/LoadHandle.h"
#include "engine/time/Wait.h"

namespace AddressablesAwaiter {

// Waits for a load, and throws its error when it has failed.
inline Task<> AsTask(LoadHandle handle) {
    co_await handle.Done();
    if (!handle.HasSucceeded())
        throw std::runtime_error(handle.Error().empty() ? "Addressables operation failed" : handle.Error());
}

// Waits for a download, whatever its end, and tells in every frame until then how far it has come.
inline Task<> Follow(LoadHandle handle, LoadHandle::Progress onProgress) {
    while (!handle.IsDone()) {
        if (onProgress) onProgress(handle.PercentComplete());
        co_await NextFrame();
    }
}

}
