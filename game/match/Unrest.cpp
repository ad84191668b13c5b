#include "game/match/Unrest.h"

#include <algorithm>
#include <array>
#include <vector>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"

namespace {

// What isn't a Kind yet.
struct Flag {
    bool isGoingOn;
    const char* name;
    bool holdsPlay = true;
};

std::vector<const Unrest::Kind*>& Kinds() {
    static std::vector<const Unrest::Kind*> kinds;
    return kinds;
}

// A key or a door looks for its partner only once it has turned up, and until then a mirror seems a plain card.
bool IsAboutToWake(const Ref<Card>& card) { return card && (card->isFishCard || card->Get<Mirror>()) && card->isFlipAnim; }

bool IsOnItsWayToTheTalon(const Ref<Card>& card) { return card->IsLockAnimRunning || card->isCardBeingAddedToTalon; }

auto Flags() {
    const GameManager& game = *GameManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    const GameUIManager& screen = *GameUIManager::Instance;
    const ProcessConfig& process = *ProcessConfig::Instance;
    const auto isLoading = [](const Ref<RopeManager>& rope) { return rope && rope->IsLoading; };
    // A quick run may have filled the meter once more while it still celebrates.
    const bool isFullAgain = game.isStreakIconAnimationRunning && game.Streak + game.pendingExtraStreaks >= game.Streak_Reward_At;
    // Keys, kites and plus cards that are dealt, or come back with an interrupted level, may still change the table.
    const bool isBeginning = game.Current_Game_State < Game_States::PLAY || board.isToBeSettled;
    return std::to_array<Flag>({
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
        {board.IsBetweenSegments, "train"},
        {game.IsPlusCardAnimating || process.IsWaitingToClearDependendCards, "plus card"},
        {game.IsColorCardAnimationRunning, "cloth"},
        {game.IsWaitingForLockAndKey || game.IsFishCardAnimation, "key"},
        {game.IsRopeAnimationWork, "rope"},
        {game.IsRopeMatchCardAnimRunning || std::ranges::any_of(game.RopeDateList, isLoading), "loose rope", false},
        {screen.IsGemOrShieldAnimationRunning(), "gem"},
        {board.isFreezrCardAnimCallonce || board.IsFireCardAnimRunning || process.IsViewing, "fire"},
    });
}

}

Unrest::Kind::Kind(const char* name, unsigned holds) : Name(name), What(holds) { Kinds().push_back(this); }

static const Unrest::Kind* First(unsigned what) {
    const auto holds = [what](const Unrest::Kind* kind) { return *kind && (kind->What & what) == what; };
    const auto found = std::ranges::find_if(Kinds(), holds);
    return found == Kinds().end() ? nullptr : *found;
}

bool Unrest::Holds(Column what) { return First(what); }

std::string Unrest::WhatHolds(Column what) {
    const Kind* first = First(what);
    return first ? first->Name : "";
}

bool Unrest::Any() { return Holds(Judgement) || std::ranges::any_of(Flags(), &Flag::isGoingOn); }

bool Unrest::HoldsPlay() {
    return Holds(Play) || std::ranges::any_of(Flags(), [](const Flag& flag) { return flag.isGoingOn && flag.holdsPlay; });
}

std::string Unrest::Names() {
    std::string names;
    for (const Flag& flag : Flags())
        if (flag.isGoingOn) names += std::string(" ") + flag.name;
    for (const Kind* kind : Kinds())
        if (*kind) names += std::string(" ") + kind->Name;
    return names;
}
