#include "game/meta/lives/LivesFeature.h"

#include "engine/content/Templates.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/WorldUnit.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

using Constants::Size::MAX_LIVES;
namespace Words = Constants::AnalyticsConstants;

static int Lives() { return ServerDataConfig::GetLivesData()->Lives; }
static bool IsAtHome() { return ProcessConfig::IsDashboardSceneActive(); }
static bool AreLivesShown() { return ExperimentHelper::IsLivesApplicable() && !DaviDailyPuzzleController::IsDaviPuzzleLevel(); }

// While lives are endless, the boosters draw the counter.
static bool AreLivesEndless() { return TimedPeriod::Lives.IsOn(); }

void LivesFeature::OnStart() {
    if (!AreLivesShown()) return LivesHUD->SetActive(false);
    if (IsAtHome()) {
        LivesHUD->SetActive(true);
        TimeTillRegenTimeForLives();
        if (!AreLivesEndless() && !ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated) ShowLives();
    }
    SubscribeTimeUpdateForLives();
}

void LivesFeature::SubscribeTimeUpdateForLives() {
    if (!std::exchange(isTimerSubscribed, true))
        UnbiasedTime::Instance()->OnTimeUpdate.Add(this, &LivesFeature::OnTimeUpdateForLives);
}

void LivesFeature::UnsubscribeTimeUpdateForLives() {
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    isTimerSubscribed = false;
}

void LivesFeature::OnTimeUpdateForLives() {
    const char* step = "cpoint 1";
    try {
        if (!ServerDataConfig::IsGameActive() || AreLivesEndless() || AreLivesOnTheirWay) return;
        if (!AreLivesShown()) return LivesHUD->SetActive(false);
        step = "cpoint 2";
        ShowLives();
        step = "cpoint 3";
        if (NoLivesPopup_) UpdatePopup();
        if (Lives() >= MAX_LIVES) UnsubscribeTimeUpdateForLives();
    } catch (...) {
        AnalyticsSDK::LogException("OnTimeUpdateForLives", step);
        UnsubscribeTimeUpdateForLives();
    }
}

void LivesFeature::ShowLives() {
    const TimeSpan wait = TimeTillRegenTimeForLives();
    const bool isFull = Lives() >= MAX_LIVES;
    LivesHUDInfiniteIconObject->SetActive(false);
    LivesHUDLivesText->Object().SetActive(true);
    LivesHUDLivesText->SetText(std::to_string(isFull && IsAtHome() ? MAX_LIVES : Lives()));
    LivesHUDTimerText->SetText(isFull ? LocalizationData::GetLocalizedString(Localize::LIFE_FULL_TEXT)
                                      : Extensions::FormatTimeSpan(wait));
    if (!IsAtHome()) return;
    AddLivesIconObject->SetActive(!isFull);
    LivesHUD->Get<Button>()->SetInteractable(!isFull);
}

// In a level the popup stands between the player and the next try: the first life ends it.
void LivesFeature::UpdatePopup() {
    if (IsAtHome() || Lives() < 1) return NoLivesPopup_->ShowLives();
    if (!NoLivesPopup_->IsOpen() || StackManager::Instance->PeekScreen() != NoLivesPopup_->NoLivesPopupObject) return;
    StackManager::Instance->OnBackBtn();
}

// ---- Lives arrive ----

// In a level no popup is open meanwhile, and the key would ask whether to leave.
ENLIST(StackManager::BackKeyHolds, [] { return LivesFeature::Instance && LivesFeature::Instance->AreLivesOnTheirWay; });

void LivesFeature::PlayLivesHUDIconEffect() { Run(LivesHUDIconEffectCoroutine()); }

Task<> LivesFeature::LivesHUDIconEffectCoroutine() {
    LivesHUDIconEffect->SetActive(true);
    co_await Seconds(1);
    LivesHUDIconEffect->SetActive(false);
}

void LivesFeature::LivesHUDPunchScaleAnimation() {
    Sequence().Append(ScaleTo(LivesHUD, 0.9f, 0.1)).Append(ScaleTo(LivesHUD, 1.1f, 0.1)).Append(ScaleTo(LivesHUD, 1, 0.1));
}

