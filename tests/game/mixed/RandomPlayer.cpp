#include "tests/game/mixed/RandomPlayer.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/Journey.h"
#include "engine/input/Input.h"
#include "engine/time/Clock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Taps.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PauseMenu.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/developer/HintPlayer.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputController.h"
#include "game/specials/bomb/BombReviveManager.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/win/LevelWin.h"
#include "tests/game/attempt/LevelReader.h"
#include "tests/game/attempt/Seen.h"
#include "tests/game/store/Shopping.h"

namespace {

constexpr double Patience = 40;  // seconds: a train, the pouch and three boosters take 22 to come
constexpr int EnoughForAnyOffer = 100'000;

BoardManager& Board() { return *BoardManager::Instance; }
GameManager& Rules() { return *GameManager::Instance; }

List<Ref<Card>> Playable() {
    if (!Rules().Head_Card || !Board().isLevelLoaded) return {};
    List<Ref<Card>> cards = AIManager::Instance->Get_Hint_Card(*Rules().Head_Card, false);
    cards.AddAll(AIManager::Instance->Get_Matching_Balloon_Cards(*Rules().Head_Card));
    // A blocker lock is never hinted at, but may be the only way on.
    if (cards.empty())
        for (const Ref<Card>& card : AIManager::Instance->Get_Matching_Cards(*Rules().Head_Card))
            if (card->Get<BlockerLock>()) cards.Add(card);
    return cards;
}

// A mirror can always be tapped, but that leads nowhere without a talon.
bool IsWayOn(const Ref<Card>& card) { return !Mirror::IsAtWork(*card) && !card->IsBalloonCard; }

// The popup or the button that offers to play on.
Ref<SceneObject> OpenOffer() {
    for (const Ref<SceneObject>& popup :
         {PlayOnOffer::Instance->WantToContinueCanvas, Ref(Bombs::Instance->bombReviveManager->Object())})
        if (popup->IsActiveInScene()) return popup;
    const Ref<SceneObject> button = ZovoraziPlusCards::Instance->PlusCards;
    return button->IsActiveInScene() && HintPlayer::IsStuck() && !Bombs::Instance->isEligibleForRevive ? button : nullptr;
}

bool IsWon() { return LevelWin::Instance->isOnLevelCompleteCalled || Rules().Current_Game_State == Game_States::WIN; }

// What still moves, or holds taps back.
std::string Holds() {
    const GameManager& game = Rules();
    const std::pair<bool, const char*> holds[] = {
        {game.Current_Game_State != Game_States::PLAY, "state"},
        {!InputController::CanInput, "input"},
        {StreakMeter::Instance->isStreakIconAnimationRunning, "streak"},
        {!OutOfMoves::Instance->currentRunningAnimation.empty(), "banner"},
    };
    std::string names = (game.Head_Card ? game.Head_Card->GetTrueFunctionName() : "no waste card") + Unrest::Names();
    for (const auto& [holdsBack, name] : holds)
        if (holdsBack) names += std::string(" ") + name;
    return names;
}

// What lies otherwise than it is counted.
std::string Disorder() {
    const BoardManager& board = Board();
    const List<Ref<Card>> table = OnTheTable();
    for (const Ref<Card>& card : table) {
        // A wide table may have scrolled, but with all its cards.
        const auto displaced = [](const Card& one) { return Vector2(one.Object().Position()) - one.Position; };
        if (!card->IsOnTable() || std::abs(displaced(*card).y) > 1 || std::abs(displaced(*card).x - displaced(*table[0]).x) > 1)
            return card->GetCardCode() + " lies astray";
        if (card->Get<Shield>() || card->IsCardUnderCloud || card->IsOutsideOfViewArea) continue;
        if (card->Get<Plus>() && !card->Is(Draped) && !card->Is_Folded) return card->GetCardCode() + " doesn't give its cards";
        if (card->Is_Folded == board.CanFlip(card->Depended_On))
            return card->GetCardCode() + (card->Is_Folded ? " is uncovered, but face down" : " is covered, but face up");
    }
    const auto isOpen = [](const Ref<Card>& card) { return AIManager::IsOpen(*card) && !card->Is(Shut); };
    if (KiteBlockerManager::Instance->AreKitesInView() && std::ranges::none_of(table, isOpen))
        return "the kites stay, and nothing is left to cut them with";
    if (board.Current_Cards.empty() || Rules().Head_Card != board.Current_Cards.back()) return "the waste card isn't on top";
    if (board.Wild_Card_Parent->ChildCount() != 1) return "the wild slot hasn't one card";
    if (board.Deck_Parent->ChildCount() != board.Deck_Cards.Count()) return "the talon isn't as large as it is counted";
    for (int i = 0, count = board.Deck_Cards.Count(); i < count; i++) {
        const SceneObject& card = board.Deck_Cards[i]->Object();
        if (card.Place() != i) return "the talon is out of order";
        if (Vector2 by = Vector2(card.Position()) - Vector2{BoardManager::TalonPlace(i, count), 0}; by.Length() > 1)
            return fmt::format("talon card {} of {} is off by {} {}", i, count, by.x, by.y);
    }
    return "";
}

}

