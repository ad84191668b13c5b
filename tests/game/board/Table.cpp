#include "tests/game/board/Table.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/developer/HintPlayer.h"
#include "game/match/AIManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/game/dashboard/AtHome.h"

Table::Table(const std::string& layout, const std::function<void()>& prepare)
    : own(std::make_unique<Game>(Persistent)), game(*own) {
    Deal(layout, prepare);
}

Table::Table(Game& running, const std::string& layout, const std::function<void()>& prepare) : game(running) {
    Deal(layout, prepare);
}

void Table::Deal(const std::string& layout, const std::function<void()>& prepare) {
    Begin(12);
    content = Files::Folder() + "/own";
    std::filesystem::create_directories(content + "/levels");
    std::ofstream(content + "/levels/Level_12.json") << R"({"en":"MAP","data":{)" << layout << "}}";
    Content::AddRoot(content);
    if (prepare) prepare();
    Open();
}

Table::~Table() {
    if (!content.empty()) Content::RemoveRoot(content);
}

void Table::Begin(int level) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
    SeenTutorials::AddAll();
}

void Table::Open() {
    Templates::MakeScene("Scenes/ZovOrazi");
    // A train, the pouch and three boosters take 22 seconds to come.
    EXPECT_TRUE(game.Until([this] { return IsReady(); }, 30)) << "the level never began";
}

bool Table::IsReady() {
    return PassHome() && Rules().Current_Game_State == Game_States::PLAY && !Board().Is_Card_Draw && !Rules().isDeckCardClick;
}

void Table::Tap(const Card& card) {
    Input::Tap(Vector2(card.Object().WorldPosition()));
    game.Pass(1 / 60.0);
}

bool Table::PlayHint() {
    const List<Ref<Card>> hints = AIManager::Instance->Get_Hint_Card(Waste(), true);
    if (hints.empty()) return false;
    const Ref<Card> card = hints.front();
    // A card that is just turning face up takes no taps yet.
    const bool isPlayed = game.Until(
        [&] {
            Tap(*card);
            return !card->IsOnTable();
        },
        3);
    EXPECT_TRUE(isPlayed) << card->GetCardCode() << " is a hint on " << Waste().GetCardCode() << ", but can't be played";
    return isPlayed;
}

bool Table::PlayToTheEnd() {
    int moves = 0;
    for (double waited = 0; !HintPlayer::IsWon() && !HintPlayer::IsStuck(); waited += 0.1) {
        if (Ref<Card> card = HintPlayer::NextCard()) Tap(*card);
        game.Pass(0.1);
        if (std::exchange(moves, Rules().moveNumber) != Rules().moveNumber) waited = 0;
        if (waited < 20) continue;
        ADD_FAILURE() << "the board doesn't come to rest";
        break;
    }
    return HintPlayer::IsWon();
}
