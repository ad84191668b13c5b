#pragma once

#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/DailyBonus.h"
#include "game/rewards/Payment.h"
#include "game/screens/PopupLazyLoader.h"

class Animator;
class Arc;
class DailyBonusRewardsUI;
class Text;

// The pieces of Popups/DailyBonus/DailyBonusNewPopup.
struct DailyBonusNewPopupMapper : PopupMapper {
    Ref<SceneObject> ScrollRect = InScene("Week1");
    Refs<DailyBonusRewardsUI> Week1 = InScene("Week1/*");  // two weeks, and the day after
    Ref<SceneObject> CollectButton = InScene("CollectButton"), OkButton = InScene("OkButton");
    Ref<SceneObject> BestStreak = InScene("BestStreak"), ComebackTextObject = InScene("ComebackTextObject");
    Ref<Text> BestStreakText = InScene("BestStreakText");
    Ref<SceneObject> Day1GiftEfx = InScene("Day1GiftEfx");
    Ref<Animator> OverlayAnimator = InScene("OverlayAnimator");
};

// The daily bonus as a track of days, joined by ropes for as long as the streak holds. Today's gifts fly out of it and open.
class DailyBonusRewardCollector : public Component {
public:
    static inline Ref<DailyBonusRewardCollector> Instance;

    // ---- Days. The track shows two weeks; from the third on, every week holds what the second does. ----
    static FirebaseData::DailyBonus DayOf(int streak);
    static int GetStartValue(int streak);                  // the track's first day
    static int GetRopeConnectingIndex(int streakToCheck);  // a day's place on it, from 1

    // ---- The track ----
    void SetPopupRefs(const SceneObject& popup);
    void SetupDailyBonus(bool isBonusCollected, int streak, bool didStreakBreak, int oldStreak);
    void OnOkButtonClick();

    // ---- Collecting: DailyBonusRewardCollector.Collect.cpp ----
    void OnCollectButtonClick();
    void TestGiftBoxAnimationForDay(int day);  // for developers: collects that day's gifts in place of today's

private:
    void OnCreate() override { Instance = *this; }
    Ref<DailyBonusRewardsUI> Cell(int place) const { return popup_->Week1[place]; }
    void ShowBestStreak();
    void ShowDays(bool isBonusCollected, bool didStreakBreak, int oldStreak);
    void ShowRopeConnected(int streak, bool isCollected);
    Task<> ShowRopeConnectingAnim(int streak);
    Task<> ShowRopeBreakingAnim(int streak);
    Task<> ShowNewDailyBonusStartAnimation(bool shouldShowDropAnimation);
    Task<> ShowGiftsDroppingAnim();
    void ShowDailyBonusScrollAnimation(float x);

    Task<> Collect(FirebaseData::DailyBonus dailyBonus, Ref<DailyBonusRewardsUI> cell);
    Payment AddRewardsToUserAccount(const FirebaseData::DailyBonus& dailyBonus);
    Task<> GiftBoxAnimation(List<Ref<SceneObject>> gifts, bool isChest);
    Task<> ShowDailyBonusReward(Payment paid, FirebaseData::DailyBonus dailyBonus);
    Task<> AddRewardsFromChest(Payment paid);
    void ClearTheView();

    Ref<DailyBonusNewPopupMapper> popup_;
    int currentStreak = 0;  // the day for which the track is set up
    bool isBreakAnimRunning = false;
    bool isDailyBonusCollectButtonClicked = false;

    Ref<SceneObject> rewardScreen = InScene("rewardScreen"), FlyingGifts = InScene("FlyingGifts");
    Ref<SceneObject> rewardScreenHeader = InScene("rewardScreenHeader"), rewardScreenFooter = InScene("rewardScreenFooter");
    Refs<Animator> Slots = InScene("Slots/*");  // on which the gifts land and open
    Ref<Animator> ChestRewardObject = InScene("ChestRewardObject");
    Ref<Arc> RadialLayout = InScene("RadialLayout");
};
