#pragma once

#include <cstdint>

#include "game/foundation/sdk/Installation.h"

namespace ABTestSDK {

// What the client knows of this installation and of the world around it.
class DeviceManager : public Installation {
public:
    // Until the service has assigned an installation id, each launch makes up a new one.
    DeviceManager();

    bool IsOnline = false;
    int64_t ServerTimestamp = 0;  // the last that was heard, in Unix milliseconds; 0: none yet
};

}
