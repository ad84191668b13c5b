#pragma once

#include <string>

// What the device remembers of this install, not of the player: a reset for another account carries it over.
struct GamePlayerPrefs {
    int IsFirstAppOpen = 0;
    float FirstLaunchTimestamp = 0;
    int HadSentD1RetainedEvent = 0;
    std::string CurrentAppUpdateType;
    std::string AppVersionBeforeUpdate;
    int NotificationPermission = 0;
    int IsFirstConversionFailEvent = 0;
    int LastKnownBootCount = 0;
    std::string LastKnownElapsedTime;
    std::string LastKnownTime;
    std::string LastSessionDate;

    static GamePlayerPrefs Read();
    void Write() const;
};
