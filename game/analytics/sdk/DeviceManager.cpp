/*
 * Gathers the facts about the device as a map of texts and notices when a watched detail differs
 * from the value last reported. The watched values are kept in preferences, so the comparison also
 * works from one start of the app to the next. Building the map records a watched value only where
 * none is stored yet; handing out a change stores the present values, so it is reported once. The
 * first session's check builds the map before Initialize has run, and Initialize then builds it
 * again with the device's id.
 */
#include "game/analytics/sdk/DeviceManager.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "game/analytics/sdk/PreferenceKeys.h"

namespace HM::Tessary {

// The details whose change is worth an event, and where their last reported value is kept.
struct Watched {
    const char* Name;
    Preference<std::string> Recorded;

    // A detail that the map lacks counts as empty text, so losing a recorded one is a change like
    // any other.
    std::string In(const DeviceDetails& details) const { return details.contains(Name) ? details.at(Name) : ""; }
};
static constexpr Watched System{"OperatingSystem", Stored::OperatingSystem},
    AdvertisingId{"AdvertisingId", Stored::AdvertisingId},
    AdTrackingLimit{"isLimitAdTrackingEnabled", Stored::IsLimitAdTrackingEnabled};
static constexpr Watched AllWatched[] = {System, AdvertisingId, AdTrackingLimit};

DeviceManager::DeviceManager() : Installation(Stored::UniqueInstanceId, Stored::HasServerSetIId) {}

void DeviceManager::Initialize() {
    // Only the first time: by a later one other threads may be stamping events with it.
    if (deviceUniqueIdentifier_.empty()) deviceUniqueIdentifier_ = Device::Facts().Id;
    ReadInstallation();
    // Comes after the id is set, because the map holds a copy of it.
    buildDeviceDetails();
}

const std::string& DeviceManager::GetDevicePlatformName() { return Hardware::Facts().Platform; }

int DeviceManager::GetClientId() {
    const std::string& platform = GetDevicePlatformName();
    return platform == "Android" ? 0 : platform == "iOS" ? 1 : -1;
}

void DeviceManager::buildDeviceDetails() {
    using fmt::to_string;
    const auto flag = [](bool is) { return is ? "True" : "False"; };
    const DeviceFacts& device = Device::Facts();
    const HardwareFacts& hardware = Hardware::Facts();
    // Replaces the whole map, so an optional detail from an earlier build can't linger. For the
    // orientation, 1080 by 1920 gives Portrait, while a square screen counts as Landscape.
    deviceDetails_ = {
        {"DeviceName", device.Name},
        {"DeviceModel", device.Model},
        {"DeviceType", hardware.Kind},
        {"DeviceUniqueIdentifier", deviceUniqueIdentifier_},
        {System.Name, device.OperatingSystem},
        {"ProcessorType", device.Processor},
        {"ProcessorCount", to_string(device.ProcessorCount)},
        {"SystemMemorySize", to_string(device.MemoryInMB)},
        {"GraphicsDeviceName", hardware.GraphicsName},
        {"GraphicsDeviceVendor", hardware.GraphicsVendor},
        {"GraphicsDeviceID", to_string(hardware.GraphicsId)},
        {"GraphicsDeviceVendorID", to_string(hardware.GraphicsVendorId)},
        {"GraphicsDeviceType", hardware.GraphicsInterface},
        {"GraphicsMemorySize", to_string(hardware.GraphicsMemoryInMB)},
        {"GraphicsDeviceVersion", hardware.GraphicsVersion},
        {"DeviceMaximumTextureSize", to_string(hardware.LargestTexture)},
        // The engine draws flat pictures from one thread, whatever else the graphics card could do.
        {"GraphicsShaderLevel", "0"},
        {"GraphicsMultiThreaded", flag(false)},
        {"SupportedRenderTargetCount", "1"},
        {"SupportsShadows", flag(false)},
        {"SupportsMotionVectors", flag(false)},
        {"Supports3DTextures", flag(false)},
        {"DeviceSupportsComputeShaders", flag(false)},
        {"BatteryStatus", hardware.BatteryStatus},
        {"BatteryLevel", to_string(hardware.BatteryLevel)},
        {"SupportsVibration", flag(hardware.CanVibrate)},
        {"SupportsAudio", flag(hardware.HasAudio)},
        {"ScreenWidth", to_string(hardware.ScreenWidth)},
        {"ScreenHeight", to_string(hardware.ScreenHeight)},
        {"ScreenDPI", to_string(device.DotsPerInch)},
        {"ScreenOrientation", hardware.ScreenWidth >= hardware.ScreenHeight ? "Landscape" : "Portrait"},
        {"ScreenBrightness", to_string(hardware.ScreenBrightness)},
        {"ScreenTimeout", hardware.IsScreenKeptOn ? "NeverSleep" : "SystemSetting"},
        {"DeviceTimezone", Hardware::TimeZoneName()},
    };
    // Without a value the key stays out of the map. GetUpdatedDeviceDetails takes a missing
    // advertising id as the sign that the limit counts.
    if (hardware.AdvertisingId) deviceDetails_[AdvertisingId.Name] = *hardware.AdvertisingId;
    if (hardware.IsAdTrackingLimited) deviceDetails_[AdTrackingLimit.Name] = *hardware.IsAdTrackingLimited;

    // The first values are no change.
    for (const Watched& watched : AllWatched)
        if (!watched.Recorded.Exists() && deviceDetails_.contains(watched.Name)) watched.Recorded.Set(watched.In(deviceDetails_));
}

DeviceDetails& DeviceManager::GetDeviceDetails() {
    // The fixed entries keep a built map from being empty, so empty means that it wasn't built
    // yet.
    if (deviceDetails_.empty()) buildDeviceDetails();
    return deviceDetails_;
}

// Compares the stored values with the map as it was last built; the device itself isn't asked
// again.
DeviceDetails DeviceManager::GetUpdatedDeviceDetails() {
    const DeviceDetails& details = GetDeviceDetails();
    const auto differs = [&](const Watched& watched) { return watched.In(details) != watched.Recorded.Get(); };
    // The limit counts only for a device that has no advertising id.
    const bool hasLimitChanged = !details.contains(AdvertisingId.Name) && differs(AdTrackingLimit);
    if (!differs(System) && !differs(AdvertisingId) && !hasLimitChanged) return {};
    // All three are recorded, also those that didn't differ or didn't count. If the stored system
    // is "14" and the map says "15", this call returns every detail and stores "15"; the next one
    // finds them equal and returns none.
    for (const Watched& watched : AllWatched) watched.Recorded.Set(watched.In(details));
    return details;
}

}
