#include "game/playerdata/GamePlayerPrefs.h"

#include "engine/data/Preferences.h"
#include "game/foundation/constants/PreferenceKeys.h"

using namespace Preferences;
using namespace Constants::PlayerPrefsKeys;

GamePlayerPrefs GamePlayerPrefs::Read() {
    return {.IsFirstAppOpen = GetInt(IS_FIRST_OPEN),
            .FirstLaunchTimestamp = GetFloat(FIRST_LAUNCH_TIMESTAMP),
            .HadSentD1RetainedEvent = GetInt(HAS_SENT_D1_RETAINED_EVENT),
            .CurrentAppUpdateType = GetText(CURRENT_APP_UPDATE_TYPE),
            .AppVersionBeforeUpdate = GetText(APP_VERSION_BEFORE_UPDATE),
            .NotificationPermission = GetInt(NOTIFICATION_PERMISSION),
            .IsFirstConversionFailEvent = GetInt(IS_FIRST_CONVERSION_FAIL_EVENT),
            .LastKnownBootCount = GetInt(LAST_KNOWN_BOOT_COUNT),
            .LastKnownElapsedTime = GetText(LAST_KNOWN_ELAPSED_TIME),
            .LastKnownTime = GetText(LAST_KNOWN_TIME),
            .LastSessionDate = GetText(LAST_SESSION_DATE)};
}

void GamePlayerPrefs::Write() const {
    SetInt(IS_FIRST_OPEN, IsFirstAppOpen);
    SetFloat(FIRST_LAUNCH_TIMESTAMP, FirstLaunchTimestamp);
    SetInt(HAS_SENT_D1_RETAINED_EVENT, HadSentD1RetainedEvent);
    SetText(CURRENT_APP_UPDATE_TYPE, CurrentAppUpdateType);
    SetText(APP_VERSION_BEFORE_UPDATE, AppVersionBeforeUpdate);
    SetInt(NOTIFICATION_PERMISSION, NotificationPermission);
    SetInt(IS_FIRST_CONVERSION_FAIL_EVENT, IsFirstConversionFailEvent);
    SetInt(LAST_KNOWN_BOOT_COUNT, LastKnownBootCount);
    SetText(LAST_KNOWN_ELAPSED_TIME, LastKnownElapsedTime);
    SetText(LAST_KNOWN_TIME, LastKnownTime);
    SetText(LAST_SESSION_DATE, LastSessionDate);
}
