#include "game/attempt/PlayingHandle.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/TalonTray.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Unrest.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/rope/RopeManager.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StoreUI.h"

int PlayingHandle::CoinsForAd() { return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).RewardAds; }

// ---- The coin store ----

void PlayingHandle::OnCoinButtonClick(bool isButtonClick) {
    if (isButtonClick) LogButtonClickEvent(CoinCounter::Instance->CoinButton->Object(), "coin");
    const GameManager& level = *GameManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    const GameUIManager& screen = *GameUIManager::Instance;
    const auto isShown = [](const Ref<SceneObject>& popup) { return popup && popup->IsActiveInScene(); };
    const bool isBusy = ProcessConfig::Instance->InProcess(false);
    // The move under way may be the last, and the celebration would come up over the store and take its taps.
    const bool mayBeWon = level.Current_Game_State == Game_States::PLAY &&
                          (level.IsMoveBeingApplied || RopeManager::IsRopeAnimationWork || board.IsLevelComplete());

    if (isBusy || mayBeWon || Unrest::Holds(Unrest::Leaving) || isShown(screen.PlayOnCanvas) ||
        isShown(screen.WantToContinueCanvas)) {
        if (StoreUI::Instance) StoreUI::Instance->StoreEvents.Clear();
        return;
    }
    if (!StoreUI::Instance || (isButtonClick && level.Current_Game_State == Game_States::OVER)) return;
    GameManager::HideHints();
    StoreUI::Instance->ShowStore(isButtonClick);
}

// ---- Coins on the win popup ----

void PlayingHandle::OnRewardedAd500CoinsButton() {
    if (RewardedAd::IsCapped(AdPlacement::OnExtraCoinAtLevelWin)) return;
    LogLevelCompleteExtraRewardClicked();
    if (!AdManager::IsRewardedEnable()) {
        AdManager::LoadRewarded("");
        return PlayingUI::Instance->ShowNoAdsRetryToastForLevelWin();
    }
    AudioManager::Instance->OnButtonClick();
    Run(WatchForWinCoins());
}

Task<> PlayingHandle::WatchForWinCoins() {
    // The popup may still be counting up the level's own reward, to which these coins are added.
    GameUIManager& screen = *GameUIManager::Instance;
    InputController::Instance->DisableInput();
    if (!screen.NextBtn->IsActive()) co_await Until([&screen] { return screen.NextBtn->IsActive(); });

    const int coins = CoinsForAd();
    const auto keepUntilPaid = [&] {
        HasWatchedRewardedAd = true;
        RewardController::SetRewardCoins(screen.GetWalletCoins() + coins);
    };
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnExtraCoinAtLevelWin,
                                  .Reward = {{W2ERecoveryRewardType::Coins, coins}},
                                  .Tag = "OnRewardedAd500CoinsButton",
                                  .Delay = 0,
                                  .OnEarned = keepUntilPaid};
    if (co_await RewardedAd::Watch(offer)) screen.AddRewardCoinsFromAd(coins);
}

// ---- Three more cards ----

void PlayingHandle::OnRewardedAdWatchButton() {
    LogThreeCardsAdButtonClickEvent();
    if (ProcessConfig::Instance->InProcess(false)) return;
    if (RewardedAd::IsCapped(AdPlacement::OnExtraCards)) {
        if (ZovoraziPlusCards::Instance) ZovoraziPlusCards::Instance->ShowNoAdsAvailableToastForExtraCards();
        return;
    }
    AudioManager::Instance->Sounds_AS.Stop();
    AudioManager::Instance->OnButtonClick();
    Run(OpenRewardAd());
}

static bool AreExtraCardsOffered() {
    const GameUIManager& screen = *GameUIManager::Instance;
    if (const Ref<SceneObject> top = StackManager::Instance->PeekScreen())
        return top == screen.WantToContinueCanvas || top == screen.PlayOnCanvas;
    return ZovoraziPlusCards::Instance->PlusCards->IsActive();
}

Task<> PlayingHandle::OpenRewardAd() {
    const auto addIfStillWanted = [self = Ref(*this)] {
        if (self && AreExtraCardsOffered()) self->AddExtraCards();
    };
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnExtraCards,
                                  .Reward = {{W2ERecoveryRewardType::PlusThreeCards}},
                                  .Tag = "OpenRewardAd",
                                  .OnEarned = [this] { AddExtraCards(); },
                                  .OnEarnedLate = addIfStillWanted};
    // An ad puts the game into the background: if it is ended there, the level goes on with the three cards.
    GameStateManager::SaveData();
    const bool isEarned = co_await RewardedAd::Watch(offer);
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    if (!isEarned) co_await OfferExtraCardsAgain();
}

// For a player who closed the ad too early.
Task<> PlayingHandle::OfferExtraCardsAgain() {
    co_await Seconds(1);
    ZovoraziPlusCards& offer = *ZovoraziPlusCards::Instance;
    if (TalonTray::Instance->IsPlusFiveCardsAdding || !BoardManager::Instance->Deck_Cards.empty() || offer.PlusCards->IsActive())
        co_return;
    if (ExperimentHelper::IsNoBuyInEconomyAssigned())
        GameUIManager::Instance->ShowPlayOnPopup("game");
    else
        offer.OnShow(false);
}

