#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

struct EventProperties;

// One visit of the player, from opening the app to leaving it: reports their coming and going, and knows how long they were away.
class SessionManager : public Component {
public:
    static inline Ref<SessionManager> Instance;

    bool HasSessionStarted = false;
    bool IsFirstSessionOfTheDay = false;
    bool ShouldFetchProfileData = false;  // the player's record doesn't tell how they look to others
    bool HasSentBalanceAnalyticsForThisSession = false;

    // Once in a run, as soon as the game's clock is set.
    void StartNewSession();
    DateTime GetCurrentSessionStartTime() const { return currentSessionStartTime_; }
    static int DaysFromPreviousSession() { return Instance ? Instance->daysFromPreviousSession_ : 0; }
    static int GetDayCountFromFirstAppOpen();
    static DateTime FirstLaunchTime();  // local

    // How many seconds of each timed booster have run out.
    struct TimersUsed {
        int Dice = 0, Windmill = 0, Slicer = 0, DoubleRewards = 0, Lives = 0;
    };
    // Reports all that the player owns. The boosters ask for it once their timers run.
    void SendItemsCurrentBalanceAnalytics(const TimersUsed& used);
    static void SendItemCurrentBalanceAnalytics(const std::string& currency, int value);

    // ---- What features hear of it ----
    static inline Event<bool, int> OnSessionStarted;        // whether it is the first of the day, and the days since the last
    static inline Event<> OnAppForeground;                  // before all else that a return brings
    static inline Event<> OnReturnToHome;                   // the player comes back to the app, and it shows the home screen
    static inline Event<EventProperties&> OnDescribeLevel;  // a running level tells how it stands as the app is put away

private:
    void OnCreate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

    void OnResume();
    static void LogPriorityAppBackground();
    static void LogAppBackground();

    DateTime currentSessionStartTime_;
    int daysFromPreviousSession_ = 0;
};
