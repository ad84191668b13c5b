#include "engine/motion/Tween.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/davi/Mappers.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(CoinHarvestUI, onKennelIconClick, OnKennelPopupClick, OnFeedMeButtonClicked, OnDaviLostOkButtonClick,
          OnDailyPuzzleIconClick);

using namespace Davi;
using ExperimentHelper::IsDaviDailyPuzzleEnabled;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int AboveGuidance = 32;

void UnlockFeeding() {
    Set(UNLOCKED_HARVEST);
    Player().hasUserUnlockedHarvest = true;
    if (IsDaviDailyPuzzleEnabled()) Player().shouldShowDaviLostPopup = false;
    Save();
}

}

ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return CoinHarvestUI::IsGuidanceShown() || CoinHarvestUI::IsCrateIconFilling(); });
ENLIST(StackManager::BackKeyHolds, CoinHarvestUI::IsGuidanceShown);

// ---- The kennel's icon, after a visit that ended between the crate and the dog ----

bool CoinHarvestUI::IsKennelUnlocked() {
    return IsSet(CRATE_DROP_ANIMATION) && IsSet(UNLOCKED_CRATE) && !IsDogFeedSystemEnabled();
}

void CoinHarvestUI::ShowLockedKennel() {
    KennelUnlockTimerText->SetText(LocalizationData::GetLocalizedString(Localize::TEXT_KENNELUNLOCKTIMER_OPEN));
    CrateJewelNotif->SetActive(true);
    KennelIcon->SetActive(true);
    Set(UNLOCKED_KENNEL);
}

void CoinHarvestUI::onKennelIconClick() {
    if (ProcessConfig::IsBusy() || DashboardAutoOpen::Instance->CheckPendingPopup(false)) return;
    if (IsKennelUnlocked()) {
        OnKennelTimerComplete();
        return CanPlayPetRevealAnimation();
    }
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Extensions::GetCurrentScreenName(*CrateIcon),
                                    .phylum = Words::Home::KENNEL,
                                    .value = 0,
                                    .value3 = Words::BUTTON_CLICK});
    Closing::Click();
    if (!LoadKennelPopup()) return;
    DaviBackGround->SetActive(true);
    Extends::OpenPopup(&_kennelPopupMapper->Object());
    AudioManager::Instance->OnPopupOpenSound(0);
    kennelTapToCloseCoroutine = Run(TapToCloseAction());
}

Task<> CoinHarvestUI::TapToCloseAction() {
    co_await EndOfFrame();
    do co_await EndOfFrame();
    while (!Extensions::HasUserInteracted() || ProcessConfig::IsBusy());
    Run(OnKennelPopupClick());
}

// ---- The reveal ----

void CoinHarvestUI::OnKennelTimerComplete() {
    if (IsDogFeedSystemEnabled()) return;
    StackManager::Instance->OnBackButtonPressed();
    KennelIcon->SetActive(false);
    if (kennelTapToCloseCoroutine) {
        kennelTapToCloseCoroutine.Stop();
        Run(CloseAndDestroy(&std::exchange(_kennelPopupMapper, nullptr)->Object()));
    }
    Set(UNLOCKED_KENNEL);
    isPetRevealAnimationPending = true;
    CheckIfPetRevealAnimationCanBePlayer();
}

void CoinHarvestUI::CanPlayPetRevealAnimation() {
    canPetReveallAnimationBeShown = true;
    CheckIfPetRevealAnimationCanBePlayer();
}

void CoinHarvestUI::CheckIfPetRevealAnimationCanBePlayer() {
    if (canPetReveallAnimationBeShown && std::exchange(isPetRevealAnimationPending, false)) ShowPetRevealAnimation();
}

Task<> CoinHarvestUI::TransitionFromCrateToPetReveal() try {
    const InputLock quiet;
    Closing::CloseSound();
    Set(UNLOCKED_KENNEL);
    CrateIcon->SetActive(false);
    KennelIcon->SetActive(false);
    co_await CloseAndDestroy(&_cratePopupMapper->Object());
    ShowPetRevealAnimation();
} catch (...) {
    AnalyticsSDK::LogException("CoinHarvestUI.TransitionFromCrateToPetReveal");
    GiveUp();
}

bool CoinHarvestUI::LoadKennelPopup() {
    if (!Load(_kennelPopupMapper, "KennelPopup")) return false;
    _kennelPopupMapper->DaviPathBlocks->SetActive(IsDaviDailyPuzzleEnabled());
    return true;
}

