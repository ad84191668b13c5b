#include "game/events/royalchallenge/Popups.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Animating.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/look/PlayerLook.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

COMPONENT(LeaderboardTimer);
COMPONENT(LeaderboardNoInternet);
COMPONENT(LeaderboardPopupMapper);
COMPONENT(LeaderboardMOTD, OnPlayButtonClick, OnCloseButtonClick);
COMPONENT(LeaderboardEntryReward, OnClaimButtonClick);

ENLIST(Closing::Ways, {"LeaderBoardInfo", Closing::WhenShown, Closing::By<&LeaderboardMOTD::OnCloseButtonClick>});

void LeaderboardTimer::OnEnable() {
    if (!Controller::Instance) return;
    Controller::Instance->OnTimerUpdate.Add(this, &LeaderboardTimer::TimerHandler);
    Controller::Instance->RefreshTimerText();
}

void LeaderboardTimer::OnDisable() {
    if (Controller::Instance) Controller::Instance->OnTimerUpdate.RemoveOf(this);
}

void LeaderboardTimer::TimerHandler(bool isRunning, const std::string& time) {
    timerText->SetText(time);
    timerClockAnimator->Play(isRunning && !Controller::Instance->IsEventTimerCompleted() ? "Ticks"
                                                                                         : Constants::ANIMATIONS::TIMER_IDLE);
}

void LeaderboardNoInternet::Initialize() {
    Object().SetActive(true);
    player_->ShowOwn();
    tropiesCountText->SetText(std::to_string(Controller::GetTotalTrophies()));
}

// ---- What the challenge is ----

Task<> LeaderboardMOTD::Open(bool asLesson) {
    isLesson_ = asLesson;
    playButton->SetActive(!asLesson);
    continueButton_->SetActive(asLesson);
    for (const Ref<SceneObject>& element : LeaderboardInfoObjects) element->SetScale(asLesson ? 0 : 1);
    AudioManager::Instance->OnPopupOpenSound(asLesson ? 0 : 0.1f);
    co_await Extends::OpenPopup(Object());
    if (asLesson) co_await HowToPlayscreenAnim();
}

Task<> LeaderboardMOTD::HowToPlayscreenAnim() {
    const Animating busy;
    for (int index = 0; index < LeaderboardInfoObjects.Count(); index++) {
        const bool isArrow = index == 1 || index == 3;
        co_await ScaleTo(LeaderboardInfoObjects[index], 1, isArrow ? 0.2 : 0.45, Ease::OutQuad);
    }
}

void LeaderboardMOTD::OnPlayButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    Closing::ClickAndCloseSound();
    LogPlayButtonClickedEvent();
    Extends::ClosePopup(Object(), [] {
        if (NetworkData::IsOnline() || TotalTrophies() > 0) return Closing::Call<&DashboardConfig::OnLevelButtonClick, false>();
        const Ref<DashboardToast>& toast = DashboardToast::Instance;
        toast->Run(toast->Show(LocalizationData::GetLocalizedString(Localize::NO_INTERNET_UNLOCK_TOAST_VOZUD_CHALLENGE)));
    });
}

void LeaderboardMOTD::OnCloseButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    Closing::ClickAndCloseSound();
    if (isLesson_) DashboardUI::Instance->FadeIn(true);
    Extends::ClosePopup(Object(), [] {
        if (const Ref<LeaderboardController>& board = LeaderboardController::Instance; board && RunningProgress())
            board->OpenLeaderboardWithData(State().IsRewardCollected, nullptr, true);
    });
}

void LeaderboardMOTD::LogPlayButtonClickedEvent() const try {
    const Shared<VozudChallengeEvent>& event = Controller::Instance->GetVozudChallengeEvent();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                    .phylum = IdOf(event),
                                    .analyticsClass = Constants::AnalyticsConstants::Home::PLAY,
                                    .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                    .family = StartOf(event)});
} catch (...) {
    AnalyticsSDK::LogException("LeaderboardMOTD.LogPlayButtonClickedEvent");
}

// ---- The present for joining ----

Task<> LeaderboardEntryReward::Present(Payment paid) {
    const Reward given = paid.Rewards().front();
    {
        const RewardShowTime time;
        isClaimButtonClicked = false;
        Object().SetActive(true);
        reward->Init(given.Name, given.Quantity, RewardCell::Label::Minutes);
        AudioManager::Instance->PlayRewardScreenOpenSound();
        {
            const TapWanted asking;
            co_await Until([this] { return isClaimButtonClicked; });
        }

        popupAnimator->Play("outro");
        co_await Seconds(0.18);
        co_await AnimateRewardToHUD(paid, reward, given.Name);
        Object().SetActive(false);
    }
    co_await StampCollectionRewardController::OpenEnvelopesAmong({given});
}

void LeaderboardEntryReward::OnClaimButtonClick() {
    if (!std::exchange(isClaimButtonClicked, true)) AudioManager::Instance->OnButtonClick();
}
