#pragma once

#include "engine/scene/Component.h"
#include "game/device/PendingNotification.h"

namespace LocalNotifications {
struct Notification;
}

// Keeps the list of the notifications that are still to come, across restarts, and reports those that arrive or are tapped.
// Features go through the NotificationConsole.
class GameNotificationsManagerV2 : public Component {
public:
    std::vector<PendingNotification> PendingNotifications;
    bool Initialized = false;

    Task<> Initialize();
    void OnForegrounding();  // reads the list anew, without what is past

    void Schedule(PendingNotification pending, const std::string& channel);
    void CancelNotification(int id);
    void SavePendingNotificationsToFile();  // for the two above; the others save by themselves
    void CancelNotificationsByName(NotificationName name);
    void CancelAllNotifications();

private:
    void OnPause(bool paused) override;
    void CheckLastNotificationOnForeground();
    void OnNotificationReceived(const LocalNotifications::Notification& delivered);
    void Arrive(const LocalNotifications::Notification& delivered, std::initializer_list<const char*> kingdoms);
    std::optional<DateTime> Forget(int id);  // gives the time for which it was planned

    bool inForeground = true;
    std::optional<int> lastProcessedNotificationId;
};
