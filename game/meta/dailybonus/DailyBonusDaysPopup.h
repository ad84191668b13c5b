#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class Animator;
class Choice;
class Text;

// The older daily bonus: a week of tiles, of which the player collects today's, or doubles it for an ad. A broken streak can be
// saved for an ad too.
class DailyBonusDaysPopup : public Component {
public:
    static inline Ref<DailyBonusDaysPopup> Instance;
    static Ref<DailyBonusDaysPopup> GetOrCreate();  // none when it can't be loaded

    // ---- The week ----
    void OpenDailyBonusPopup(bool isNeedToPlaySound, int index);
    void OnClickInfoButton(int index);
    void OnclickInfoClose();
    void OnClickCollectButton();
    void OnClickReward2x();
    static void RestorDailyBonus();  // pays a day that the record marks as collected but not added

    // ---- Saving the streak ----
    static bool IsReviveShown();
    void OpenRevivePopup(bool isNeedToPlaySound);
    void OnClickWatchVideoAndReviveStreak();
    void OnAdNotAvailableAtRevivePopupWatchVideoButton();  // says so, and offers it again without a new check
    void OnReviveCancel();

private:
    void OnCreate() override { Instance = *this; }
    void Show(Ref<SceneObject> panel, bool isNeedToPlaySound);
    Task<> Hide();
    void SetUpDaysRewards(int index);
    bool CanCollect() const;
    Payment Collect(bool isDoubled);
    Task<> AddReward2x();
    Task<> CloseDayPopup(Payment paid);
    Task<> ReviveStreak();
    Task<> OnNoAds(std::function<void()> afterwards);
    void PlayFourCornerSkeletonAnimation(const std::string& state);

    Ref<SceneObject> DailyBonusPopup = InScene("DailyBonusPopup"), DaysPopup = InScene("DaysPopup"),
                     RevivePopup = InScene("RevivePopup");
    Refs<Choice> Tiles = InScene("Tile");
    Refs<Text> DayText = InScene("DayText");
    Refs<SceneObject> DayCollectIconimage = InScene("Tick"), DayPopup = InScene("DayReward"),
                      RewardGiftBoxButton = InScene("GiftBox");
    Ref<SceneObject> infoCloseButton = InScene("infoCloseButton"), infotip;
    Ref<Text> revivePopupInfoText = InScene("revivePopupInfoText");
    Refs<Animator> CornerSleleconobject = InScene("Corners/*");
    Setting<std::string> CornerSleleconobjectEntry{"Entry", "entry"}, CornerSleleconobjectExit{"Exit", "exit"};
    Setting<Color> BrownDayTextcolor{"BrownDayTextcolor"}, GreenDayTextcolor{"GreenDayTextcolor"};
    bool IsDayCollected = false;
};
