#include "game/meta/Reminder.h"
#include "engine/data/Json.h"
#include "game/device/NotificationConsole.h"

void Reminder::SendAt(DateTime deliveryTime) const {
    const NotificationIntentData intent{.notificationName = Name, .titleLocalizeKey = TitleKey};
    NotificationConsole::Instance->SendNotificationV2(Title, Message, deliveryTime, {}, false, "", "", LargeIcon, ToJson(intent),
                                                      true);
}
