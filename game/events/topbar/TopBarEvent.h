#pragma once

#include <functional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class MilestoneBar;
class MilestoneTooltip;
struct Milestone;
struct TopBarProgress;
struct ZuziruzUzazuLadderPopupMapper;
struct ZuziruzUzazuMOTDPopupMapper;

namespace Zadivavor {
struct Event;
}

// The bar at the top of the home screen, which the red cards of won levels fill. Its rules are ZuziruzUzazuEvent and
// TopBarProgress.
class TopBarEvent : public Component {
public:
    static inline Ref<TopBarEvent> Instance;

    // ---- The bar and its countdown: TopBarEvent.cpp ----

    void SetEventUI();  // shows the running event, if there is one, and joins the player to it
    void EnableEvent();
    void DisableEvent();
    bool IsEventTimerCompleted() const;
    void OnRewardButtonClick();

    // ---- After a won level: TopBarEvent.Progress.cpp ----

    bool ShouldShowEventProgressOnGame() const;
    Task<> ShowEventProgressOnGameStart();
    static void SkipEventProgressOnGameStart();
    bool HasRewards() const;  // to show, before the next level may begin

    // ---- The introduction and the ladder: TopBarEvent.Popups.cpp ----

    Task<> OnZuziruzUzazuProgressClick(bool forceSBPopup);
    void OnMOTDPlayButtonClick();
    void OnMOTDInfoButtonClick();
    void OnMOTDCloseClick() { CloseMOTDPopup(nullptr); }
    void CloseMOTDPopup(std::function<void()> action);
    void OnSBPopupInfoClick();
    void OnSBPopupCloseButtonClick();

private:
    void OnCreate() override;
    void UpdateEventUI(MilestoneBar& bar) const;
    void StartTimer();
    TimeSpan TimeLeft() const;
    void TimeHandle();
    void SetTimerText(const std::string& text);
    int CurrentMilestoneOrder() const;

    Task<> Replay(TopBarProgress progress);
    Task<> ShowCollectedCards(int count, bool areDoubled);
    Task<> SwapRewardFor(Shared<Milestone> step);
    Task<> ShowSingleRewardAnimation(TopBarProgress progress);
    Task<> ShowSingleRewardToProgressBarAnimation();
    Ref<SceneObject> LiftReward() const;

    bool HasUserProgressedInEvent() const;
    Task<> OpenMOTDPopup(bool leadsToLadder);
    void LeaveMOTDPopupFor(std::function<void()> action);
    Task<> OpenLadderPopup();
    void FillLadder();
    void OnStepClick(Shared<Milestone> step, Ref<SceneObject> row);

    Ref<SceneObject> EventUI = InScene("EventUI");
    Ref<MilestoneBar> Bar = InScene("Bar");
    Ref<Animator> MilestoneRewardAnimator = InScene("RewardButton");
    Ref<MilestoneTooltip> RewardTooltip = InScene("RewardTooltip");
    Ref<ZuziruzUzazuMOTDPopupMapper> MOTDPopup;  // both are loaded when they are needed
    Ref<ZuziruzUzazuLadderPopupMapper> SBPopup;

    Shared<Zadivavor::Event> progressBarEvent;
    bool isEventTimerOn = false, isShownAsFinished_ = false;
    bool isShowingRewards_ = false;
    bool isReplaying_ = false, isDisabledMeanwhile_ = false;  // the bar stays until its show is over
};
