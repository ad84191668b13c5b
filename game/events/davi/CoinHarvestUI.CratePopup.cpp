#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/time/Wait.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/Mappers.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/remoteconfig/CrateUnlockReward.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"

COMPONENT(CoinHarvestUI, onCrateIconClick, onCratePopupClick);

using namespace Davi;
namespace Words = Constants::AnalyticsConstants;
namespace Animations = Constants::ANIMATIONS;

namespace {

List<FirebaseData::CrateUnlockReward> CrateRewards() {
    using namespace Constants::Rewards;
    List<FirebaseData::CrateUnlockReward> rewards;
    for (const auto& reward : FirebaseConfig::Instance->FirebaseStaticData->CrateUnlockRewards) rewards.Add(*reward);
    if (rewards.empty()) return {{WILD, 1}, {FIVE_CARDS, 1}, {COINS, 2000}, {UNDO, 1}};
    return rewards;
}

void UnlockCrate() {
    Player().hasUserUnlockedCrate = true;
    OneSave::Afterwards([] { Set(UNLOCKED_CRATE); });
}

// While coins fly into it, the counter stands above the backdrop.
void MoveCoinsHud(const char* layer, const char* tag) try {
    DashboardUI::Instance->CoinCanvas->SetLayer(layer);
    DashboardUI::Instance->CoinButton->SetInteractable(std::string_view(layer) == Constants::Layers::DEFAULT);
} catch (...) {
    AnalyticsSDK::LogException(tag);
}
void MoveCoinsHudToUILayer() { MoveCoinsHud(Constants::Layers::UI, "CoinHarvestUI.MoveCoinsHudToUILayer"); }
void MoveCoinsHudToDefaultLayer() { MoveCoinsHud(Constants::Layers::DEFAULT, "CoinHarvestUI.MoveCoinsHudToDefaultLayer"); }

void LogPopupLoadPerf(const char* feature, std::int64_t totalMs, std::int64_t resourceMs) {
    const std::string breakdown = fmt::format("setup:{}", totalMs - resourceMs);
    Log::Info("[PopupLoadPerf] {} total={}ms resource={}ms instantiate={}ms {}", feature, totalMs, resourceMs, 0, breakdown);
    PopupLazyLoader::LogPopupLoadPerf(feature, totalMs, resourceMs, 0, breakdown, "CoinHarvestUI");
}

}

void CoinHarvestUI::onCrateIconClick(bool isButtonClick) {
    const bool isItsTurn = DashboardAutoOpen::IsAnyCurrent({PopupName::CRATE_REWARD_POPUP, PopupName::CRATE_PROGRESS});
    if (ProcessConfig::IsBusy() || (DashboardAutoOpen::Instance->CheckAnyEventPending() && !isItsTurn)) return;
    if (isButtonClick) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                       {.kingdom = Extensions::GetCurrentScreenName(*CrateIcon),
                                        .phylum = Words::Home::CRATE,
                                        .value = LevelsLeft(),
                                        .value3 = Words::BUTTON_CLICK});
        Closing::Click();
    }
    if (!OpenCratePopup()) GiveUp();
}

Task<> CoinHarvestUI::OpenFullCrate() {
    co_await Until([] { return !ProcessConfig::IsBusy(); });
    if (!_cratePopupMapper && !OpenCratePopup()) GiveUp();  // the player's own tap may have come first
}

bool CoinHarvestUI::OpenCratePopup() {
    const Stopwatch opening;
    const char* feature = _cratePopupMapper ? "davi_activity_reopen" : "davi_activity";
    if (!Load(_cratePopupMapper, "CratePopup")) return false;
    const std::int64_t resourceMs = opening.Milliseconds();

    DaviCratePopupMapper& popup = *_cratePopupMapper;
    const float value = CalculateProgressBarValue();
    popup.Get<ScreenDetails>()->SetScreenName(value == maxProgress ? Words::ScreenName::CRATE_UNLOCK
                                                                   : Words::ScreenName::CRATE_INFORMATION);
    popup.ProgressImage->SetValue(0);
    popup.WinLevelsText->SetText(LevelsLeft());
    DaviBackGround->SetActive(true);
    Extends::OpenPopup(&popup.Object());
    LogPopupLoadPerf(feature, opening.Milliseconds(), resourceMs);

    if (value == maxProgress) {
        Run(OpenLid());
    } else {
        AudioManager::Instance->OnPopupOpenSound(0);
        popup.CrateCongratsAnimator->Play(Animations::CRATE_TIMER);
        popup.Run(popup.ProgressImage->AnimateFillChange(0, value, 1));
    }
    return true;
}

// The crate counts as opened only in the save that pays its rewards: a game that ends earlier opens it again.
Task<> CoinHarvestUI::OpenLid() {
    const Ref<DaviCratePopupMapper> popup = _cratePopupMapper;
    AnalyticsSDK::LogUIViewedEvent(popup->Object(), {.analyticsClass = Words::AUTO});
    CrateIcon->SetActive(false);
    const InputLock quiet;
    popup->TapButton->SetInteractable(false);
    co_await popup->CrateCongratsAnimator->Play(Animations::LID_OPEN);

    // It can be full a second time, if its level was moved after it had opened.
    if (Player().hasUserUnlockedCrate) co_return co_await ShowKennelReveal();
    crateRewards_ = RewardController::ShowCrateRewards(CrateRewards(), UnlockCrate);
    shouldCollectRewards = true;
    popup->TapButton->SetInteractable(true);  // which is heard once the chest asks for it
}

void CoinHarvestUI::onCratePopupClick() {
    const Ref<Button> button = _cratePopupMapper->TapButton;
    if (!button->IsInteractable() || ProcessConfig::Instance->IsPopupProcessing) return;
    Closing::Click();
    button->SetInteractable(false);
    if (std::exchange(shouldCollectRewards, false)) {
        RewardController::TapToContinue();
        Run(ShowKennelReveal());
    } else if (std::exchange(shouldShowPetRevealDirectly, false)) {
        Run(TransitionFromCrateToPetReveal());
    } else {
        DaviBackGround->SetActive(false);
        Closing::CloseSound();
        Run(CloseAndDestroy(&_cratePopupMapper->Object()));
    }
}

Task<> CoinHarvestUI::ShowKennelReveal() {
    const InputLock quiet;
    if (crateRewards_) {
        MoveCoinsHudToUILayer();
        co_await Seconds(3);
        co_await crateRewards_;
        MoveCoinsHudToDefaultLayer();
    }
    co_await _cratePopupMapper->CrateCongratsAnimator->Play(Animations::KENNEL_APPEAR);
    shouldShowPetRevealDirectly = true;
    _cratePopupMapper->TapButton->SetInteractable(true);
}
