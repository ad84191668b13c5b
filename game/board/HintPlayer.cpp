#include "game/board/HintPlayer.h"

#include <stdexcept>

#include "engine/Journey.h"
#include "engine/content/Templates.h"
#include "engine/input/Input.h"
#include "engine/time/Wait.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

namespace {

constexpr double Patience = 20;

bool IsReady() {
    const Ref<BoardManager> board = BoardManager::Instance;
    return board && GameManager::Instance->Current_Game_State == Game_States::PLAY && !board->Is_Card_Draw &&
           !GameManager::Instance->isDeckCardClick;
}

Task<> UntilReady() {
    if (!IsReady() && !co_await Within(Patience, Until(IsReady))) throw std::runtime_error("the level doesn't let the player play");
}

// Until it is gone: a card that is just turning face up takes no taps yet.
Task<> Tap(Ref<Card> card) {
    const Ref<SceneObject> lies = card->Object().Parent();
    for (int tries = 0; tries < 30; tries++) {
        const Vector2 place(card->Object().WorldPosition());
        Input::Add({InputEvent::Kind::Press, place});
        Input::Add({InputEvent::Kind::Release, place});
        co_await Seconds(0.1);
        if (card->Object().Parent() != lies) co_return;
    }
    throw std::runtime_error("a finger can't play " + card->GetCardCode());
}

Task<> OpenLevel(std::string number) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = std::stoi(number);
    Templates::MakeScene("Scenes/ZovOrazi");
    co_await UntilReady();
}

Task<> PlaySome(std::string moves) { co_await HintPlayer::Play(moves.empty() ? 1000 : std::stoi(moves)); }

[[maybe_unused]] const bool areKnown = [] {
    Journey::Register("level", OpenLevel);
    Journey::Register("play", PlaySome);
    return true;
}();

}

Task<> HintPlayer::Play(int moves) {
    for (; moves > 0; moves--) {
        BoardManager& board = *BoardManager::Instance;
        if (board.IsLevelComplete()) co_return;
        co_await UntilReady();
        const List<Ref<Card>> hints = AIManager::Instance->Get_Hint_Card(*GameManager::Instance->Head_Card, true);
        if (hints.empty() && board.Deck_Cards.empty()) co_return;
        co_await Tap(hints.empty() ? board.Deck_Cards.back() : hints.front());
    }
}
