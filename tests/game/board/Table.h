#pragma once

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "tests/Game.h"

// A level on the table, dealt and ready to be played.
struct Table {
    Game game{"Startup/Persistent"};

    explicit Table(int level) : Table(level, [] {}) {}
    // `prepare` changes what the level finds, such as a preference, before its scene opens.
    template <class Prepare>
    Table(int level, Prepare prepare) {
        Begin(level);
        prepare();
        Open();
    }

    BoardManager& Board() { return *BoardManager::Instance; }
    GameManager& Rules() { return *GameManager::Instance; }
    const Card& Waste() { return *GameManager::Instance->Head_Card; }
    Ref<Card> At(int slot) { return Board().Initial_Map_Cards[slot]; }

    bool IsReady();                 // the player may play
    void Tap(const Card& card);     // where the player sees it
    void Draw() { Tap(*Board().Deck_Cards.back()); }
    bool PlayHint();                // one move by the game's own hints; false when there is none
    bool PlayToTheEnd();            // true when the table is empty at last

private:
    void Begin(int level);
    void Open();
};