void LivesFeature::OnLivesArrived() {
    AreLivesOnTheirWay = false;
    if (!AreLivesEndless()) ShowLives();
    RewardController::PunchScaleAnimForRewardCollect(LivesHUD);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

Task<> LivesFeature::LivesToHUDBezierAnimation(int LifeIncrementValue, std::function<void()> OnComplete) {
    const Hold coming(AreLivesOnTheirWay);
    const Ref<SceneObject> heart = LivesIconForDashboardBezierAnim, shadow = LivesIconShadowForDashboardBezierAnim;
    InputLock quiet;
    LivesIconTextForDashboardBezierAnim->SetText(std::to_string(LifeIncrementValue));
    heart->SetWorldPosition({});
    shadow->SetPosition({0, -6.5f, 0});
    heart->SetActive(true);
    ScaleTo(heart, 2.2f, 0.15).From(0);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    co_await Seconds(0.25);

    // Two moves that swing back differently add up to a curve.
    const Vector3 away = heart->WorldPosition() - LivesHUDIcon->WorldPosition() + Vector3{0.3f * WorldUnit, 0, 0};
    AudioManager::Instance->PlayLivesAddnAnimSound();
    ScaleTo(heart, 2.75f, 0.25).After(0.15);
    ScaleTo(heart, 1, 0.8625).After(0.35);
    MoveBy(heart, InWorld(Vector3{-6 * away.x, 0.5f * away.y, 0}), 0.8475, Ease::InOutBack.With(0.45f)).After(0.25).RealTime();
    MoveTo(shadow, {Keep, 0}, 0.8625, Ease::InOutBack.With(0.35f)).After(0.25).RealTime();
    co_await MoveBy(heart, InWorld(Vector3{5 * away.x, -1.5f * away.y, 0}), 0.8625, Ease::InOutBack.With(0.35f))
        .After(0.25)
        .RealTime();

    StopAllBelow(*heart);
    heart->SetActive(false);
    OnLivesArrived();
    PlayLivesHUDIconEffect();
    quiet.End();
    if (OnComplete) OnComplete();
}

Task<> LivesFeature::RefillLivesAnim(std::function<void()> OnComplete) {
    const Hold coming(AreLivesOnTheirWay);
    AudioManager::Instance->PlayLivesAddnAnimSound();
    LivesRefillAnimForZovoraziObject->SetActive(true);
    co_await Seconds(0.5);
    OnLivesArrived();
    if (OnComplete) OnComplete();
    co_await Seconds(0.5);
    LivesRefillAnimForZovoraziObject->SetActive(false);
}

// ---- The popup ----

void LivesFeature::OnAddLivesButtonClick() try {
    const bool isPopupPending = DashboardAutoOpen::Instance && DashboardAutoOpen::Instance->CheckPendingPopup(false);
    if (ProcessConfig::IsBusy() || isPopupPending || Lives() >= MAX_LIVES || AreLivesEndless()) return;
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        AnalyticsSDK::AfterAttempt(
            {.kingdom = Words::ScreenName::HOME, .phylum = Words::Home::LIFE_INFO, .value3 = Words::BUTTON_CLICK}));
    AudioManager::Instance->OnButtonClick();
    OpenNoLivesPopup();
} catch (...) {
    AnalyticsSDK::LogException("OnAddLivesButtonClick");
}

void LivesFeature::OpenNoLivesPopup() {
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    if (GetOrCreateNoLivesPopup()) NoLivesPopup_->Open();
}

Ref<NoLivesPopup> LivesFeature::GetOrCreateNoLivesPopup() try {
    if (NoLivesPopup_) return NoLivesPopup_;
    const Ref<DashboardSceneReferences>& home = DashboardSceneReferences::Instance;
    const std::string path =
        home ? Constants::LazyPopupPaths::NO_LIVES_POPUP : Constants::LazyPopupPaths::NO_LIVES_POPUP_ZOVORAZI;
    const Ref<SceneObject> popup = Templates::Make(path, home ? home->PopupDataParent : nullptr);
    if (!popup) throw std::runtime_error("Template not found at " + path);
    NoLivesPopup_ = popup->Get<NoLivesPopup>();
    SubscribeTimeUpdateForLives();
    return NoLivesPopup_;
} catch (...) {
    AnalyticsSDK::LogException("LivesFeature.GetOrCreateNoLivesPopup");
    return nullptr;
}
