#pragma once

#include <atomic>
#include <functional>
#include <memory>

#include "engine/net/Http.h"

// One request on the network's own thread.
struct Transfer {
    HttpRequest Request;
    std::string FilePath;                  // where the answer goes, if not into memory
    std::function<void(HttpAnswer)> Done;  // called on the main thread, once
    std::atomic<bool> Aborted = false;
    std::atomic<int64_t> Received = 0;
    std::atomic<int64_t> Expected = 0;
};

// The thread that carries all requests at once.
namespace Transfers {

void Begin(std::shared_ptr<Transfer> transfer);
void Abort(Transfer& transfer);

}
