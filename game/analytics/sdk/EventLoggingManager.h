#pragma once

#include <atomic>
#include <mutex>
#include <vector>

#include "engine/time/Task.h"
#include "game/analytics/sdk/EventParams.h"

namespace HM::Tessary {

class DeviceManager;
class EventFileManager;
class SessionManager;

// Stamps events and queues them; every two seconds the queue goes to the event files. Any thread may log, and logging touches
// neither disk nor network.
class EventLoggingManager {
public:
    EventLoggingManager(const DeviceManager& deviceManager, EventFileManager& fileEventManager,
                        const SessionManager& sessionManager);

    void LogActivityEvent(EventDetails details, bool isPriority);
    IEventBaseParams RecordActivityEvent(EventDetails details, bool isPriority);  // the same, and tells how it was stamped
    void LogEconomyEvent(EconomyEventDetails details, bool isPriority);
    void LogSocialEvent(SocialEventDetails details, bool isPriority);
    void LogDeviceUpdateEvent(DeviceUpdateEventDetails details, bool isPriority);
    // These three always have priority.
    void LogInstallAttributesEvent(Attributes eventProperties);
    void SetUserProperty(std::string key, std::string value);
    void SetUId(std::string uId);

    Task<> SendActivityEvent(EventDetails details);  // at once, past the queue and the files

    void ResetClientOrder() { clientOrder_ = 0; }
    Task<> TriggerManualProcessing();  // stores what is queued without waiting for the timer
    void StoreQueueNow();              // the same for an app that may not see another frame

private:
    EventBaseParams Stamp(EventType type);
    EventBaseParams Stamp(EventType type, EventDetails&& details);
    void EnqueueEvent(EventBaseParams&& event, bool isPriority);
    std::vector<EventLogDetails> CaptureAndClearEvents();
    Task<> KeepDraining();

    const DeviceManager& deviceManager_;
    EventFileManager& fileEventManager_;
    const SessionManager& sessionManager_;
    const std::string appVersion_;
    std::atomic<int> clientOrder_ = 0;
    std::mutex queueLock_;
    std::vector<EventLogDetails> eventQueue_;
};

}
