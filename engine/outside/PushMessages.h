#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/Event.h"
#include "engine/time/Task.h"

// The phone maker's services around an app: messages that reach it from outside, reports of crashes, and how the app is used.
// On a computer they work within the program, and Deliver stands in for a sender.
namespace PushMessages {

enum class Status {
    Available,
    UnavailableDisabled,
    UnavailableInvalid,
    UnavailableMissing,
    UnavailablePermission,
    UnavailableOther
};

// Whether the device has what they need. Takes a moment.
Task<Status> CheckAndFixDependencies();

struct Message {
    std::map<std::string, std::string> Data;
    std::string Title;  // as the device showed them
    std::string Body;
};
inline Event<const Message&> MessageReceived;
inline Event<const std::string&> TokenReceived;
// Of the message by which the player last opened the game; none when there was none, or it had no such key.
std::optional<std::string> LaunchExtra(const std::string& key);
// The address of this device, for whoever sends it a message
Task<std::string> GetTokenAsync();

// ---- Crash reports and how the app is used: only while they are switched on, and only what the player has agreed to ----
void SetCollectionEnabled(bool enabled);
void SetConsent(bool granted);
void SetUserId(const std::string& id);
void SetCrashReportUserId(const std::string& id);

// ---- For tests ----
// One that comes while the game is put away counts as tapped: the game finds it when it is taken up again.
void Deliver(const Message& message);
struct State {
    Status Dependencies = Status::Available;
    bool IsCollecting = false;
    bool IsConsentGranted = false;
    int ConsentChanges = 0;
    std::string UserId;
    std::string CrashReportUserId;
};
State& TheDevice();

}
