#include "game/events/trainrace/TrainRaceStreakMeterOverlay.h"

#include "engine/content/Templates.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceFeedback.h"
#include "game/events/trainrace/TrainRaceStationApplier.h"
#include "game/events/trainrace/TrainRaceWalletTicketDisplay.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/match/StreakRewardCoin.h"

COMPONENT(TrainRaceStreakMeterOverlay);

using namespace TrainRaceLogic;
using Constants::PoolKeys::TRAIN_RACE_TICKET_ANIM;

static Ref<SceneObject> WalletPoint() {
    const Ref<TrainRaceWalletTicketDisplay>& wallet = TrainRaceWalletTicketDisplay::Instance;
    return wallet ? wallet->TargetPoint : nullptr;
}

void TrainRaceStreakMeterOverlay::OnEnable() {
    overlayRoot->SetActive(IsRaceActive());
    if (!overlayRoot->IsActive()) return;
    TrainRaceStationApplier& station = *Get<TrainRaceStationApplier>();
    LastShownTicketSprite = ticketIcon->Sprite();
    station.Applied.Add(this, [this] { LastShownTicketSprite = ticketIcon->Sprite(); });
    station.ShowStation(GetActiveProgress()->CurrentStageIndex);
    ticketIcon->Object().SetActive(true);

    OnStreakAwardedForUI.Add(this, [this](int streaks, int) { Run(SpawnAndTravelTicket(streaks)); });
    OnStreakRevertedForUI.Add(this, [this](int, int) { Run(PlayTicketReturnFromWallet()); });
    OnOpponentTicketEarnedFeedback.Add(this, [](int) { TrainRaceFeedback::PlayOpponentTick(); });
    OnStageOutcome.Add(this, [this](StageOutcome outcome, LossReason) {
        if (outcome == StageOutcome::Loss) overlayRoot->SetActive(false);
        if (outcome != StageOutcome::Win) return;
        Finish(&ticketIcon->Object());
        Sequence()
            .Append(ScaleTo(ticketIcon, 1.2f, settleDuration / 2, Ease::OutBack))
            .Append(ScaleTo(ticketIcon, 1, settleDuration / 2, Ease::InOutSine));
    });
}

void TrainRaceStreakMeterOverlay::OnDisable() {
    Get<TrainRaceStationApplier>()->Applied.RemoveOf(this);
    OnStreakAwardedForUI.RemoveOf(this);
    OnStreakRevertedForUI.RemoveOf(this);
    OnOpponentTicketEarnedFeedback.RemoveOf(this);
    OnStageOutcome.RemoveOf(this);
    IsTicketAnimationInFlight = false;
}

// ---- The flights. However one ends, the resting ticket is back, the buttons are free and the wallet knows. ----

// It flies beside the wallet, not in it: an empty wallet is hidden.
Ref<SceneObject> TrainRaceStreakMeterOverlay::TakeTicket(Vector3 place) {
    Stop(&ticketIcon->Object());
    ticketIcon->Object().SetActive(false);
    ObjectPoolManager& pools = *ObjectPoolManager::Instance;
    pools.CreatePool(TRAIN_RACE_TICKET_ANIM, Templates::Find(ticketAnimTemplate.Get()), 0, 3);
    const Ref<SceneObject> ticket = pools.GetFromPool(TRAIN_RACE_TICKET_ANIM, WalletPoint()->Parent());
    ticket->SetWorldPosition(place);
    ticket->Get<StreakRewardCoin>()->coin_renderer->SetSprite(ticketIcon->Sprite());
    return ticket;
}

void TrainRaceStreakMeterOverlay::PutTicketAway(Ref<SceneObject> ticket) {
    if (ticket) {
        Stop(ticket);
        ObjectPoolManager::Instance->ReturnToPool(TRAIN_RACE_TICKET_ANIM, ticket);
    }
    const Ref<SceneObject> icon = ticketIcon->Object();
    Stop(icon);
    icon->SetScale(0);
    icon->SetActive(true);
    Sequence()
        .Append(ScaleTo(icon, std::max(1.0f, iconPunchScale.Get()), 0.6 * iconShowDuration, Ease::OutBack))
        .Append(ScaleTo(icon, 1, 0.4 * iconShowDuration, Ease::InOutSine));
}

Task<> TrainRaceStreakMeterOverlay::SpawnAndTravelTicket(int streaksAwarded) {
    if (const Ref<SceneObject> wallet = WalletPoint()) {
        const Hold inFlight(IsTicketAnimationInFlight);
        Ref<SceneObject> ticket;
        try {
            ticket = TakeTicket(overlayRoot->WorldPosition());
            ticket->Find("Sparks")->SetActive(true);
            const auto hasLanded = std::make_shared<bool>();
            ticket->Get<StreakRewardCoin>()->AnimateToWallet(
                std::max(0.0f, animationDelay.Get()), wallet, [hasLanded] { *hasLanded = true; }, true, flyPeakScaleMultiplier,
                false);
            co_await Until([=] { return *hasLanded || !ticket || !ticket->IsActiveInScene(); });
            Stop(wallet);
            Sequence()
                .Append(ScaleTo(wallet, 0.9f, walletPunchDuration / 3, Ease::OutSine))
                .Append(ScaleTo(wallet, 1.1f, walletPunchDuration / 3, Ease::OutSine))
                .Append(ScaleTo(wallet, 1, walletPunchDuration / 3, Ease::InOutSine));
        } catch (...) {
            AnalyticsSDK::LogException("TrainRaceStreakMeterOverlay.SpawnAndTravelTicket");
        }
        PutTicketAway(ticket);
    }
    TrainRaceLogicExtensions::RaiseTicketArrivedAtWallet(streaksAwarded);
}

Task<> TrainRaceStreakMeterOverlay::PlayTicketReturnFromWallet() {
    const Ref<SceneObject> wallet = WalletPoint();
    if (!wallet || !IsRaceActive()) co_return;
    const Hold inFlight(IsTicketAnimationInFlight);
    Ref<SceneObject> ticket;
    try {
        Stop(wallet);
        Sequence()
            .Append(ScaleTo(wallet, 0.85f, walletLossPunchDuration / 2, Ease::OutSine))
            .Append(ScaleTo(wallet, 1, walletLossPunchDuration / 2, Ease::OutBack));
        ticket = TakeTicket(wallet->WorldPosition());
        const auto path =
            StreakRewardCoin::GetPoints(wallet->WorldPosition(), overlayRoot->WorldPosition(), std::max(2, returnSegments.Get()),
                                        returnDownAmplitudeFactor, returnUpAmplitudeFactor, returnGoDownFirst);
        co_await BezierAnimator::AnimateOnPath(path, ticket, returnEase, std::max(0.05f, returnDuration.Get()),
                                               1000 * std::max(0.0f, returnAnimationDelay.Get()));
    } catch (...) {
        AnalyticsSDK::LogException("TrainRaceStreakMeterOverlay.PlayTicketReturnFromWallet");
    }
    PutTicketAway(ticket);
}
