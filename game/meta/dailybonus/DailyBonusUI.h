#pragma once

#include <functional>
#include <string>

#include "engine/data/TimeSpan.h"
#include "engine/scene/Component.h"

class HomeIcon;

// The daily bonus on the home screen: its icon with the time until the next day, and the way to the collector's popup, which is
// loaded when it is needed.
class DailyBonusUI : public Component {
public:
    static inline Ref<DailyBonusUI> Instance;

    static void SetupDailyBonusReward();  // what the days hold for this player, at this level

    // ---- The icon ----
    Ref<HomeIcon> DailyBonusButton = InScene("DailyBonusButton");
    void OnDailyBonusButtonClick();
    void StartTimer();
    void ShowNotification(bool isShown);
    static TimeSpan RemainingPlayableEventTime();
    static bool IsDailyBonusTimerCompleted() { return RemainingPlayableEventTime() == TimeSpan(); }

    // ---- The collector's popup ----
    Ref<SceneObject> DailyBonusNewPopup;  // while it is loaded
    void OpenDailyBonusNewPopupFromSystem(bool isAuto, int streak, bool didStreakBreak, int oldStreak);
    void DestroyDailyBonusNewPopup();
    Ref<SceneObject> PopupParent() const;

    // ---- Analytics, of both popups ----
    static void LogDailyBonusUIViewed(const Ref<SceneObject>& popup, bool isAutoOpen, int streak);
    static void LogDailyBonusStreakBreak(int lastStreak);
    static void LogCollectDailyBonusCollectEconomy(int streak, const std::string& currency, int bonusValue, int coins,
                                                   int totalValue);

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void TimeHandle();
    Task<> LoadDailyBonusPopupAsync(std::function<void()> open, const char* tag);
    void OpenDailyBonusPopupFromSystemInner(bool isAuto, int streak, bool didStreakBreak, int oldStreak);
    void OpenDailyBonusPopupInner();

    bool _isLoadingDailyBonusPopup = false;
};