RandomPlayer::RandomPlayer(Game& game, unsigned seed)
    : game_(game),
      dice_(seed),
      haste_(dice_() % 100),
      whims_(dice_() % 40),
      playOns_(dice_() % 4),
      isRestless_(std::getenv("RESTLESS")) {
    WatchInterruptedLevel();
}

RandomPlayer::End RandomPlayer::Play(int taps) {
    movedAt_ = Clock::Now();
    for (int move = 0; taps > 0 && !testing::Test::HasFailure() && Problems::Unexpected().empty();) {
        // A whim that the player can't pay for leads to the store, and there even a win waits.
        if (StoreUI::IsVisited()) game_.Pass(0.3);  // it may be closing already
        if (StoreUI::IsVisited()) Shopping::LeaveStore(game_);
        if (IsWon()) {
            for (int second = 0; second < Patience && !game_.Sees("Win"); second++) game_.Pass(1);
            EXPECT_TRUE(game_.Sees("Win")) << "the win is never shown";
            return End::Win;
        }
        if (const Ref<SceneObject> offer = OpenOffer()) {
            game_.Pass(1);
            if (OpenOffer() != offer) continue;
            if (!Bombs::Instance->isEligibleForRevive && std::ranges::any_of(Playable(), IsWayOn))
                ADD_FAILURE() << "disorder: an offer though a card fits";
            if (!Bombs::Instance->isEligibleForRevive && !Board().Deck_Cards.empty())
                ADD_FAILURE() << "disorder: an offer though the talon has cards";
            if (!Answer(offer)) return End::Offer;
            movedAt_ = Clock::Now();
        }
        if (std::exchange(move, Rules().moveNumber) != Rules().moveNumber) movedAt_ = Clock::Now();
        if (Clock::Now() - movedAt_ > Patience) ADD_FAILURE() << "the level is locked up:" << Holds();
        if (!OutOfMoves::Instance->currentRunningAnimation.empty() && InputController::CanInput)
            ADD_FAILURE() << "disorder: taps count while the offer comes";

        // Whims run out, so that no undo or wild card helps the player over an offer that fails to come.
        const bool isWhim = whims_ > 0 && Chance(30);
        if (Holds().empty()) {
            whims_ -= isWhim;
            taps--;
        }
        Tap(isWhim ? Whim() : SoundMove());
        Wait();
        if (isRestless_ && !IsWon() && !OpenOffer() && Chance(10)) Pause();
    }
    return End::NotYet;
}

void RandomPlayer::TapOnce() { Tap(Chance(20) ? Whim() : SoundMove()); }

Ref<SceneObject> RandomPlayer::SoundMove() {
    const List<Ref<Card>> cards = Playable();
    if (!cards.empty()) return cards[dice_() % cards.size()];
    return Board().Deck_Cards.empty() ? nullptr : Board().Deck_Cards.back();
}

Ref<SceneObject> RandomPlayer::Whim() {
    const List<Ref<Card>>& cards = Board().Map_Cards;
    if (const Ref<SceneObject> five = ZovoraziPlusCards::Instance->PlusCards; five->IsActive() && Chance(30)) return five;
    if (Chance(40)) return ZovoraziUndo::Instance->Undo;
    if (Chance(25)) return Board().Wild_Card_Parent;
    if (Chance(35) || cards.empty()) return Board().Deck_Parent;
    return cards[dice_() % cards.size()];
}

