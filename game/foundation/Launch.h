#pragma once

#include "engine/scene/Event.h"

// What is known of this launch. The splash screen finds it out step by step; it holds for the rest of the run, and begins anew
// with the next splash screen, after a sign-in.
struct Launch {
    static Launch Current;

    bool IsUnderWay = false;           // the splash screen is there
    bool isFirstOpen = false;          // of this install
    bool isAppUpdate = false;          // the first start of a new version
    bool IsDataFetchMandatory = true;  // false: the game starts again after a sign-in and has all it needs
    bool isUserDeleted = false;        // the start runs again because the server has deleted the account
    bool IsServerDataFetched = false;  // the server's answer to the login is taken up
    bool IsAnalyticsInitilized = false;
    bool isExternalSDKInitilized = false;  // the service for experiments
    bool isUserDataFetched = false;        // from here on events carry the player's level
    bool isExperimentFetched = false;
    bool IsDataOverride = false;  // the player's record is applied and the game is on its way
    bool CanStartPlay = false;    // false while a prompt stands that only the network can answer

    // What the login tells the splash screen, while that is there
    static inline Event<> OnNetworkNeeded;  // the game can't go on without
    static inline Event<> OnRestartNeeded;  // from the first step
    static inline Event<> OnServerRecordRestored;
    static inline Event<> OnDataReady;  // the player's record is applied: on to the content
    static inline Event<> OnLoggedInAlready;
    static inline Event<> OnDeviceCleared;  // of a deleted player's files, and of all that was downloaded
};

inline Launch Launch::Current;
