#include "game/developer/HintPlayer.h"

#include <stdexcept>

#include "engine/Journey.h"
#include "engine/input/Input.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Taps.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/win/LevelWin.h"

// The name of what a tutorial waits for, where that is no card of the table or the talon
static const char* TaughtButton() {
    const Ref<FirstTimeUserInterface>& tutorial = FirstTimeUserInterface::Instance;
    if (!tutorial || !tutorial->IsTutorialProcessing) return nullptr;
    if (tutorial->WildCardTip->IsActive()) return "Wild_Card_Parent/Visual";
    if (tutorial->UndoTip->IsActive()) return "UndoBtn";
    if (tutorial->ExtraCardTip->IsActive()) return "+5_Btn";
    if (tutorial->StreakTip->IsActive() || tutorial->TrainRaceTip->IsActive()) return "TipShade";
    return tutorial->BackgroundButton->IsOn() ? "BackgroundButton" : nullptr;
}

bool HintPlayer::FollowTutorial() { return TaughtButton() && Journey::TapOn(TaughtButton()).empty(); }

static bool IsAtRest() {
    if (TaughtButton()) return false;
    const Ref<GameManager>& game = GameManager::Instance;
    const Ref<BoardManager>& board = BoardManager::Instance;
    return game && board && game->Current_Game_State == Game_States::PLAY && game->Head_Card && !Unrest::Holds(Unrest::Play);
}

bool HintPlayer::IsWon() {
    const Ref<BoardManager>& board = BoardManager::Instance;
    if (!board || !board->isLevelLoaded || !board->IsLevelComplete()) return false;
    const TrainLevel& train = *TrainLevel::Instance;
    return !train.IsCurrentLevelTrainLevel() || (train.IsCurrentTrainSegmentLast() && train.IsTrainStationAnimationRunning) ||
           LevelWin::Instance->isOnLevelCompleteCalled;
}

// No hint shows a blocker lock, but to open one may be the only way on.
static Ref<Card> OpenableBlocker() {
    return AIManager::Instance->Get_Matching_Cards(*GameManager::Instance->Head_Card).Find([](const Ref<Card>& card) {
        return bool(card->Get<BlockerLock>());
    });
}

Ref<Card> HintPlayer::NextCard() {
    if (!IsAtRest() || IsWon()) return nullptr;
    List<Ref<Card>> hints = AIManager::Instance->Get_Hint_Card(*GameManager::Instance->Head_Card, true);
    const List<Ref<Card>>& talon = BoardManager::Instance->Deck_Cards;
    Ref<Card> card = !hints.empty() ? hints[0] : !talon.empty() ? talon.back() : OpenableBlocker();
    return card && !card->isFlipAnim && card->GetTrueFunctionName().empty() ? card : nullptr;
}

bool HintPlayer::IsStuck() {
    if (Bombs::Instance && Bombs::Instance->isEligibleForRevive) return true;  // a bomb has gone off
    return IsAtRest() && !IsWon() && BoardManager::Instance->Deck_Cards.empty() &&
           AIManager::Instance->Get_Hint_Card(*GameManager::Instance->Head_Card, true).empty() && !OpenableBlocker();
}

bool HintPlayer::TapNextCard() {
    const Ref<Card> card = NextCard();
    if (!card || !Taps::WouldReach(card->Object(), card->Object().ToWorld({}))) return false;
    Input::Tap(card->Object().ToWorld({}));
    return true;
}

Task<> HintPlayer::PlayLevel(int taps) {
    constexpr int patience = 1200;  // frames
    for (int waited = 0; !IsWon() && taps > 0; ++waited) {
        Ref<Card> card = NextCard();
        if (TapNextCard()) {
            waited = 0;
            --taps;
            co_await Seconds(0.3);
        } else if (FollowTutorial()) {
            co_await Seconds(0.3);
        }
        if (IsStuck()) throw std::runtime_error("the level is lost");
        if (waited > patience)
            throw std::runtime_error(card ? card->GetCardCode() + " can't be tapped" : "the board doesn't come to rest");
        co_await NextFrame();
    }
}

// `play` to the end, or `play 4`: as many taps.
static Task<> Play(std::string taps) { return HintPlayer::PlayLevel(taps.empty() ? 1000 : std::stoi(taps)); }
static const bool isWordKnown = (Journey::Register("play", Play), true);

// `breeze`: for a story that needs this very try won, whatever the deal. Where nothing fits, a wild card is a present.
static Task<> Breeze(std::string /*nothing*/) {
    while (!HintPlayer::IsWon()) {
        if (HintPlayer::IsStuck()) throw std::runtime_error("the level is lost: no wild card fits what is left");
        const Ref<Card> next = HintPlayer::NextCard();
        const bool isEnough = !next || next->IsOnTable() || GameManager::Instance->Head_Card->Is_WildCard;
        if (isEnough) {
            if (!HintPlayer::FollowTutorial()) HintPlayer::TapNextCard();
        } else {
            ServerDataConfig::WildCardData()->Counts++;
            Journey::TapOn("Wild_Card_Parent/Visual");
        }
        co_await Seconds(0.5);
    }
}
static const bool isBreezeKnown = (Journey::Register("breeze", Breeze), true);

// `lose`: draws the whole talon first, then plays what is left until nothing fits.
static Task<> Lose(std::string /*nothing*/) {
    const List<Ref<Card>>& talon = BoardManager::Instance->Deck_Cards;
    while (!HintPlayer::IsStuck()) {
        if (HintPlayer::IsWon()) throw std::runtime_error("the level is won");
        const Ref<Card> card = talon.empty() ? HintPlayer::NextCard() : talon.back();
        if (!HintPlayer::FollowTutorial() && card && IsAtRest()) Input::Tap(card->Object().ToWorld({}));
        co_await Seconds(0.3);
    }
}
static const bool isLoseKnown = (Journey::Register("lose", Lose), true);

// `match`: plays table cards for as long as one fits. `draw`: one card, whether one fits or not.
static Task<> Match(std::string /*nothing*/) {
    co_await Until(IsAtRest);
    while (!HintPlayer::IsWon() && !AIManager::Instance->Get_Hint_Card(*GameManager::Instance->Head_Card, true).empty()) {
        HintPlayer::TapNextCard();
        co_await Seconds(0.7);
    }
}

static Task<> Draw(std::string /*nothing*/) {
    co_await Until(IsAtRest);
    Input::Tap(BoardManager::Instance->Deck_Cards.back()->Object().ToWorld({}));
    co_await Seconds(0.5);
}
static const bool areStepsKnown = (Journey::Register("match", Match), Journey::Register("draw", Draw), true);