void PlayingHandle::AddExtraCards() {
    GameUIManager& screen = *GameUIManager::Instance;
    const bool isContinuing = screen.WantToContinueCanvas && screen.WantToContinueCanvas->IsActiveInScene();
    if (isContinuing) {
        FailOfferExperimentHelper::RecordFailOfferRejection();
        FailOfferAnalytics::LogRejection("watch_ad");
    }
    InputController::Instance->DisableInput();
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    ProcessConfig::Instance->IsPopupProcessing = false;
    HasWatchedPlus3Ad = true;

    const Ref<SceneObject> popup = isContinuing ? screen.WantToContinueCanvas : screen.PlayOnCanvas;
    StackManager::Instance->TryPopScreen(popup);
    Extends::ClosePopup(popup, false, [this] { GrantExtraCards(); });
}

void PlayingHandle::GrantExtraCards() {
    ServerDataConfig::Data()->ConstantData->ExtraCardWatchAdsCounts++;
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    ProcessConfig::Instance->IsAnimationPlaying = true;
    InputController::Instance->DisableInput();
    LogThreeCardsRewardGrantedEvent();

    GameManager& level = *GameManager::Instance;
    GameStateManager::SetPowerUsedCount(++level.Power_Used_Count);
    GameStateManager::SetExtra3CardAdWatchedCount(++level.Extra3CardAdWatchedCount);
    BoardManager::Instance->AddCards(3);
    BoardManager::Instance->LevelPlayData->NumberOfWatchAdsUsed++;
    if (ExperimentHelper::ShouldMakeTableDifficultyEasyPostPlus3Ad() && !DaviDailyPuzzleController::IsDaviPuzzleLevel())
        LevelManipulator::Instance->SetTableDifficultyMidGame(LevelEase::Easy, "plus_three");
    GameStateManager::SetPlus5CardCount(++level.Plus5CardCount);

    Extends::PlayIfNotPlaying(AudioManager::Instance->Background_AS);
    CoinCounter::Instance->CloseCoinInStore();
    try {
        if (NoAdsToggle::Instance) NoAdsToggle::Instance->Show();
    } catch (...) {
        AnalyticsSDK::LogException("PlayingHandle.AddExtraCards.RestoreNoAdsToggle");
    }
}

// ---- Coins on the level-failed popup ----

void PlayingHandle::OnRewardedCoinButton() {
    if (ProcessConfig::Instance->InProcess(false) || RewardedAd::IsCapped(AdPlacement::OnLevelEnd)) return;
    PlayingUI& screen = *PlayingUI::Instance;
    if (!AdManager::IsRewardedEnable() && !ExperimentHelper::IsW2EContinuationEnabled()) return OnRewardedAdNotAvailable();
    if (!RewardedAd::IsReadyOrLoad(screen.WTEGameOverCoinLabel)) return;
    AudioManager::Instance->Sounds_AS.Stop();
    AudioManager::Instance->OnButtonClick();
    screen.WTEGameOverAdButton->SetActive(false);
    Run(OpenRewardedCoins());
}

Task<> PlayingHandle::OpenRewardedCoins() {
    if (ProcessConfig::Instance->InProcess(false)) co_return;
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnLevelEnd,
                                  .Reward = {{W2ERecoveryRewardType::Coins, CoinsForAd()}},
                                  .Tag = "OpenRewardedCoins",
                                  .OnEarned = [this] { GrantCoins(); }};
    co_await RewardedAd::Watch(offer);
}

void PlayingHandle::GrantCoins() {
    InputController::Instance->EnableInput();
    ProcessConfig::Instance->IsAnimationPlaying = true;

    // Kept in the record until the player has them.
    const List<FirebaseData::AreaRewards> rewards{{FirebaseData::SpecialPowers::Coins, false, CoinsForAd()}};
    ServerDataConfig::InAppPurchasingData& purchases = *ServerDataConfig::Data()->InAppPurchaseData;
    purchases.SaveRewards = rewards;
    purchases.IsRewardDisplayedButNotAdded = true;

    Extends::CloseStacks(PlayingUI::Instance->GameOver);
    PlayingUI::Instance->CloseWatch();
    RewardController::SavedEvents.Add(this, [this] {
        InputController::Instance->DisableInput();
        HasWatchedRewardedAd = true;
        Run(ShowGameOverAgain());
    });
    SetEvent([rewards] { RewardController::OnLevelLoseAdWatchReward(true, rewards); }, 0.75f);
}

Task<> PlayingHandle::ShowGameOverAgain() {
    co_await Seconds(0.75);
    OnGameOver();
}

void PlayingHandle::OnRewardedAdNotAvailable() {
    const auto goBack = [this] {
        if (ProcessConfig::Instance->InProcess(false)) return;
        AudioManager::Instance->OnButtonClick();
        AudioManager::Instance->OnPopupCloseSound(0.15f);
        Extends::CloseStacks(PlayingUI::Instance->NoInternet, [this] { ShowGameOver([this] { LogGameOverUIViewed(); }); });
    };
    StackManager::Instance->SetBackButtonCompleteAction(
        [] { StackManager::Instance->OnBackBtn(); },
        [goBack] {
            PlayingUI::Instance->ExceptionRaise(goBack, goBack,
                                                LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS),
                                                LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
        });
}
