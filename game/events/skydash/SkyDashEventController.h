#pragma once

#include <functional>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/Milestone.h"
#include "game/events/skydash/SkyDashAssetPack.h"

class SkyDashEventPopup;
class SkyDashIcon;
class SkyDashRewardScreen;
struct SkyDashEvent;
struct SkyDashEventUserProgress;
struct SkyDashHTPPopupMapper;
struct SkyDashXLEventPopupMapper;

// The sky dash on the home screen: takes in what the last level has brought or cost, and leads through the event's screens.
// SkyDashRules.h has what happens to the record.
class SkyDashEventController : public Component {
public:
    static inline Ref<SkyDashEventController> Instance;

    // ---- The run ----

    void SetEventUI();
    Task<> ShowEventProgressOnGameStart(bool hasUserWonLevel);
    static void SkipEventProgressOnGameStart();  // the home screen closes before the wheels have flown
    void RefreshEventIconProgress();             // may end the run

    bool IsEventSetUp() const { return bool(skyDashEvent); }
    const Shared<SkyDashEvent>& GetSkyDashEvent() const { return skyDashEvent; }
    Shared<SkyDashEventUserProgress> GetUserEventProgress() const;  // also of a run that has ended; may be absent
    List<Milestone> GetMilestones() const;
    int GetNumberOfUnclaimedRewardMilestones() const;
    bool IsEventTimerCompleted() const;
    bool AreAllRewardsClaimed() const;
    bool IsXLVersionRunning() const;
    const SkyDashAssetPack& CurrentSkyDashTheme() const { return IsXLVersionRunning() ? SkyDashXLPack : SkyDashDefaultPack; }

    Event<bool, const std::string&> OnTimerUpdate;  // whether it runs, and what it says

    // ---- The screens: SkyDashEventController.Popups.cpp ----

    bool ShouldShowEventProgressPopup() const;
    void OnSkyDashIconClick(bool isAutoOpen);
    void OnEventPopupClosed();

    bool ShouldShowXLStartPopup() const;
    void ShowXLStartPopup();
    void OnXLContinueButtonClick();

    void ShowHowToPlayPopup();
    void OnCloseHowToPlayPopup(bool isCloseClick);

    // ---- The rewards: SkyDashEventController.Claims.cpp ----

    // Calls back once: when the rewards are on their way, or when they can't be offered and the milestone stays as it is.
    void ShowSkyDashRewardScreen(const Milestone& milestone, std::function<void()> onComplete);

    bool ShouldShowEventEndPopup() const;
    Task<> OpenUnclaimedRewardsPopup();
    List<Milestone> GetListOfUnclaimedRewards() const;
    void MarkUserHasClaimedRewards();

private:
    void OnCreate() override;
    void OnDestroy() override;

    void SyncLapserClaimedProgress();
    bool ShouldStartXLVersion() const;
    void ShowIcon();
    void StartTimer();
    void OnTimeUpdate();
    void ShowTime();
    void FinishTimer();
    void SetTimerText(const std::string& text);
    Task<> ShowLoss();
    Task<> ShowWin();
    void ResetEvent();

    Task<> PreWarmEventPopupPrefab();
    Task<> LoadAndOpenEventPopupAsync(bool isAutoOpen);
    void OpenEventPopup(bool isAutoOpen);
    void StartXLSequence();
    Task<> LoadAndOpenXLStartPopupAsync();
    Task<> LoadAndOpenHtpPopupAsync();
    void OpenHtpPopup();
    void DestroySkyDashPopups();

    Task<> ClaimMilestone(Milestone milestone, std::function<void()> onComplete);
    Task<> ClaimUnclaimedRewards(List<Milestone> rewards);
    void SettleRun();

    Ref<SkyDashIcon> EventIcon = InScene("EventIcon");
    Ref<SkyDashRewardScreen> SkyDashRewardScreen_ = InScene("RewardScreen");
    Ref<SkyDashRewardScreen> EventUnclaimedRewardsPopup = InScene("UnclaimedRewards");
    const SkyDashAssetPack SkyDashDefaultPack = SkyDashAssetPack::In("Skydash/Default");
    const SkyDashAssetPack SkyDashXLPack = SkyDashAssetPack::In("Skydash/XL");

    Shared<SkyDashEvent> skyDashEvent;
    Ref<SkyDashEventPopup> SkyDashEventPopup_;
    Ref<SkyDashXLEventPopupMapper> XLEventPopup;
    Ref<SkyDashHTPPopupMapper> HowToPlayPopup;
    Running loading_, claim_;
    std::string timerText_;
    bool isEventTimerOn = false, isCooldownTimerRunning = false;
};
