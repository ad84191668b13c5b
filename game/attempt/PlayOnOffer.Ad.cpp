#include "game/attempt/PlayOnOffer.h"

#include "engine/data/Preferences.h"
#include "game/ads/RewardedAd.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/pluscards/AddedCards.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/NoAdsToggle.h"

void PlayOnOffer::OnRewardedAdWatchButton() {
    PlayingHandle::Instance->LogThreeCardsAdButtonClickEvent();
    if (ProcessConfig::IsBusy()) return;
    if (RewardedAd::IsCapped(AdPlacement::OnExtraCards)) {
        if (ZovoraziPlusCards::Instance) ZovoraziPlusCards::Instance->ShowNoAdsAvailableToastForExtraCards();
        return;
    }
    AudioManager::Instance->Sounds_AS.Stop();
    AudioManager::Instance->OnButtonClick();
    Run(OpenRewardAd());
}

static bool AreExtraCardsOffered() {
    const PlayOnOffer& offer = *PlayOnOffer::Instance;
    if (const Ref<SceneObject> top = StackManager::Instance->PeekScreen())
        return top == offer.WantToContinueCanvas || top == offer.PlayOnCanvas;
    return ZovoraziPlusCards::Instance->PlusCards->IsActive();
}

// The offer stays as it is meanwhile, so that an ad that pays nothing leaves the player where they were.
Task<> PlayOnOffer::OpenRewardAd() {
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
    co_await RewardedAd::Watch(offer);
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
}

void PlayOnOffer::AddExtraCards() {
    const bool isContinuing = WantToContinueCanvas && WantToContinueCanvas->IsActiveInScene();
    if (isContinuing) {
        FailOfferExperimentHelper::RecordFailOfferRejection();
        FailOfferAnalytics::LogRejection(Constants::AnalyticsConstants::LossOffer::REJECTED_WATCH_AD);
    }
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    ProcessConfig::Instance->IsPopupProcessing = false;
    PlayingHandle::Instance->HasWatchedPlus3Ad = true;

    const Ref<SceneObject> popup = isContinuing ? WantToContinueCanvas : PlayOnCanvas;
    Extends::ClosePopup(popup, [this] { GrantExtraCards(); });
}

void PlayOnOffer::GrantExtraCards() {
    ServerDataConfig::Player().ExtraCardWatchAdsCounts++;
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    PlayingHandle::Instance->LogThreeCardsRewardGrantedEvent();

    GameManager& level = *GameManager::Instance;
    GameStateManager::SetPowerUsedCount(++level.Power_Used_Count);
    GameStateManager::SetExtra3CardAdWatchedCount(++level.Extra3CardAdWatchedCount);
    AddedCards::Instance->AddCards(3);
    BoardManager::Instance->LevelPlayData->NumberOfWatchAdsUsed++;
    if (ExperimentHelper::ShouldMakeTableDifficultyEasyPostPlus3Ad() && !DaviDailyPuzzleController::IsDaviPuzzleLevel())
        LevelManipulator::Instance->SetTableDifficultyMidGame(LevelEase::Easy, "plus_three");
    GameStateManager::SetPlus5CardCount(++level.Plus5CardCount);
    // The advert may still be on the screen. A game that is ended behind it has nothing left to recover, so the level must know.
    if (ProcessConfig::Instance->IsAdDisplaying) GameStateManager::SaveData();

    Extends::PlayIfNotPlaying(AudioManager::Instance->Background_AS);
    CoinCounter::Instance->CloseCoinInStore();
    try {
        if (NoAdsToggle::Instance) NoAdsToggle::Instance->Show();
    } catch (...) {
        AnalyticsSDK::LogException("PlayingHandle.AddExtraCards.RestoreNoAdsToggle");
    }
}
