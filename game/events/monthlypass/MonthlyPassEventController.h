#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/Milestone.h"

class MonthlyPassIcon;
class MonthlyPassPopupMapperBase;
class Payment;
class RewardShowTime;
struct MonthlyPassEvent;
struct MonthlyPassEventUserProgress;

// The monthly pass on the home screen: it keeps the time, and leads the player from one popup to the next. The record is changed
// by MonthlyPassRules; MonthlyPassIcon and MonthlyPassTrack draw it.
class MonthlyPassEventController : public Component {
public:
    static inline Ref<MonthlyPassEventController> Instance;

    // ---- The month: MonthlyPassEventController.cpp. Without a pass, all questions are answered with no. ----

    void SetEventUI();  // shows the running pass, if there is one, and joins the player to it
    void DisableEvent();
    void RefreshAfterLapserSilentClaim();

    bool IsEventSetUp() const { return bool(monthlyPassEvent); }
    Shared<MonthlyPassEventUserProgress> GetUserMonthlyPassEventProgress() const;
    Shared<MonthlyPassEventUserProgress> GetUserEventProgress() const { return GetUserMonthlyPassEventProgress(); }
    bool HasEventTimerEnded() const;
    int GetRemainingSecondsForEvent() const;
    bool IsXLVersionRunning() const;
    bool IsEligibleForXLVersion() const;

    // ---- Its turns in the home screen's queue, and the gems of a won level: MonthlyPassEventController.Queue.cpp ----

    bool ShouldShowEventStartPopup() const;
    bool ShouldShowProgression() const;
    bool ShouldShowEventEndPopup() const;
    bool ShouldShowProfileRewardPopup() const;
    bool ShouldResumeXLTransition() const;
    void ScheduleNotificationsForMonthlyPass() const;
    Task<> ShowEventProgressOnGameStart();
    static void SkipEventProgressOnGameStart();

    // ---- The pass itself, its introduction and its rules: MonthlyPassEventController.Popups.cpp ----

    void OnMonthlyPassIconClick();
    void OnMonthlyPassIconClickAction(bool isAutoOpen);
    void OnMonthlyPassCloseIconClick();
    void GoBackFromEventPopup();

    Task<> ShowMonthlyPassStartPopup();
    void OnMonthlyPassStartPopupContinueButtonClick();
    void OnMonthlyPassStartPopupCloseIconClick();
    void MarkEventStartPopupSeen();

    void OnHowToPlayButtonClicked();
    void OnCloseHowToPlayPopup();
    void ShowVIPPassAccessMonthlyPassRewardFTUISlide();

    // ---- Selling: MonthlyPassEventController.Offers.cpp ----

    void OnVipPassActivateButtonClick();
    void OnMonthlyPassVIPPopupOpen();
    bool IsVIPPopupClosed() const;  // and not on its way
    void OnVIPPassPopupPurchaseClicked();
    void OnMonthlyPassVIPPopupCloseIconClick();

    Task<> ShowBonusBankPopup();  // if it is due
    void OnBonusBankPopupPurchaseClicked();
    void CloseBonusBankPopup();

    void OpenNewXlStartPopup();
    void OnActivateXLClicked();

    Task<> OnPassPurchased();  // the offers make way for the new look
    Task<> ShowProfileRewardPopup();
    void OnMonthlyPassPurchaseVIPPassContinueClick();

    // ---- Paying out, at the month's end or on the way to XL: MonthlyPassEventController.Claims.cpp ----

    Task<> ShowMonthlyPassEndPopup();
    Task<> ResumeXLTransition();
    List<Milestone> GetListOfUnclaimedRewards() const;  // merged by reward name
    void MarkUserHasClaimedRewards();
    void CheckForMissedEnvelopeRewards();

    Ref<MonthlyPassIcon> EventIcon = InScene("MonthlyPassIcon");

private:
    void OnCreate() override;
    Task<> SetUp();
    Task<> SetupTheme();
    Task<> ApplyTheme();
    void StartTimer();
    void TimeHandle();
    void OnTimerComplete();
    void SetTimerText(const std::string& text);
    void LogTimeComplete() const;

    // A popup is made when it is first needed, and stays with the home screen. None when it can't be had, which is reported.
    template <class Mapper>
    Ref<Mapper> Loaded() const;
    template <class Mapper>
    Ref<Mapper> InstantiateLazyPopup();
    template <class Mapper>
    Task<Ref<Mapper>> LoadLazyPopup();  // none also while it is being loaded already
    void Instantiate(const std::string& path, Ref<SceneObject> parent = nullptr);
    Task<> Load(std::string path, std::string context);
    void Adopt(const std::string& path, SceneObject& popup);
    void PreWarmEventPopupTemplate() const;
    void ApplyThemeToLoadedPopups();

    void ShowFirstTimeSlides();
    Task<> OnEventPopupOpened();
    void CloseEventPopup();
    Task<> ShowHowToPlayPopup();

    Task<> LoadAndOpenVipPopupAsync(bool mayRetry);
    void FallbackToStoreInitAndRetryVip();
    void CloseEventVIPPopup();
    void CloseOffers();
    void MarkIntroductionSeen();

    Task<> PayOut();
    Task<bool> OpenBonusBankVaultPopup();
    Task<> OpenUnclaimedRewardsPopup(Payment paid, bool isXL);
    void GrantPendingEnvelopeRewards();

    Ref<SceneObject> dashboardFrameParent = InScene("ProfileIcon");
    Shared<MonthlyPassEvent> monthlyPassEvent;
    std::map<std::string, Ref<MonthlyPassPopupMapperBase>> popups_;  // by their templates
    std::set<std::string> loading_;
    bool isEventTimerOn = false, isCooldownTimerRunning = false;
};
