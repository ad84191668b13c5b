#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"
#include "engine/scene/Event.h"
#include "engine/time/Task.h"

// The device's service that shows a notice at a chosen time. On a computer it keeps its schedule and its tray in the data folder
// and goes by the device's clock. What falls due while the game runs is handed to the desktop; a test or a story reads and taps
// the tray.
namespace LocalNotifications {

enum class Importance { Default, High };
struct Channel {
    std::string Id, Name, Description;
    LocalNotifications::Importance Importance = Importance::Default;

    FIELDS(Id, Name, Description, Importance)
};
void RegisterChannel(const Channel& channel);  // a notice on any other is never shown

struct Notification {
    int Id = 0;  // given by Send
    std::string Channel, Title, Text;
    std::string SmallIcon, LargeIcon;  // by the names of their pictures in content/sprites/reminders
    std::string IntentData;            // for the game to recognise it by
    DateTime FireTime;
    bool ShowInForeground = true;

    FIELDS(Id, Channel, Title, Text, SmallIcon, LargeIcon, IntentData, FireTime, ShowInForeground)
};
int Send(Notification notification);
const std::vector<Notification>& Scheduled();  // the next one first
std::optional<Notification> Find(int id);      // among those
void Cancel(int id);
void CancelAll();

inline Event<const Notification&> Delivered;      // only while the game is in front
const std::optional<Notification>& LastTapped();  // the one by which the player opened the game in this run
void ClearTray();
void ClearBadge();

// What the service asks by itself when an app first uses it. Here nobody is asked, and the permission stays as it is.
Task<> RequestPermission();

// ---- The player's side ----
const std::vector<Notification>& Tray();
int Badge();
bool Tap(int id);  // while the game is away; tells whether it is in the tray

// ---- For the engine ----
void Open(const std::string& dataFolder);
void DeliverDue(bool isInFront);
void Save();  // what has changed in a frame, at once

}
