#include "game/events/skydash/SkyDashEventPopup.h"

#include "engine/data/Problem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/skydash/SkyDashEventPopupPillar.h"
#include "game/events/skydash/SkyDashMilestoneIndicator.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(SkyDashEventPopup, OnContinueButtonClick, OnCloseIconClick, OnInfoIconClick, OnScollViewClicked, FlyToLastPillar,
          ShowFinalReward, FlyBack);

using Popup = SkyDashEventPopup;
using enum MilestoneRewardStatus;

static Ref<Popup> waitingForClaim;
ENLIST(ProcessConfig::BusyReasons, [] { return waitingForClaim && waitingForClaim->IsOn(); });

SkyDashEventUserProgress& Popup::Progress() const { return *dash_->SkyDashProgress(); }

int Popup::PillarCount() const { return std::min(dash_->GetMilestonesCount(), Pillars.Count()); }
Ref<Popup::Pillar> Popup::LastPillar() const { return Pillars[PillarCount() - 1]; }

void Popup::OnCreate() {
    DogCharacterInitialPosition = DogCharacter->Position();
    AreaInitialPosition = AreaContent->Position();
    scrollRect->Moved.Add(this, [this](Vector2) {
        if (scrollRect->IsMoving()) CloseTooltipIfOpen(lastViewedTooltipPillar);
    });
}

// ---- Opening ----

// One that fails here can still be closed.
void Popup::Open(Shared<SkyDashEvent> dash) {
    dash_ = std::move(dash);
    Object().SetActive(true);
    StackManager::Instance->PushScreen(Object());
    try {
        Show();
        if (!std::exchange(hasBeenShown_, true)) LogEventProgressUIViewed();
    } catch (...) {
        constexpr auto checkpointOfShow = "4";
        AnalyticsSDK::LogException(std::runtime_error("SkyDashPopup.Start"), checkpointOfShow, MessageOf());
        scrollRect->SetEnabled(true);
        EnableCloseButton();
    }
}

void Popup::Show() {
    lastViewedTooltipPillar = nullptr;
    TooltipCloseButton->SetActive(false);
    SetPopupChangesForXL();
    AudioManager::Instance->Set_BackgroundClip(AudioManager::SkyDashMusic, false);
    LeaveOutSpareTowers();
    SetPillars();
    LevelMilestonesSetup();
    ResetAreaAndDogPosition();
    PlayIdleLoop();

    // Before XL the player stays for the last pillar's reward, and the back key rests too.
    const bool isTutorial = !SkyDashRules::HasSeenTutorial();
    const bool isShutIn = SkyDashRules::IsXLDue(*dash_) && Progress().MilestoneRewardsStatus[PillarCount() - 1] != CLAIMED;
    closeButton->Object().SetActive(!isTutorial && !isShutIn);
    waitingForClaim = isShutIn ? this : nullptr;
    infoButton->Object().SetActive(!isTutorial);
    continueButton->Object().SetActive(false);
    Run(isTutorial ? FTUISequence() : ShowProgress());
}

void Popup::SetPopupChangesForXL() {
    namespace Skins = Constants::SKINS::SKY_DASH_DOG;
    namespace Headers = Constants::Resources::Images::SkyDash;
    const bool isXL = Progress().IsXLVersionRunning;
    XLHeaderBadge->SetActive(isXL);
    MainScreenDogSkeleton->SetSkin(isXL ? Skins::XL_JACKET : Skins::DEFAULT);
    HeaderBackground->SetSprite(isXL ? Headers::XL_Header : Headers::DefaultHeader);

    const SkyDashAssetPack& theme = SkyDashEventController::Instance->CurrentSkyDashTheme();
    BG->SetSprite(theme.BG);
    for (const Ref<Image>& tree : Trees) tree->SetSprite(theme.Tree);
    for (const Ref<Image>& cloud : Clouds) cloud->SetSprite(theme.Cloud);
    FinalPillar->SetSprite(theme.EndPillar);
}

void Popup::LeaveOutSpareTowers() {
    for (int place = PillarCount(); place < Pillars.Count(); ++place) {
        Pillars[place]->Object().SetActive(false);
        MilestoneIndicators[place + 1]->Object().SetActive(false);
    }
    Fireworks->SetPosition({LastPillar()->Object().Position().x, Fireworks->Position().y, 0});
}

// A pillar that the player has watched the dog pass can always be claimed, even if they left before the bar had caught up.
void Popup::SetPillars() try {
    SkyDashEventUserProgress& run = Progress();
    for (int place = 0; place < std::min(PillarCount(), run.MilestoneRewardsStatus.Count()); ++place) {
        const Milestone& milestone = dash_->GetMilestones()[place];
        const bool isCurrent = place + 1 == run.LastViewedMilestone;
        const bool wasPassed =
            isCurrent ? run.LastViewedMilestoneLevel >= milestone.MilestoneRequirement : place + 1 < run.LastViewedMilestone;
        MilestoneRewardStatus& status = run.MilestoneRewardsStatus[place];
        if (status == UNACHIEVED && wasPassed) {
            status = ACHIEVED;
            AnalyticsSDK::LogActivityEvent(
                Constants::AnalyticsEvents::DEV_EVENT,
                {.kingdom = Words::Home::SKYDASH, .phylum = std::to_string(place + 1), .analyticsClass = "Manual Claim Active"});
        }
        Pillars[place]->Init(milestone, status, isCurrent, [this](Ref<Pillar> pillar) { CloseTooltipIfOpen(pillar); });
    }
} catch (...) {
    AnalyticsSDK::LogException("SetPillars");
}

