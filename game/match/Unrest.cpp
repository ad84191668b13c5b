#include "game/match/Unrest.h"

#include <algorithm>
#include <array>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"

namespace {

struct Work {
    bool isGoingOn;
    const char* name;
    bool holdsPlay = true;
};

// A key or a door looks for its partner only once it has turned up, and until then a mirror seems a plain card.
bool IsAboutToWake(const Ref<Card>& card) { return card && (card->isFishCard || card->isMirrorCard) && card->isFlipAnim; }

bool IsOnItsWayToTheTalon(const Ref<Card>& card) { return card->IsLockAnimRunning || card->isCardBeingAddedToTalon; }

auto All() {
    const GameManager& game = *GameManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    const GameUIManager& screen = *GameUIManager::Instance;
    const ProcessConfig& process = *ProcessConfig::Instance;
    const auto isLoading = [](const Ref<RopeManager>& rope) { return rope && rope->IsLoading; };
    // A quick run may have filled the meter once more while it still celebrates.
    const bool isFullAgain = game.isStreakIconAnimationRunning && game.Streak + game.pendingExtraStreaks >= game.Streak_Reward_At;
    // Keys, kites and plus cards that are dealt, or come back with an interrupted level, may still change the table.
    const bool isBeginning = game.Current_Game_State < Game_States::PLAY || board.isToBeSettled;
    return std::to_array<Work>({
        {isBeginning, "deal"},
        {game.IsMoveBeingApplied(), "move"},
        {board.Is_Card_Draw, "draw"},
        {std::ranges::any_of(board.Deck_Cards, IsOnItsWayToTheTalon), "new talon card", false},
        {game.iswildCardClick, "wild card"},
        {!process.MovingCards.empty(), "flight", false},
        {process.IsAnimationPlaying, "animation", false},
        {StreakRewardManager::Instance->isStreakAnimRunning(), "streak reward", false},
        {isFullAgain, "next streak reward", false},
        {UndoManager::Instance->IsUndoing(), "undo"},
        {std::ranges::any_of(board.Map_Cards, IsAboutToWake), "waking card", false},
        {game.IsLevelScrolling, "scroll", false},
        {board.IsBetweenSegments, "train"},
        {game.IsPlusCardAnimating || process.IsWaitingToClearDependendCards, "plus card"},
        {game.IsTrapCardAnimRunning, "lock"},
        {game.IsColorCardAnimationRunning, "cloth"},
        {game.IsBombCardMatchAnimRunning || game.IsBombAnimationRunning, "bomb"},
        {game.IsWaitingForLockAndKey || game.IsFishCardAnimation, "key"},
        {game.IsRopeAnimationWork, "rope"},
        {game.IsRopeMatchCardAnimRunning || std::ranges::any_of(game.RopeDateList, isLoading), "loose rope", false},
        {screen.IsAnyKiteBlockerAnimationRunning(), "kite"},
        {screen.IsGemOrShieldAnimationRunning(), "gem"},
        {board.isFreezrCardAnimCallonce || board.IsFireCardAnimRunning || process.IsViewing, "fire"},
        {board.IsWindCardAnimRunning, "windmill"},
    });
}

}

bool Unrest::Any() { return std::ranges::any_of(All(), &Work::isGoingOn); }

bool Unrest::HoldsPlay() {
    return std::ranges::any_of(All(), [](const Work& work) { return work.isGoingOn && work.holdsPlay; });
}

std::string Unrest::Names() {
    std::string names;
    for (const Work& work : All())
        if (work.isGoingOn) names += std::string(" ") + work.name;
    return names;
}
