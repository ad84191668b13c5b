#include "game/attempt/WantToContinuePopup.h"

#include "engine/content/Strings.h"
#include "engine/data/Random.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/attempt/PlayOnOptions.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviTimer.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NewUserGrantExperimentHelper.h"
#include "game/experiments/NewUserGrantVariableValue.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/CoinCounter.h"
#include "game/match/GiveUpItemCollection.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Popups.h"
#include "game/store/FailOfferLoader.h"
#include "game/tutorial/FTUERules.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(WantToContinuePopup, OnBombReviveClick);

// ---- What is offered ----

// None unless this player's first gifts come from the experiment.
static Shared<NewUserGrantVariableValue> NewUserGrant(const char* tag) try {
    return NewUserGrantExperimentHelper::IsNewUserGrantEnabled() ? NewUserGrantExperimentHelper::GetNewUserGrantValue() : nullptr;
} catch (...) {
    AnalyticsSDK::LogException(tag);
    return nullptr;
}

static Localize CoinCaption() {
    const Shared<NewUserGrantVariableValue> grant = NewUserGrant("WantToContinuePopup.EnableOptions.plus5_copy");
    return grant && grant->Plus5Copy ? Localize::POPUP_PLAYONCOINSBUTTON_PLUS5_CARDS : Localize::POPUP_PLAYONCOINSBUTTON_PLAY_ON;
}

// On a first attempt, the player's own tuning may leave the ad to chance.
static bool IsAdDrawn() {
    const Ref<PersonalisedLevelTuningManager>& tuning = PersonalisedLevelTuningManager::Instance;
    if (ServerDataConfig::CurrentLevelAttempts() != 1 || !tuning) return true;
    const Shared<PersonalizerConfigValue> change = tuning->GetNextLevelConfigChange();
    return !change || Random::Between(0, 100) <= change->Plus3ProbablityOnFirstAttempt;
}

void WantToContinuePopup::EnableOptions(bool isAdAvailable, bool isBombReviveConfirmer, Action onCancel) {
    Options->ResetUI();
    onCancel_ = std::move(onCancel);
    this->isBombReviveConfirmer = isBombReviveConfirmer;

    BombReviveButton->SetActive(isBombReviveConfirmer);
    if (isBombReviveConfirmer)
        SetupBombConfirmationOption();
    else
        Options->ShowMainOffer(CoinCaption());
    Picture->Show(isBombReviveConfirmer ? "Revive" : Options->WildCardButton->IsActive() ? "Wild" : "Cards");

    const bool mayOfferAd = !ShowFirstTimeHint() && isAdAvailable && !isBombReviveConfirmer;
    if (mayOfferAd && PlayOnOffer::ShouldEnableWatchAdButton() && IsAdDrawn()) EnableWatchAdButton();
    LevelDifficultyIndicator::PrepareGiveUpItemsLost(*GiveUpItemsCollection);
}

// A player who was given no cards to try out is only pointed to the button.
bool WantToContinuePopup::ShowFirstTimeHint() {
    _softGatedFTUEActive = false;
    if (!FTUERules::ShouldShowPlayOnPopupFTUE()) return false;
    const Shared<NewUserGrantVariableValue> grant = NewUserGrant("WantToContinuePopup.EnableOptions.variantPlus5Zero");
    _softGatedFTUEActive = grant && grant->Plus5CardCounts == 0;
    Options->ShowHint(!_softGatedFTUEActive);
    return true;
}

void WantToContinuePopup::EnableWatchAdButton() {
    Options->WatchAdButton->SetActive(true);
    const int level = ServerDataConfig::CurrentLevelIndex();
    if (!ExperimentHelper::ShouldShowPlus3Option(level, ServerDataConfig::CurrentLevelRetries())) return;
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::RETRY_OPTIMIZATION,
        AnalyticsSDK::InLevel({.kingdom = Words::Game::PLUS_THREE,
                               .phylum = Words::Game::ACTIVATED,
                               .value = ExperimentHelper::GetRetryRequiredForOptimisationPlus3Option(level)}));
}

Ref<W2EContinuationHandler> WantToContinuePopup::ContinuationHandler() const { return W2EAdCappingBadge->ContinuationHandler; }

// ---- It closes ----

void WantToContinuePopup::OnCloseButtonClick(Action action) {
    if (!Object().IsActive()) {
        if (action) action();
        return;
    }
    AudioManager::Instance->OnPopupCloseSound(0.15f);
    AudioManager::Instance->Sounds_AS.Stop();
    Extends::ClosePopup(Object(), [action] {
        CoinCounter::Instance->CloseCoinInStore();
        if (action) action();
    });
}

void WantToContinuePopup::OnCancel() {
    try {
        if (_softGatedFTUEActive) {
            ServerDataConfig::Player().hasUserSeenPlayOnPopup = true;
            ServerConfig::Instance->SaveLocalData();
            _softGatedFTUEActive = false;
        }
    } catch (...) {
        AnalyticsSDK::LogException("WantToContinuePopup.OnCancel.softGatedFlagConsume");
    }
    if (onCancel_) onCancel_();
}

void WantToContinuePopup::LogButtonClickEvent(const std::string& ButtonName) {
    PlayingHandle::Instance->LogButtonClickEvent(Object(), ButtonName);
}

// ---- While it is shown ----

void WantToContinuePopup::OnEnable() try {
    if (ContinuationHandler()) ContinuationHandler()->Subscribe();
    DaviCountdown->SetActive(DaviDailyPuzzleController::IsDaviPuzzleLevel());
    if (DaviCountdown->IsActive()) {
        DaviTimer::OnTimerExpired.Add(this, &WantToContinuePopup::HandleDaviTimerExpired);
        DaviTimer::StartListening();
        daviTimerRoutine = Run(DaviTimerTickRoutine());
    }
    if (!failOfferParent) return;
    failOfferParent->SetActive(!isBombReviveConfirmer);
    if (!isBombReviveConfirmer) Run(FailOfferLoader::LoadAsync(failOfferParent));
} catch (...) {
    AnalyticsSDK::LogException("WantToContinuePopup.OnEnable");
}

void WantToContinuePopup::OnDisable() try {
    if (W2EAdCappingBadge && ContinuationHandler()) ContinuationHandler()->Unsubscribe();
    if (!DaviCountdown || !DaviCountdown->IsActive()) return;
    DaviTimer::OnTimerExpired.RemoveOf(this);
    DaviTimer::StopListening();
} catch (...) {
    AnalyticsSDK::LogException("WantToContinuePopup.OnDisable");
}

void WantToContinuePopup::UpdateDaviTimerText(bool isOver) {
    TimerText->SetText(isOver ? Strings::Find("screen_text/time_over") : DaviTimer::GetRemainingTimeText());
    TimerOverText->SetActive(isOver);
    NormalText->SetActive(!isOver);
}

Task<> WantToContinuePopup::DaviTimerTickRoutine() {
    for (bool isOver = false; !isOver; co_await RealSeconds(1)) {
        try {
            isOver = DaviTimer::IsExpired();
            UpdateDaviTimerText(isOver);
        } catch (...) {
            AnalyticsSDK::LogException("WantToContinuePopup.DaviTimerTickRoutine");
        }
    }
}

void WantToContinuePopup::HandleDaviTimerExpired() try {
    daviTimerRoutine.Stop();
    UpdateDaviTimerText(true);
} catch (...) {
    AnalyticsSDK::LogException("WantToContinuePopup.HandleDaviTimerExpired");
}
