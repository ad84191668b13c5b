#include "game/events/trainrace/TrainRacePopup.h"

#include "engine/motion/Sequence.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceFeedback.h"
#include "game/events/trainrace/TrainRaceRewardChestAnimation.h"
#include "game/events/trainrace/TrainRaceTrack.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/OneSave.h"
#include "game/screens/Closing.h"

static constexpr float WinMarkerWaitTimeout = 5, MarkerAppearDelaySeconds = 0.2f;

static float AtLeastAMoment(float seconds) { return std::max(0.01f, seconds); }

// ---- Won ----

void TrainRacePopup::PlayWinSequence(std::function<void()> onPrewarm, std::function<void()> onChestComes) {
    state_ = State::Win;
    onChestComes_ = std::move(onChestComes);
    TrainRaceAnalytics::LogEndPopupViewed(stageIndex_, true);
    winOverlayRoot->SetActive(true);
    SetChromeVisible(false);
    tapToContinueButton->SetActive(false);
    HideTooltip();
    if (stageIndex_ >= TrainRaceLogic::FinalStageIndex) {
        FollowTimer([this](const std::string&) {
            timerLabel->SetText(LocalizationData::GetLocalizedString(Localize::EVENT_ICON_COMPLETED_TEXT));
        });
        TrainRaceFeedback::PlayAllStagesWin();
    } else {
        TrainRaceFeedback::PlayStageWin();
    }
    winAutoAdvance_ = Run(AutoAdvanceWinSequence(std::move(onPrewarm)));
}

Task<> TrainRacePopup::AutoAdvanceWinSequence(std::function<void()> onPrewarm) {
    try {
        for (double waited = 0; !leaderMarkerShown_ && waited < WinMarkerWaitTimeout;) {
            co_await NextFrame();
            waited = animateIn_ ? 0 : waited + Clock::Delta();
        }
        onPrewarm();
        co_await Seconds(std::max(0.1f, winSequenceDuration.Get()));
        co_await PlayPositionMarkerHitChestRoutine();
    } catch (...) {
        AnalyticsSDK::LogException("TrainRacePopup.AutoAdvanceWinSequence");
    }
    co_await GiveWayToChest();
}

Task<> TrainRacePopup::GiveWayToChest() {
    onChestComes_();
    co_await Seconds(TrainRaceRewardChestAnimation::SecondsToCome);
    ClosePopup();
}

// It takes the place of the marker on the player's train.
Task<> TrainRacePopup::PlayPositionMarkerHitChestRoutine() {
    winPositionMarker->SetWorldPosition(tracks[0]->MarkerPlace());
    tracks[0]->ShowPositionMarker(false);
    winPositionMarker->SetActive(true);
    co_await Seconds(MarkerAppearDelaySeconds);
    co_await ScaleTo(winPositionMarker, std::max(1.0f, positionMarkerHitScale.Get()), AtLeastAMoment(positionMarkerScaleDuration),
                     Ease::OutBack);
    co_await MoveTo(winPositionMarker, InWorld(winChestTarget->WorldPosition()), AtLeastAMoment(positionMarkerTravelDuration),
                    Ease::InBack);

    TrainRaceFeedback::PlayChestHit();
    winPositionMarker->SetActive(false);
    const Vector3 rest = winChestTarget->Scale();
    const float half = AtLeastAMoment(chestHitPunchDuration) / 2;
    co_await Sequence()
        .Append(ScaleTo(winChestTarget, rest * std::max(1.0f, chestHitPunchScale.Get()), half, Ease::OutQuad))
        .Append(ScaleTo(winChestTarget, rest, half, Ease::InOutSine));
}

// ---- Lost ----

Task<> TrainRacePopup::RevealLossPresentation() {
    try {
        HideTooltip();
        ApplyChestBannerCopy(true);
        chestParticles->SetActive(false);
        chestParent->Get<Canvas>()->SetLifts(true);
        co_await MoveTo(chestParent, {chestParent->Position().x + chestSlideOutDistance, Keep},
                        AtLeastAMoment(chestSlideOutDuration), Ease::InBack.With(chestSlideOutPullOvershoot));
    } catch (...) {
        AnalyticsSDK::LogException("TrainRacePopup.RevealLossPresentation");
    }
    loseContinueButton->SetActive(true);
}

void TrainRacePopup::OnLoseContinueClicked() {
    if (IsClosing()) return;
    Closing::Click();
    OneSave::Of([] {
        TrainRaceLogic::CommitPendingLossCooldown();
        MarkEndPopupSeen();
    });
    TrainRaceEventController::Instance->RefreshTimerNow();
    TrainRaceEventController::Instance->UIController->UpdateEventIcon();
    ClosePopup();
}
