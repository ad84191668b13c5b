#pragma once

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

// Which day of the daily bonus is due: the streak grows with each calendar day on which the player collects, and breaks with the
// first that they miss.
class DailyBonusSystem : public Component {
public:
    static inline Ref<DailyBonusSystem> Instance;

    static constexpr int DaysInAWeek = 7;
    enum Versions { SevenDays = 1, Collector = 2 };  // of the popup
    static int Version();

    // Opens the popup for today, if it is due.
    void CheckDailyBonus(bool isAuto, bool fromRevive);
    int streak = 0;  // the day that the last check offered
    bool didStreakBreak = false;
    void UpdateRecord();  // that day is collected; it belongs into the save that pays it

    bool HasPlayerCollectedDailyBonus() const;
    static int GetCombackDuration();  // 1 when a new day has come, else 0
    static DateTime GetLastLoginTime();

    // ---- Saving a broken streak ----
    bool CanReviveStreakBreak() const;
    void OnReviveAdWatched();
    void OnReviveFailed();

    static void LogDailyBonusNotifEvent();
    void ChangeLastLoginDate();  // for developers: the check takes it to be a day later
    static DateTime ReturnTestControlLoginDate();

private:
    void OnCreate() override { Instance = *this; }
    void GrantDailyBonus(bool isAuto);
    void ShowReviveStreakBreakOption();
    void Revive();
    static void StoreData(DateTime date);

    int oldStreak = 0;
    bool IsStreakCanRevive = true;
    bool isPlayerLoggedinSameDay = false;
    bool isAsking_ = false;
};
