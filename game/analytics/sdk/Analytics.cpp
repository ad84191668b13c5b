/*
 * Passes the game's calls on to the parts held in Services and joins those parts together. A
 * logged event is stamped and queued in memory by logging, written to disk by files and sent from
 * there through network. A new session resets the numbering of events and looks for changes of the
 * device. A pause cancels the uploads that SendEventsToServer began and writes the queue to disk
 * before it returns, while other writes and uploads run as tasks that nobody waits for.
 */
#include "game/analytics/sdk/Analytics.h"

#include "engine/device/LifecycleController.h"
#include "engine/time/Workers.h"
#include "game/analytics/sdk/Constants.h"
#include "game/analytics/sdk/DeviceManager.h"
#include "game/analytics/sdk/EventFileManager.h"
#include "game/analytics/sdk/EventLoggingManager.h"
#include "game/analytics/sdk/NetworkService.h"
#include "game/analytics/sdk/PreferenceKeys.h"
#include "game/analytics/sdk/SessionManager.h"

namespace HM::Tessary {

// Members are built from top to bottom, and each part takes references to parts above it, so the
// order of these declarations matters.
struct Analytics::Services {
    DeviceManager device;
    NetworkService network{device};
    SessionManager sessions;
    EventFileManager files{network, device};
    EventLoggingManager logging{device, files, sessions};
    Cancel cts;  // of the uploads that the game asked for since the last pause

