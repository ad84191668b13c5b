#pragma once

#include <optional>
#include <string>

// What a device tells about itself beyond DeviceFacts. No rule of the game goes by it: it is for reports.
struct HardwareFacts {
    std::string Platform = "Unknown";  // or "Android", "iOS", "macOS", "Windows"
    std::string Kind = "Desktop";

    std::string GraphicsName = "Software";
    std::string GraphicsVendor;
    int GraphicsId = 0;
    int GraphicsVendorId = 0;
    int GraphicsMemoryInMB = 0;
    std::string GraphicsInterface = "software";
    std::string GraphicsVersion;
    int LargestTexture = 0;

    std::string BatteryStatus = "Unknown";
    float BatteryLevel = -1;  // from 0 to 1; -1 without a battery
    bool CanVibrate = false;
    bool HasAudio = false;

    int ScreenWidth = 0;  // in pixels
    int ScreenHeight = 0;
    float ScreenBrightness = 1;
    bool IsScreenKeptOn = false;

    bool IsOnMobileData = false;  // when it has a connection at all
    std::string PrivateDns;       // "hostname" when the owner chose a name server; only Android tells
    bool HasPlayServices = false;

    // A computer has neither.
    std::optional<std::string> AdvertisingId;
    std::optional<std::string> IsAdTrackingLimited;
};

namespace Hardware {

const HardwareFacts& Facts();      // as they were when first asked for
void Change(HardwareFacts facts);  // a test plays another device

std::string TimeZoneName();  // of standard time, also in summer: "CET"

}
