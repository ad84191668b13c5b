#include "tests/game/board/Table.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/input/Input.h"
#include "game/match/AIManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/startup/ProcessConfig.h"

void Table::Begin(int level) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
}

void Table::Open() {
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
    for (int moves = 0; moves < 300 && !Board().IsLevelComplete(); moves++) {
        if (PlayHint()) {
            game.Pass(0.1);
        } else if (!Board().Deck_Cards.empty()) {
            Draw();
            EXPECT_TRUE(game.Until([this] { return IsReady(); }, 5)) << "a draw never ended";
        } else {
            return false;
        }
    }
    return Board().IsLevelComplete();
}
