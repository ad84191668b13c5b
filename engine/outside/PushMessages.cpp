/*
 * Plays the push service within the program: the setters write into the one State behind
 * TheDevice, and Deliver raises MessageReceived. A message that comes while the engine is paused
 * is first kept as the tapped one and handed over after the pause, so LaunchExtra already knows
 * its data when the event comes.
 */
#include "engine/outside/PushMessages.h"

#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/time/Wait.h"

namespace PushMessages {

State& TheDevice() {
    static State state;
    return state;
}

Task<Status> CheckAndFixDependencies() {
    co_await NextFrame();
    co_return TheDevice().Dependencies;
}

Task<std::string> GetTokenAsync() {
    co_await NextFrame();
    co_return "computer:" + Device::Facts().Id;
}

void SetCollectionEnabled(bool enabled) { TheDevice().IsCollecting = enabled; }

void SetConsent(bool granted) {
    TheDevice().IsConsentGranted = granted;
    ++TheDevice().ConsentChanges;
}

void SetUserId(const std::string& id) { TheDevice().UserId = id; }
void SetCrashReportUserId(const std::string& id) { TheDevice().CrashReportUserId = id; }

// Replaced by the next message that comes during a pause; one that comes in play leaves it.
static Message tapped;

std::optional<std::string> LaunchExtra(const std::string& key) {
    const auto found = tapped.Data.find(key);
    return found == tapped.Data.end() ? std::nullopt : std::optional(found->second);
}

// Takes a copy, as the task outlives the reference given to Deliver.
static Task<> HandOverWhenBack(Message message) {
    co_await Until([] { return !Engine::IsPaused(); });
    MessageReceived(message);
}

void Deliver(const Message& message) {
    if (!Engine::IsPaused()) return MessageReceived(message);
    tapped = message;
    Start(HandOverWhenBack(message));
}

}