void CoinHarvestUI::ShowPetRevealAnimation() {
    if (!LoadKennelPopup()) {
        ShowLockedKennel();
        return GiveUp();
    }
    isRevealing_.emplace();
    _kennelPopupMapper->JoiningText->SetActive(false);
    DaviBackGround->SetActive(true);
    Extends::OpenPopup(&_kennelPopupMapper->Object());
    Run(PetRevealAnimation());
}

Task<> CoinHarvestUI::PetRevealAnimation() {
    const Ref<DaviKennelPopupMapper> popup = _kennelPopupMapper;
    co_await Seconds(1.5);
    popup->BasketDogAnimator->Play(Constants::ANIMATIONS::BASKET_DOG_REVEAL);
    co_await Seconds(0.5);
    popup->AllPawsText->SetActive(false);
    for (const Ref<SceneObject>& cheer : {popup->Confetti1, popup->Confetti2, popup->WelcomeText}) cheer->SetActive(true);
    co_await Seconds(2.3);
    popup->BirdAnimator->Play("Bird_ReadytoFly");
    co_await Seconds(2.2);
    co_await MoveTo(popup->PetRevelBg, {-450, Keep}, 1.5, Ease::InOutSine);
    popup->PetRevealTapToContinue->SetActive(true);
}

Task<> CoinHarvestUI::OnKennelPopupClick() {
    if (ProcessConfig::Instance->IsPopupProcessing) co_return;
    Closing::Click();
    AudioManager::Instance->Set_BackgroundClip(AudioManager::GamePlayMusic, false);
    DaviBackGround->SetActive(false);
    Closing::CloseSound();
    co_await CloseAndDestroy(&_kennelPopupMapper->Object());
    isRevealing_.reset();
    if (!IsKennelUnlocked()) co_return;

    UnlockFeeding();
    StartHarvest();
    if (IsDaviDailyPuzzleEnabled())
        StartDailyPuzzleFTUE();
    else
        DashboardTutorial::Instance->CheckHarvestTutorial();
}

Task<> CoinHarvestUI::OnFeedMeButtonClicked() {
    Closing::Click();
    co_await Extends::ClosePopup(KennelObject);
    DaviBackGround->SetActive(false);
    isRevealing_.reset();
    KennelIcon->SetActive(false);
    UnlockFeeding();
    StartHarvest();
    OpenHarvestEventPopUp();
}

// ---- The way to the daily puzzle ----

void CoinHarvestUI::ShowDaviLostPopup() try {
    if (!Load(_daviLostMapper, "DaviLostPopup")) return;
    AudioManager::Instance->OnPopupOpenSound(0);
    const Ref<SceneObject> popup = &_daviLostMapper->Object();
    Extends::OpenPopup(popup, [popup] { AnalyticsSDK::LogUIViewedEvent(*popup); });
} catch (...) {
    AnalyticsSDK::LogException("CoinHarvestUI.ShowDaviLostPopup");
}

Task<> CoinHarvestUI::OnDaviLostOkButtonClick() {
    if (ProcessConfig::Instance->IsPopupProcessing) co_return;
    const char* tag = "CoinHarvestUI.OnDaviLostOkButtonClick";
    try {
        Player().shouldShowDaviLostPopup = false;
        Save();
        Closing::CloseSound();
        co_await CloseAndDestroy(&_daviLostMapper->Object());
        tag = "CoinHarvestUI.OnDaviLostOkButtonClick.Callback";
        StartDailyPuzzleFTUE();
    } catch (...) {
        AnalyticsSDK::LogException(tag);
    }
}

void CoinHarvestUI::StartDailyPuzzleFTUE() {
    if (const auto& puzzle = DaviDailyPuzzleController::Instance) puzzle->DisableStreakProgress();
    HarvesEventIcon->SetActive(false);
    DailyPuzzleEventIcon->SetActive(true);
    DaviFTUE->SetActive(true);
    AnalyticsSDK::LogUIViewedEvent(Words::Home::DAILY_PUZZLE_FTUE);
    ScriptableDataExtension::AddCanvas(*DailyPuzzleEventIcon, AboveGuidance);
}

bool CoinHarvestUI::IsGuidanceShown() { return Instance && Instance->DaviFTUE->IsActive(); }

void CoinHarvestUI::EndDailyPuzzleFTUE() {
    DaviFTUE->SetActive(false);
    if (const Ref<Canvas> lifted = DailyPuzzleEventIcon->Get<Canvas>()) SceneObject::Destroy(*lifted);
}

void CoinHarvestUI::OnDailyPuzzleIconClick() { DaviDashboardManager::Instance->OnDaviLevelButtonClick(true); }
