#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/shared/XLCarryOver.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerConfig.h"
#include "game/rewards/Payment.h"

using Constants::Size::JIGSAW_PUZZLES_TO_WIN;

// ---- Tokens. They come through Pay like any reward. ----

int JigsawEventController::GetTotalPuzzleTokens() const { return jigsawEvent ? jigsawEvent->GetAvailablePuzzleTokens() : 0; }

void JigsawEventController::OnTokensLanded() {
    UpdateEventIconProgress(true);
    UpdatePuzzleTokenUI();
}

void JigsawEventController::ConsumeUserPuzzleTokens(int tokens) {
    const auto progress = GetUserJigsawEventProgress();
    if (!progress) return;
    progress->AvailablePuzzleTokens -= tokens;
    ServerConfig::Instance->SaveLocalData();
    UpdateEventIconProgress(false);
    UpdatePuzzleTokenUI();
}

void JigsawEventController::UpdatePuzzleTokenUI() {
    OnPuzzleTokensUpdate(std::max(GetTotalPuzzleTokens() - Payment::OnItsWay(Constants::Rewards::JIGSAW_PUZZLE_PIECE), 0));
}

int JigsawEventController::GetDooberAmount() const {
    const PieceMatrix costs = jigsawEvent ? jigsawEvent->GetCurrentPuzzlePieceRequirements() : PieceMatrix();
    if (costs.empty()) return 2;
    return costs.front().empty() ? 0 : costs.front().front();
}

// ---- What they can buy ----

List<int> JigsawEventController::GetUnfinishedCellCosts() const {
    const auto puzzle = GetCurrentPuzzleDetails();
    const PieceMatrix states = GetCurrentPuzzleProgress();
    if (!puzzle || states.size() != puzzle->PieceRequirements.size()) return {};
    List<int> costs;
    for (int row = 0; row < states.Count(); row++) {
        if (states[row].size() != puzzle->PieceRequirements[row].size()) return {};
        for (int column = 0; column < states[row].Count(); column++)
            if (states[row][column] == 0) costs.Add(std::max(puzzle->PieceRequirements[row][column], 0));
    }
    return costs;
}

JigsawEventController::Reckoning JigsawEventController::CalculateProgress(List<int> costs, int tokens) {
    std::ranges::sort(costs);
    int left = std::max(tokens, 0), affordable = 0;
    for (const int cost : costs) {
        if (cost > left) return {affordable, static_cast<float>(left) / static_cast<float>(cost), false};
        left -= cost;
        affordable++;
    }
    return {affordable};
}

// ---- Where the player stands ----

int JigsawEventController::GetCurrentPuzzleIndex() const {
    return jigsawEvent ? GetUserJigsawEventProgress()->CurrentPuzzleIndex : 0;
}

int JigsawEventController::GetPreviousPuzzleOrder() const {
    const auto puzzle = GetCurrentPuzzleDetails();
    return puzzle ? puzzle->Order - 1 : -1;
}

int JigsawEventController::GetCompletedPuzzleCount() const {
    const auto progress = GetUserJigsawEventProgress();
    return progress ? progress->CurrentPuzzleIndex - 1 + progress->HasCollectedAllPuzzels : -1;
}

bool JigsawEventController::HasCompletedAllPuzzles() const {
    const auto progress = GetUserJigsawEventProgress();
    return progress && progress->HasCollectedAllPuzzels;
}

Shared<PuzzleDetails> JigsawEventController::GetCurrentPuzzleDetails() const {
    return jigsawEvent && jigsawEvent->GetPuzzlesCount() >= GetCurrentPuzzleIndex() ? jigsawEvent->GetCurrentPuzzle() : nullptr;
}

Shared<PuzzleDetails> JigsawEventController::GetLastPuzzleDetails() const {
    return jigsawEvent && jigsawEvent->GetPuzzlesCount() > 0 ? jigsawEvent->GetPuzzleDetails().back() : nullptr;
}

PieceMatrix JigsawEventController::GetCurrentPuzzleProgress() const {
    return jigsawEvent ? jigsawEvent->GetCurrentPuzzleProgress() : PieceMatrix();
}

int JigsawEventController::GetCurrentPuzzleCoveredPiecesCount() const {
    return PuzzleMatrixHelper::Count(GetCurrentPuzzleProgress(), 0);
}

int JigsawEventController::GetCurrentPuzzleRevealedPiecesCount() const {
    return PuzzleMatrixHelper::Count(GetCurrentPuzzleProgress(), 1);
}

void JigsawEventController::UpdatePuzzleProgress(PieceMatrix states) {
    if (!jigsawEvent || states == GetCurrentPuzzleProgress()) return;
    jigsawEvent->UpdatePuzzleProgress(std::move(states));
    // The week must outlast the game for as long as it owes a reward, also one that was earned in its last chance.
    if (ShouldShowGrandPrize()) GetUserJigsawEventProgress()->ShouldShowLastChance = true;
    ServerConfig::Instance->SaveLocalData();
}

// ---- A finished puzzle ----

bool JigsawEventController::ShouldShowGrandPrize() const {
    return jigsawEvent && !HasCompletedAllPuzzles() && GetCurrentPuzzleCoveredPiecesCount() == 0;
}

Payment JigsawEventController::PayCurrentPuzzle(const std::function<void()>& alsoMark) {
    if (!ShouldShowGrandPrize()) return {};
    const Shared<PuzzleDetails> puzzle = GetCurrentPuzzleDetails();
    const Payment paid = Pay(puzzle->Rewards(), [&] {
        CompleteCurrentPuzzle();
        if (alsoMark) alsoMark();
    });
    for (const Reward& reward : paid.Rewards())
        EventAnalytics::LogRewardClaimedEconomy(
            *jigsawEvent,
            {reward.Name, reward.Quantity, puzzle->MilestoneRewardType, EventManager::GetRewardCurrentCount(reward.Name), 0.0f},
            puzzle->Order);
    return paid;
}

void JigsawEventController::CompleteCurrentPuzzle() {
    const auto progress = GetUserJigsawEventProgress();
    if (progress->CurrentPuzzleIndex < JIGSAW_PUZZLES_TO_WIN) {
        jigsawEvent->AdvanceToNextPuzzle();
        jigsawEvent->UpdatePuzzleProgress(PuzzleMatrixHelper::Covered(jigsawEvent->GetCurrentPuzzlePieceRequirements(),
                                                                      "JigsawEventController.CompleteCurrentPuzzle"));
        if (isLastChance) progress->ShouldShowLastChance = false;
    } else {
        progress->HasCollectedAllPuzzels = true;
        progress->ShouldShowLastChance = false;
        progress->SetAllPuzzlesCompletedTime(EventClock::UtcNow());
        XLCarryOver::EndLossStreak(jigsawEvent->Id);
        LogJigsawEventEnd(false);
    }
    if (progress->HasCollectedAllPuzzels || isLastChance) StorePendingPuzzleData();
    UpdateEventIconProgress(false);
}
