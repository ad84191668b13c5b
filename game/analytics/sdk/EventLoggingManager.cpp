/*
 * Turns what callers log into stamped events, collects them in eventQueue_ and hands them to
 * EventFileManager. Stamp fills in what the kinds of events share, such as the session, the time,
 * a unique id and a running number. KeepDraining empties the queue every two seconds,
 * TriggerManualProcessing does so on request, and StoreQueueNow serves callers that can't wait for
 * a task. SendActivityEvent goes past both the queue and the files.
 */
#include "game/analytics/sdk/EventLoggingManager.h"

#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/time/Workers.h"
#include "game/analytics/sdk/DeviceManager.h"
#include "game/analytics/sdk/EventFileManager.h"
#include "game/analytics/sdk/SessionManager.h"
#include "game/foundation/sdk/UniqueId.h"

namespace HM::Tessary {

static constexpr double SecondsBetweenDrains = 2;

EventLoggingManager::EventLoggingManager(const DeviceManager& deviceManager, EventFileManager& fileEventManager,
                                         const SessionManager& sessionManager)
    : deviceManager_(deviceManager),
      fileEventManager_(fileEventManager),
      sessionManager_(sessionManager),
      appVersion_(Device::Facts().AppVersion) {
    Later([this] { Start(KeepDraining()); });  // the first to log may be any thread
}

// ---- Logging ----

EventBaseParams EventLoggingManager::Stamp(EventType type) {
    EventBaseParams event;
    event.online = deviceManager_.IsOnline;
    event.deviceTimeStamp = DateTime::UtcNow().ToUnixMilliseconds();
    event.deviceTimezone = Hardware::TimeZoneName();
    event.sessionId = sessionManager_.GetCurrentSessionId();
    event.appVersion = appVersion_;
    event.platform = DeviceManager::GetDevicePlatformName();
    event.id = NewUniqueId(deviceManager_.GetDeviceId());
    event.clientId = DeviceManager::GetClientId();
    // Taken before EnqueueEvent locks the queue, so with several threads the order in the queue
    // can differ from these numbers.
    event.clientOrder = ++clientOrder_;
    event.type = NameOf(type);
    return event;
}

EventBaseParams EventLoggingManager::Stamp(EventType type, EventDetails&& details) {
    EventBaseParams event = Stamp(type);
    event.eventName = std::move(details.EventName);
    // Assigns only the EventProperties part; anything more that event.properties holds stays as it
    // was.
    static_cast<EventProperties&>(event.properties) = std::move(details.Properties);
    event.level = details.level;
    event.attemptNumber = details.attemptNumber;
    return event;
}

void EventLoggingManager::EnqueueEvent(EventBaseParams&& event, bool isPriority) {
    std::lock_guard lock(queueLock_);
    eventQueue_.push_back({std::move(event), isPriority});
}

void EventLoggingManager::LogActivityEvent(EventDetails details, bool isPriority) {
    EnqueueEvent(Stamp(EventType::ACTIVITY_EVENT, std::move(details)), isPriority);
}

IEventBaseParams EventLoggingManager::RecordActivityEvent(EventDetails details, bool isPriority) {
    EventBaseParams event = Stamp(EventType::ACTIVITY_EVENT, std::move(details));
    // Copied before the event is moved into the queue, so the caller gets the stamp of the very
    // event that is sent later.
    IEventBaseParams stamp = event;
    EnqueueEvent(std::move(event), isPriority);
    return stamp;
}

void EventLoggingManager::LogEconomyEvent(EconomyEventDetails details, bool isPriority) {
    EventBaseParams event = Stamp(EventType::ECONOMY_EVENT, std::move(details.BaseEventDetails));
    event.transaction = std::move(details.Transaction);
    event.currency = std::move(details.Currency);
    EnqueueEvent(std::move(event), isPriority);
}

void EventLoggingManager::LogSocialEvent(SocialEventDetails details, bool isPriority) {
    EventBaseParams event = Stamp(EventType::SOCIAL_EVENT, std::move(details.BaseEventDetails));
    event.uId2 = std::move(details.UId);
    EnqueueEvent(std::move(event), isPriority);
}

void EventLoggingManager::LogDeviceUpdateEvent(DeviceUpdateEventDetails details, bool isPriority) {
    EventBaseParams event = Stamp(EventType::DEVICE_UPDATE_EVENT, std::move(details.BaseEventDetails));
    // The way through JSON and back is there for the keys, which take on its camel-case naming.
    event.deviceInfo = FromJson<DeviceDetails>(ToJson(details.DeviceInfo, JsonNames::CamelCase));
    EnqueueEvent(std::move(event), isPriority);
}

void EventLoggingManager::LogInstallAttributesEvent(Attributes eventProperties) {
    EventBaseParams event = Stamp(EventType::INSTALL_ATTRIBUTION_EVENT);
    // The caller gives no name for this kind, so the type serves as one.
    event.eventName = event.type;
    event.installAtrributionInfo = std::move(eventProperties);
    // The priority makes an upload due as soon as the batch is handed to the files, without the
    // three-minute wait.
    EnqueueEvent(std::move(event), true);
}

void EventLoggingManager::SetUserProperty(std::string key, std::string value) {
    EventBaseParams event = Stamp(EventType::SET_USER_PROPERTY_EVENT);
    event.key = std::move(key);
    event.value = std::move(value);
    EnqueueEvent(std::move(event), true);
}

void EventLoggingManager::SetUId(std::string uId) {
    EventBaseParams event = Stamp(EventType::SET_UID_EVENT);
    event.uId = std::move(uId);
    EnqueueEvent(std::move(event), true);
}

Task<> EventLoggingManager::SendActivityEvent(EventDetails details) {
    EventBaseParams event = Stamp(EventType::ACTIVITY_EVENT, std::move(details));
    // Events that go to a file get their batch id in AppendTo. This one never gets there, and
    // without an id RequestBody would give nothing to send.
    event.batchId = NewUniqueId(deviceManager_.GetDeviceId());
    return fileEventManager_.SendPriorityEventToServer(std::move(event));
}

// ---- The drain ----

std::vector<EventLogDetails> EventLoggingManager::CaptureAndClearEvents() {
    std::lock_guard lock(queueLock_);
    // The exchange under the lock gives each event to exactly one taker, also when a drain and a
    // pause come together.
    return std::exchange(eventQueue_, {});
}

Task<> EventLoggingManager::TriggerManualProcessing() {
    std::vector<EventLogDetails> events = CaptureAndClearEvents();
    // Storing an empty batch would start the three-minute count of StoreEvents without an event.
    if (!events.empty()) co_await fileEventManager_.StoreEvents(std::move(events));
}

// Goes ahead with an empty queue too, since batches handed over earlier may still wait for the
// disk.
void EventLoggingManager::StoreQueueNow() { fileEventManager_.StoreEventsNow(CaptureAndClearEvents()); }

Task<> EventLoggingManager::KeepDraining() {
    while (true) {
        co_await RealSeconds(SecondsBetweenDrains);
        // Started and not awaited, so that a slow disk doesn't hold up the next round.
        Start(TriggerManualProcessing());
    }
}

}
