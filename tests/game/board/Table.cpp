#include "tests/game/board/Table.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/input/Input.h"
#include "game/match/HintPlayer.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/startup/ProcessConfig.h"

Table::Table(int level) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    Open(level);
}

Table::Table(const std::string& layout) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    content = Files::Folder() + "/own";
    std::filesystem::create_directories(content + "/levels");
    std::ofstream(content + "/levels/Level_12.json") << R"({"en":"MAP","data":{)" << layout << "}}";
    Content::AddRoot(content);
    Open(12);
}

Table::~Table() {
    if (!content.empty()) Content::RemoveRoot(content);
}

void Table::Open(int level) {
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
    Templates::MakeScene("Scenes/ZovOrazi");
    EXPECT_TRUE(game.Until([this] { return IsReady(); }, 20)) << "the level never began";
}

bool Table::IsReady() {
    return Rules().Current_Game_State == Game_States::PLAY && !Board().Is_Card_Draw && !Rules().isDeckCardClick;
}

void Table::Tap(const Card& card) {
    const Vector2 place(card.Object().WorldPosition());
    Input::Add({InputEvent::Kind::Press, place});
    Input::Add({InputEvent::Kind::Release, place});
    game.Pass(1 / 60.0);
}

bool Table::PlayToTheEnd() {
    for (double waited = 0; !HintPlayer::IsWon() && !HintPlayer::IsStuck(); waited += 0.1) {
        if (Ref<Card> card = HintPlayer::NextCard()) {
            Tap(*card);
            waited = 0;
        }
        game.Pass(0.1);
        if (waited < 20) continue;
        ADD_FAILURE() << "the board doesn't come to rest";
        break;
    }
    return HintPlayer::IsWon();
}
