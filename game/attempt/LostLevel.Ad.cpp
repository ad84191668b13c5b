#include "game/attempt/LostLevel.h"

#include "engine/time/After.h"
#include "game/ads/AdManager.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/RewardedAd.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Animating.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

void LostLevel::OpenWatch() {
    if (InterfaceData::CanWatchAd() &&
        (AdManager::IsEnableRewardCoinsOnGameLose() || ExperimentHelper::IsW2EContinuationEnabled()))
        WTEGameOverAdButton->SetActive(true);
}

void LostLevel::CloseWatch() { WTEGameOverAdButton->SetActive(false); }

void LostLevel::OnRewardedCoinButton() {
    if (ProcessConfig::IsBusy() || RewardedAd::IsCapped(AdPlacement::OnLevelEnd)) return;
    if (!AdManager::IsRewardedEnable() && !ExperimentHelper::IsW2EContinuationEnabled()) return OnRewardedAdNotAvailable();
    if (!RewardedAd::IsReadyOrLoad(WTEGameOverCoinLabel)) return;
    AudioManager::Instance->Sounds_AS.Stop();
    AudioManager::Instance->OnButtonClick();
    CloseWatch();
    Run(OpenRewardedCoins());
}

Task<> LostLevel::OpenRewardedCoins() {
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnLevelEnd,
                                  .Reward = {{W2ERecoveryRewardType::Coins, PlayingHandle::CoinsForAd()}},
                                  .Tag = "OpenRewardedCoins",
                                  .OnEarned = [this] { GrantCoins(); }};
    // Whether the next ad is loaded by then doesn't matter: the button says so.
    if (!co_await RewardedAd::Watch(offer)) WTEGameOverAdButton->SetActive(true);
}

void LostLevel::GrantCoins() {
    // Kept in the record until the player has them.
    const List<FirebaseData::AreaRewards> rewards{{FirebaseData::SpecialPowers::Coins, false, PlayingHandle::CoinsForAd()}};
    ServerDataConfig::InAppPurchasingData& purchases = *ServerDataConfig::Data()->InAppPurchaseData;
    purchases.SaveRewards = rewards;
    purchases.IsRewardDisplayedButNotAdded = true;

    Extends::ClosePopup(GameOver);
    CloseWatch();
    RewardController::SavedEvents.Add(this, [this] {
        PlayingHandle::Instance->HasWatchedRewardedAd = true;
        Run(ComeBackWithCoins());
    });
    Run(After(0.75, [rewards, busy = Animating()] { RewardController::OnLevelLoseAdWatchReward(true, rewards); }));
}

Task<> LostLevel::ComeBackWithCoins() {
    co_await Seconds(0.75);
    co_await InputLock::AllEnded();  // after the chest, a finger may still tap
    OnGameOver();
}

void LostLevel::OnRewardedAdNotAvailable() {
    const auto goBack = [this] {
        if (ProcessConfig::IsBusy()) return;
        AudioManager::Instance->OnButtonClick();
        AudioManager::Instance->OnPopupCloseSound(0.15f);
        Extends::ClosePopup(PlayingUI::Instance->NoInternet, [this] { ShowGameOverAgain(); });
    };
    StackManager::Instance->CloseTop([goBack] {
        PlayingUI::Instance->ExceptionRaise(goBack, goBack, LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS),
                                            LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
    });
}
