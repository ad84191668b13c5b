#pragma once

#include <memory>
#include <string>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "tests/Game.h"

// A level on the table, dealt and ready to be played.
struct Table {
    std::unique_ptr<Game> own;
    Game& game;

    explicit Table(int level) : Table(level, [] {}) {}
    // `prepare` changes what the level finds, such as a preference, before its scene opens.
    template <class Prepare>
    Table(int level, Prepare prepare) : own(std::make_unique<Game>(Persistent)), game(*own) {
        Begin(level);
        prepare();
        Open();
    }
    // A layout of the test's own, as level 12: the inside of its "data". Suits are those of the card values there.
    explicit Table(const std::string& layout, const std::function<void()>& prepare = nullptr);
    // In one of several lives: Game::Live([](Game& game) { Table table(game, 12); ... }, Table::Persistent);
    static constexpr auto Persistent = "Startup/Persistent";
    Table(Game& running, int level, const std::function<void()>& prepare = nullptr) : game(running) {
        Begin(level);
        if (prepare) prepare();
        Open();
    }
    Table(Game& running, const std::string& layout, const std::function<void()>& prepare = nullptr);
    ~Table();

    BoardManager& Board() { return *BoardManager::Instance; }
    GameManager& Rules() { return *GameManager::Instance; }
    const Card& Waste() { return *GameManager::Instance->Head_Card; }
    Ref<Card> At(int slot) { return Board().Initial_Map_Cards[slot]; }

    bool IsReady();              // the player may play
    void Tap(const Card& card);  // where the player sees it
    void Draw() { Tap(*Board().Deck_Cards.back()); }
    bool PlayHint();      // one move on the table; false when there is none
    bool PlayToTheEnd();  // by the game's own hints; true when the table is empty at last

    static void Begin(int level);  // all that comes before its scene opens

private:
    void Deal(const std::string& layout, const std::function<void()>& prepare);
    void Open();
    std::string content;  // the folder with the test's own layout
};
