/*
 * Keeps what the game reports to the attribution service in one static State, where it can be read
 * back, and makes up the answer about the install from State's Campaign. StartMeasuring starts
 * Measure, which fires one of the two conversion events a frame later.
 */
#include "engine/outside/Attribution.h"

#include "engine/data/JsonDocument.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/time/Wait.h"

namespace Attribution {

static constexpr auto WasMeasured = "Attribution.WasMeasured";

State& TheDevice() {
    static State state;
    return state;
}

void Init(const std::string& devKey, const std::string& appId) {
    TheDevice().DevKey = devKey;
    TheDevice().AppId = appId;
}

static Task<> Measure() {
    // Gives control back to the caller of StartMeasuring before either event fires.
    co_await NextFrame();
    if (!Device::HasInternet()) co_return OnConversionDataFail("No connection to the attribution service");
    const std::string& campaign = TheDevice().Campaign;
    // With a campaign "Tea" on a first launch this gives is_first_launch true and af_status
    // "Non-organic", and the campaign's name is added below.
    Json data = Json::Object(
        {{"is_first_launch", !Preferences::Has(WasMeasured)}, {"af_status", campaign.empty() ? "Organic" : "Non-organic"}});
    if (!campaign.empty()) data.Set("campaign", campaign);
    // Set only after the flag was read above, and not when the connection is missing, so a failed
    // attempt doesn't use up the first launch.
    Preferences::SetInt(WasMeasured, 1);
    OnConversionDataSuccess(data.Text());
}

void StartMeasuring() { Start(Measure()); }

void SetCustomerUserId(const std::string& id) { TheDevice().CustomerUserId = id; }
void SetCurrentDeviceLanguage(const std::string& name) { TheDevice().DeviceLanguage = name; }
void SetUninstallToken(const std::string& pushToken) { TheDevice().UninstallTokens.push_back(pushToken); }

template <class Record>
static void Keep(std::vector<Record>& latest, Record record) {
    constexpr size_t kept = 200;
    // At 200 records the oldest goes before the new one is added at the end.
    if (latest.size() == kept) latest.erase(latest.begin());
    latest.push_back(std::move(record));
}
void SendEvent(const std::string& name, const Values& values) { Keep(TheDevice().Events, {name, values}); }
void LogAdRevenue(const AdRevenue& revenue) { Keep(TheDevice().AdRevenues, revenue); }

std::string DeviceId() { return "attribution:" + Device::Facts().Id; }
void WriteLog(const std::string& what, const std::string& text) { Log::Info("Attribution: {} {}", what, text); }

}