    // The queue goes to the files first, because an upload pass sends only what it finds there.
    // Events logged just before the call thus go along.
    Task<> Upload(bool shouldCheckInternet, Cancel cancel) {
        co_await logging.TriggerManualProcessing();
        co_await files.SendEventsToServer(shouldCheckInternet, cancel);
    }
    // Has its own gate in files, so it can run while an Upload is still busy, and no pause cancels
    // it.
    Task<> UploadBeside() {
        co_await logging.TriggerManualProcessing();
        co_await files.SendEventsToServerAsync();
    }
    Task<> Logout() try { co_await network.LogoutUser(); } catch (const std::exception&) {
        // Nobody waits for it, and the next sign-in ends the old token anyway.
    }
};

Analytics& Analytics::Instance() {
    static Analytics& instance = *new Analytics;  // its tasks run until the program ends
    return instance;
}

// A stored token spares Configure the sign-in. The installation gets an id here only on a first
// open for which the server has set none; the flag is cleared with it, so the next start keeps
// that id.
Analytics::Analytics() : services_(std::make_unique<Services>()), token_(Stored::Token.Get()) {
    services_->sessions.OnNewSessionStart.Add([this] { OnNewSessionStart(); });
    if (Stored::IsFirstAppOpen.Get(true) && !Stored::HasServerSetIId.Get()) {
        services_->device.CreateInstallationId();
        Stored::IsFirstAppOpen.Set(false);
    }
    OnNewSessionStart();  // the first began before this could listen
    LifecycleController::OnPauseChanged.Add([this](bool pauseStatus) { OnPauseChanged(pauseStatus); });
    LifecycleController::OnQuit.Add([this] { WriteEventsNow(); });
}

void Analytics::Initialize() {
    services_->files.Initialize();
    services_->device.Initialize();
}

// The keys are saved even when there is a token already. Without one, an empty answer from
// GetAuthToken gives false, and the next call tries again.
Task<bool> Analytics::Configure(std::string appId, std::string clientId) {
    services_->network.SaveAppKeys(std::move(appId), std::move(clientId));
    if (token_.empty()) token_ = co_await services_->network.GetAuthToken();
    co_return !token_.empty();
}

// ---- Events ----

void Analytics::LogActivityEvent(std::string eventName, EventProperties properties, bool isPriority, int level, int attemptNumber,
                                 bool shouldFlushEvent) {
    services_->logging.LogActivityEvent({std::move(eventName), std::move(properties), level, attemptNumber}, isPriority);
    if (shouldFlushEvent) FlushEventsToFile();
}

IEventBaseParams Analytics::RecordActivityEvent(std::string eventName, EventProperties properties, bool isPriority, int level,
                                                int attemptNumber) {
    return services_->logging.RecordActivityEvent({std::move(eventName), std::move(properties), level, attemptNumber},
                                                  isPriority);
}

// Goes past the queue and the files; level and attemptNumber keep their default of 0.
Task<> Analytics::SendActivityEvent(std::string eventName, EventProperties properties) {
    co_await services_->logging.SendActivityEvent({std::move(eventName), std::move(properties)});
}

void Analytics::LogEconomyEvent(EconomyEventDetails eventDetails, bool isPriority, bool shouldFlushEvent) {
    services_->logging.LogEconomyEvent(std::move(eventDetails), isPriority);
    if (shouldFlushEvent) FlushEventsToFile();
}

void Analytics::LogSocialEvent(SocialEventDetails eventDetails, bool isPriority) {
    services_->logging.LogSocialEvent(std::move(eventDetails), isPriority);
}

void Analytics::LogInstallAttributesEvent(Attributes properties) {
    services_->logging.LogInstallAttributesEvent(std::move(properties));
}

void Analytics::AddUserProperty(std::string key, const Json& value) {
    if (value.IsNull()) throw std::invalid_argument("The user property " + key + " has no value");
    // Text goes as it is, without the quotes of JSON, and other kinds as their JSON text, so the
    // number 5 becomes "5". A Bool is replaced on the next line: true becomes "True", not "true".
    std::string text = value.IsText() ? value.AsText() : value.Text();
    if (value.GetKind() == Json::Kind::Bool) text = value.AsBool() ? "True" : "False";
    services_->logging.SetUserProperty(std::move(key), std::move(text));
}

void Analytics::SetUId(std::string uId) { services_->logging.SetUId(std::move(uId)); }

// ---- On their way ----

// With the next frame, so that any thread may ask, and all who ask in this one share a write.
void Analytics::FlushEventsToFile() {
    // The first of several callers takes the whole queue; the others find it empty and store
    // nothing.
    Later([this] { Start(services_->logging.TriggerManualProcessing()); });
}

void Analytics::WriteEventsNow() { services_->logging.StoreQueueNow(); }

void Analytics::SendEventsToServer(bool ShouldCheckInternetConnection) {
    Start(services_->Upload(ShouldCheckInternetConnection, services_->cts));
}

void Analytics::SendEventsToServerAsync() { Start(services_->UploadBeside()); }

void Analytics::HandleOnlineStatusChanged(bool isOnline) { services_->device.IsOnline = isOnline; }

void Analytics::OnPauseChanged(bool pauseStatus) {
    if (!pauseStatus) return;
    // Running uploads are told to stop, and a fresh Cancel takes the place of the used one.
    // Otherwise each upload after the pause would find itself cancelled before its first file.
    std::exchange(services_->cts, {}).Now();
    WriteEventsNow();
}

// ---- Sessions ----

void Analytics::CheckForNewSesson() { services_->sessions.CheckForNewSesson(); }
void Analytics::StartNewSession() { services_->sessions.StartNewSession(); }

// The counter is reset first, so that a device update event logged by the check is numbered within
// the new session.
void Analytics::OnNewSessionStart() {
    services_->logging.ResetClientOrder();
    CheckForDeviceDetailsChanges();
}

void Analytics::CheckForDeviceDetailsChanges() {
    // Asking for the change also records it, so a second check without a further change logs
    // nothing.
    DeviceDetails changed = services_->device.GetUpdatedDeviceDetails();
    if (!changed.empty()) services_->logging.LogDeviceUpdateEvent({{"DEVICE_UPDATE_EVENT"}, std::move(changed)}, false);
}

// ---- The identity of this installation ----

const std::string& Analytics::GetInstallationId() const { return services_->device.GetInstallationId(); }

PlayerPrefsData Analytics::GetAllPlayerPrefs() const {
    // The values go by position and must keep the order of the fields in PlayerPrefsData.
    return {Stored::IsFirstAppOpen.Get(),
            Stored::UniqueInstanceId.Get(),
            Stored::LastSessionId.Get(),
            Stored::HasServerSetIId.Get(),
            Stored::OperatingSystem.Get(),
            Stored::AdvertisingId.Get(),
            Stored::IsLimitAdTrackingEnabled.Get(),
            Stored::Token.Get()};
}

void Analytics::SetAllPlayerPrefs(const PlayerPrefsData& data) {
    Stored::IsFirstAppOpen.Set(data.IsFirstAppOpen);
    services_->device.SetInstallationId(data.UniqueInstanceId);
    Stored::LastSessionId.Set(data.LastSessionId);
    Stored::HasServerSetIId.Set(data.HasServerSetIId);
    Stored::OperatingSystem.Set(data.OperatingSystem);
    Stored::AdvertisingId.Set(data.AdvertisingId);
    Stored::IsLimitAdTrackingEnabled.Set(data.IsLimitAdTrackingEnabled);
    Stored::Token.Set(data.Token);
    // Configure looks at this copy and not at the stored token, so both have to change together.
    token_ = data.Token;
}

void Analytics::LogoutUser() { Start(services_->Logout()); }

void Analytics::Reset() {
    services_->network.ResetAuthToken();
    Stored::IsFirstAppOpen.Set(true);
    services_->device.SetHasServerSetIId(false);
    services_->device.CreateInstallationId();
}

void Tessary::SetTimeout(int timeoutInSeconds) {
    // Even setting only the timeout counts as the first use: it creates the SDK and begins a
    // session.
    Instance();
    Constants::API::TIMEOUT_IN_SECONDS = timeoutInSeconds;
}

}
