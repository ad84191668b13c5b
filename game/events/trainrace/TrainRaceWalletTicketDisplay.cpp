#include "game/events/trainrace/TrainRaceWalletTicketDisplay.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceStationApplier.h"

COMPONENT(TrainRaceWalletTicketDisplay, OnWalletClicked);

using namespace TrainRaceLogic;
using namespace TrainRaceLogicExtensions;

static int ReadInLevelTickets() { return IsRaceActive() ? std::max(0, InLevelTicketsCollected()) : 0; }

void TrainRaceWalletTicketDisplay::OnEnable() {
    Refresh();
    if (!IsRaceActive()) return;
    Get<TrainRaceStationApplier>()->ShowStation(GetActiveProgress()->CurrentStageIndex);
    OnInLevelTicketBufferRestored.Add(this, &TrainRaceWalletTicketDisplay::Refresh);
    OnTrainRaceTicketArrivedAtWallet.Add(this, [this](int) { AnimateLabelTo(ReadInLevelTickets()); });
    OnStreakRevertedForUI.Add(this, [this](int, int) { AnimateLabelTo(ReadInLevelTickets()); });
    OnLevelWonForUI.Add(this, &TrainRaceWalletTicketDisplay::Hide);
    OnStageOutcome.Add(this, [this](StageOutcome outcome, LossReason) {
        if (outcome == StageOutcome::Loss) Hide();
    });
}

void TrainRaceWalletTicketDisplay::OnDisable() {
    OnInLevelTicketBufferRestored.RemoveOf(this);
    OnTrainRaceTicketArrivedAtWallet.RemoveOf(this);
    OnStreakRevertedForUI.RemoveOf(this);
    OnLevelWonForUI.RemoveOf(this);
    OnStageOutcome.RemoveOf(this);
    Stop(this);
}

void TrainRaceWalletTicketDisplay::Refresh() {
    Stop(this);
    displayedCount_ = ReadInLevelTickets();
    ticketCountLabel->SetText(std::to_string(displayedCount_));
    displayRoot->SetActive(displayedCount_ > 0);
}

void TrainRaceWalletTicketDisplay::AnimateLabelTo(int target) {
    if (target < 1 || target == displayedCount_) return Refresh();
    Stop(this);
    displayRoot->SetActive(true);
    const auto show = [this](double count) { ticketCountLabel->SetText(std::to_string(std::lrint(count))); };
    CountTo(this, displayedCount_, target, std::max(0.05f, incrementDuration.Get()), show, Ease::Linear)
        .RealTime()
        .Then([this, target] { displayedCount_ = target; });
}

void TrainRaceWalletTicketDisplay::Hide() {
    Stop(this);
    displayRoot->SetActive(false);
}

void TrainRaceWalletTicketDisplay::OnWalletClicked() {
    const Shared<Progress> progress = GetActiveProgress();
    OnWalletTapped(progress ? std::max(0, progress->TicketsInStage) : 0);
}