void Popup::LevelMilestonesSetup() {
    const List<MilestoneRewardStatus>& statuses = Progress().MilestoneRewardsStatus;
    if (statuses.Count() != dash_->GetMilestones().Count()) return;
    MilestoneIndicators[0]->Setup(CLAIMED, 0);
    for (int place = 0, wheels = 0; place < statuses.Count(); ++place) {
        wheels += dash_->GetMilestones()[place].MilestoneRequirement;
        MilestoneIndicators[place + 1]->Setup(statuses[place], wheels);
    }
}

void Popup::TimerHandler(bool isRunning, const std::string& time) {
    timerText->SetText(time);
    if (!isRunning) timerClockAnimator->Play(Constants::ANIMATIONS::TIMER_IDLE);
}

// ---- The first time ----

Task<> Popup::FTUISequence() {
    constexpr auto timeline = "Flight";
    scrollRect->SetEnabled(false);
    FTUIObject->Object().SetActive(true);
    co_await Seconds(FTUIObject->Length(timeline));
    FTUIObject->Object().SetActive(false);
    scrollRect->SetEnabled(true);
    Pillars[0]->OpenTooltip();
    co_await EndOfFrame();
    EnableContinueButton();
}

void Popup::FlyToLastPillar(float seconds) {
    const float way = LastPillar()->Object().WorldPosition().x - Object().WorldPosition().x;
    MoveBy(AreaContent, {-way / AreaContent->WorldScale().x, 0, 0}, seconds, Ease::InOutQuad);
}

void Popup::ShowFinalReward() { LastPillar()->OpenTooltip(); }

void Popup::FlyBack(float seconds) {
    CloseTooltipIfOpen(lastViewedTooltipPillar);
    MoveTo(AreaContent, AreaInitialPosition, seconds, Ease::InOutQuad);
}

void Popup::EnableContinueButton() {
    continueButton->Object().SetActive(true);
    infoButton->Object().SetActive(true);
    try {
        SkyDashRules::HasSeenTutorial() = true;
        Progress().IsEventStarted = true;
    } catch (...) {
        AnalyticsSDK::LogException("EnableContinueButton");
    }
}

void Popup::OnContinueButtonClick() {
    Hide();
    DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    if (!queue.CheckIfAnyEventPending()) {
        queue.RemoveNonDelayableSpecialEvent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
        DashboardConfig::Instance->OnLevelButtonClick(false);
    }
}

// ---- Closing, and the other buttons. They wait while the dog rides. ----

bool Popup::IsAtRest() const { return InputController::CanInput && scrollRect->IsEnabled(); }

void Popup::EnableCloseButton() {
    closeButton->Object().SetActive(true);
    waitingForClaim = nullptr;
}

void Popup::OnCloseIconClick() {
    if (!IsAtRest()) return;
    Hide();
    SkyDashEventController::Instance->OnEventPopupClosed();
}

void Popup::Hide() {
    Object().SetActive(false);
    Closing::Pop(Object());
    Closing::ClickAndCloseSound();
}

void Popup::OnDisable() {
    if (Fireworks) Fireworks->SetActive(false);
    if (!ProcessConfig::Instance || ProcessConfig::Instance->IsSceneUpdating) return;  // the next scene has music of its own
    if (const auto& audio = AudioManager::Instance) {
        audio->Set_BackgroundClip(AudioManager::DashboardMusic, false);
        audio->Stop_DogWalkClip();
    }
}

void Popup::OnInfoIconClick() {
    LogInfoButtonClick();
    if (!IsAtRest()) return;
    Closing::Click();
    CloseTooltipIfOpen(lastViewedTooltipPillar);
    SkyDashEventController::Instance->ShowHowToPlayPopup();
}

// ---- One tooltip at a time ----

void Popup::CloseTooltipIfOpen(Ref<Pillar> pillar) {
    if (lastViewedTooltipPillar) lastViewedTooltipPillar->CloseTooltipIfOpen();
    lastViewedTooltipPillar = pillar == lastViewedTooltipPillar ? nullptr : pillar;
    TooltipCloseButton->SetActive(bool(lastViewedTooltipPillar));
}

void Popup::OnScollViewClicked() {
    if (lastViewedTooltipPillar) Closing::Click();
    CloseTooltipIfOpen(lastViewedTooltipPillar);
}

// ---- Analytics ----

void Popup::LogEventProgressUIViewed() const try {
    const bool isAuto = DashboardAutoOpen::IsAnyCurrent({PopupName::SKY_DASH_STARTED, PopupName::SKY_DASH_PROGRESSION});
    AnalyticsSDK::LogUIViewedEvent(Words::ScreenName::EVENT_PROGRESS,
                                   {.phylum = Progress().GetEventId(),
                                    .analyticsClass = isAuto ? Words::AUTO : Words::MANUAL,
                                    .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                    .family = Progress().EventStartTimeInUTCString});
} catch (...) {
    AnalyticsSDK::LogException("LogEventProgressUIViewed");
}

void Popup::LogInfoButtonClick() const try {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = Words::ScreenName::EVENT_PROGRESS,
                                                                           .phylum = Progress().GetEventId(),
                                                                           .analyticsClass = Words::Home::INFO,
                                                                           .family = Progress().EventStartTimeInUTCString,
                                                                           .value3 = Words::BUTTON_CLICK});
} catch (...) {
    AnalyticsSDK::LogException("LogInfoButtonClick");
}

void Popup::LogTapToContinueClick() const try {
    EventAnalytics::LogEventInfoViewCTAClickedWithMilestone(*dash_, Words::Home::CONTINUE, Progress().CurrentMilestoneIndex,
                                                            true);
} catch (...) {
    AnalyticsSDK::LogException("LogTapToContinueClick");
}
