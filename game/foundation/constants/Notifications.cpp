#include "game/foundation/constants/Notifications.h"

#include "game/foundation/constants/Events.h"
#include "game/localization/LocalizationData.h"

namespace Constants {

using LocalizationData::GetLocalizedString;

std::vector<NotificationContent::Content> NotificationContent::FirstAppLaunch() {
    return {
        {GetLocalizedString(Localize::FIRST_LAUNCH_NOTIFICATION_1_TITLE),
         GetLocalizedString(Localize::FIRST_LAUNCH_NOTIFICATION_1_MESSAGE), 300},
        {GetLocalizedString(Localize::FIRST_LAUNCH_NOTIFICATION_2_TITLE),
         GetLocalizedString(Localize::FIRST_LAUNCH_NOTIFICATION_2_MESSAGE), 1800},
    };
}

std::vector<EventNotification::EventContents> EventNotification::eventNotificationContents() {
    const auto startOf = [](const char* event, Localize title, Localize message, int minutesAfterStart) {
        return EventContents{
            event, {{GetLocalizedString(title), GetLocalizedString(message), minutesAfterStart, -1, -1, NameOf(title)}}};
    };
    return {
        startOf(Event::VozudChallenge::Id, Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_TITLE,
                Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_MESSAGE, 60),
        startOf(Event::VozudChallengeV2::Id, Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_TITLE,
                Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_MESSAGE, 60),
        startOf(Event::SkyDash::Id, Localize::SKY_DASH_NOTIFICATION_TITLE, Localize::SKY_DASH_NOTIFICATION_MESSAGE, 0),
    };
}

}
