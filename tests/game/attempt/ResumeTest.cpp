#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "game/attempt/GameStateManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/playerdata/ServerConfig.h"
#include "tests/game/board/Table.h"

namespace {

std::string Face(const Card& card) { return Card::GetType(card.Card_Type) + Card::GetName(card.Card_Number()); }

// What the player sees of a level: every card with its place, and the counters.
std::string Seen(Table& table) {
    std::string seen = "table";
    for (const Ref<Card>& card : table.Board().Map_Cards)
        if (card && card->Object().IsActive()) seen += " " + card->GetCardCode() + (card->Is_Folded ? "-" : "+");
    seen += "\ntalon";
    for (const Ref<Card>& card : table.Board().Deck_Cards) seen += " " + card->GetCardCode();
    seen += "\nwaste";  // its last five cards are kept
    const auto& waste = table.Board().Current_Cards;
    for (int i = std::max(0, waste.Count() - 5); i < waste.Count(); i++) seen += " " + Face(*waste[i]);
    return seen + "\nmoves " + std::to_string(table.Rules().moveNumber) + " streak " + std::to_string(table.Rules().Streak);
}

void Play(Table& table, int moves) {
    while (moves-- > 0) {
        if (!table.PlayHint()) table.Draw();
        table.game.Pass(2);
    }
}

}

TEST(ResumeTest, Try) {
    for (int level = 12; level < 70; level += 1) {
        Game::Live(
            [=](Game& game) {
                ExperimentHelper::isNoBuyIn = true;
                Random::Seed(level);
                Table table(game, level);
                Play(table, 7);
                ServerConfig::Instance->SaveLocalData();
                Files::Write("seen", Seen(table));
                Engine::Pause(true);
            },
            Table::Persistent);
        Game::Live(
            [=](Game& game) {
                ExperimentHelper::isNoBuyIn = true;
                ServerConfig::Instance->LoadLocalData();
                Table table(game, level);
                EXPECT_EQ(Seen(table), Files::Read("seen").value()) << level;
                for (const std::string& problem : Problems::All()) ADD_FAILURE() << level << problem;
            },
            Table::Persistent);
    }
}
