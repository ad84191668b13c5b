#pragma once

#include "engine/scene/Component.h"
#include "game/device/PendingNotification.h"

class GameNotificationsManagerV2;

struct LocalizedNotificationText {
    std::string Title, Message;
};

// Where every feature plans the reminders that the device shows while the game is closed. It lives as long as the app.
class NotificationConsole : public Component {
public:
    static inline Ref<NotificationConsole> Instance;

    static bool IsSwitchedOn();  // by the remote config
    void Initilize();            // reads anew which are still to come

    // `deliveryTime` is local; what is less than a minute ahead is dropped. An empty channel is "PRIORITY". `data` is a
    // NotificationIntentData as JSON, or empty.
    void SendNotificationV2(const std::string& title, const std::string& body, DateTime deliveryTime,
                            std::optional<int> badgeNumber, bool reschedule, const std::string& channelId,
                            const std::string& smallIcon, const std::string& largeIcon, const std::string& data, bool saveToFile);
    void SendSlotNotification(const std::string& title, const std::string& description, DateTime timeSlot,
                              const std::string& icon, const std::string& channel, const std::string& titleLocalizeKey);
    void CancelNotificationsByName(NotificationName name);
    void CancelAllNotifications();
    const std::vector<PendingNotification>& GetPendingNotifications() const;

    // The player has changed the language.
    static void UpdateAllNotificationsWithLocalization();
    // Of a key such as "D3_SLOT_1_TITLE" and its "_MESSAGE"; none when either is no text of the game.
    static std::optional<LocalizedNotificationText> GetLocalizedTexts(const std::string& titleKey);

private:
    void OnCreate() override;
    void OnStart() override;
    bool CanSend() const;
    void Relocalize(const PendingNotification& pending);

    Ref<GameNotificationsManagerV2> manager = InScene("NotificationConsole");
};
