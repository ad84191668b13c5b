#include "engine/device/Device.h"

#include <chrono>

DateTime Device::UtcNow() {
    using namespace std::chrono;
    return DateTime::FromUnixSeconds(0) + TimeSpan(duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / 100);
}