void RandomPlayer::Tap(Ref<SceneObject> target) {
    if (!target || !target->IsActiveInScene()) return;
    const Vector2 place = target->ToWorld({});
    // Cards out of view lie under the buttons at the edge of the screen, and popups come up under the finger.
    const Ref<SceneObject> hit = Taps::At(place);
    const Ref<Card> card = target->Get<Card>();
    const bool isBalloon = card && card->IsBalloonCard;
    if (hit && !hit->Get<Card>() && !isBalloon && !Taps::WouldReach(*target, place)) return;
    const std::string name = !card ? target->Name() : target->Parent() == Board().Deck_Parent ? "talon" : card->GetCardCode();
    taps_.push_back(fmt::format("{:.2f} move {}: {} [{}]", Clock::Now(), Rules().moveNumber, name, Holds()));
    Input::Tap(place);
}

// By the back key, at any moment, and soon goes on.
void RandomPlayer::Pause() {
    taps_.push_back(fmt::format("{:.2f} pauses [{}]", Clock::Now(), Holds()));
    game_.Back();
    game_.Pass(dice_() % 60 / 60.0);
    // It may make room for an offer, which the back key would close.
    const auto isOpen = [] {
        const Ref<SceneObject> offer = OpenOffer();
        return PauseMenu::Instance->PauseGame->IsActive() && (!offer || offer == ZovoraziPlusCards::Instance->PlusCards);
    };
    for (int tries = 0; tries < 20 && isOpen(); tries++) {
        game_.Back();
        game_.Pass(0.5);
    }
    EXPECT_FALSE(isOpen()) << "the pause menu stays";
}

// False when the player has had enough.
bool RandomPlayer::Answer(Ref<SceneObject> offer) {
    if (playOns_-- == 0 || ServerDataConfig::TotalCoins() < EnoughForAnyOffer) return false;
    taps_.push_back(fmt::format("{:.2f} plays on at {}", Clock::Now(), offer->Name()));
    if (offer == ZovoraziPlusCards::Instance->PlusCards) {
        // It takes no taps while it fades in, and nothing does while the earned basket is shown.
        game_.Until([&] { return offer->Get<FadeGroup>()->IsInteractable() && InputController::CanInput; });
        Tap(offer);
    } else if (game_.Sees("BombRevive") && Chance(30)) {
        game_.Tap("BombRevive/CloseBtn");  // for the last chance
        playOns_++;
    } else {
        constexpr const char* buttons[] = {"continueButtonParent", "playOnButtonParent", "BombReviveButton", "WildCardButton",
                                           "Plus5Button"};
        const auto shown = std::ranges::find_if(buttons, [this](const char* name) { return game_.Sees(name); });
        game_.Tap(shown == std::end(buttons) ? "a way to play on" : *shown);
    }
    EXPECT_TRUE(game_.Until([&] { return OpenOffer() != offer; })) << offer->Name() << " stays";
    return true;
}

void RandomPlayer::Wait() {
    if (Chance(haste_))
        game_.Pass((1 + dice_() % (Chance(50) ? 4 : 20)) / 60.0);
    else if (Chance(85))
        game_.Pass((20 + dice_() % 40) / 60.0);
    else if (Rest() && Chance(10)) {
        const double nap = dice_() % 900 / 60.0;  // long enough for a hint or a pirate
        game_.Pass(nap);
        movedAt_ += nap;
    }
}

bool RandomPlayer::Rest() {
    int calm = 0;
    const auto isTakenOver = [] { return IsWon() || OpenOffer(); };
    const auto hasRested = [&] {
        if (StoreUI::Instance->Store->IsActive()) Journey::TapOn("Stall/CloseBtn");
        calm = Holds().empty() ? calm + 1 : 0;
        return calm > 60 || isTakenOver();
    };
    if (!game_.Until(hasRested, Patience))
        ADD_FAILURE() << "the board doesn't come to rest:" << Holds();
    else if (!isTakenOver() && !Disorder().empty())
        ADD_FAILURE() << "disorder: " << Disorder();
    else if (!isTakenOver() && GameStateManager::IsSaveStateApplicable() && !GameStateManager::Noted())
        ADD_FAILURE() << "an interrupted level would be that of an earlier move";
    return !isTakenOver() && !testing::Test::HasFailure();
}

std::string RandomPlayer::Story() const {
    const auto last = taps_.end() - std::min<ptrdiff_t>(std::ssize(taps_), 30);
    return fmt::format("{}\n{:.2f} now\n{}", fmt::join(last, taps_.end(), "\n"), Clock::Now(), Seen() + SpecialsSeen());
}
