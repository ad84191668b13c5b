#include "game/match/StreakRewardManager.h"
#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Rewards.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/rewards/Payment.h"
#include "game/specials/chest/StreakChest.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

// A chest holds the board from the moment it is won until all that was in it has arrived. It can't be undone.
Task<> StreakRewardManager::GiveChest() {
    GameStateManager::Clone before;
    BoardManager& board = *BoardManager::Instance;
    const int coinValue = StreakChest::DrawCoins();
    if (board.IsLevelComplete()) {
        // The celebration has the screen, and a wild card is of no use any more.
        PlayingScore::Instance->AddCoins(coinValue);
    } else {
        board.Is_Card_Draw = true;
        Current_Reward->SetActive(false);
        const Ref<StreakChest> chest = Templates::Make(ChestScreen.Get())->Get<StreakChest>();
        co_await chest->ShowChestBox(Current_Reward->WorldPosition());
        co_await chest->ChestOpenAnim(coinValue);
        AudioManager::Instance->Play_RewardClip();
        const Unrest::Work coming(IsRewardOnItsWay);
        co_await chest->PutAway();
        before.Drop();
        co_await ChestBoxReward(chest, coinValue);
        SceneObject::Destroy(chest->Object());
    }
    Update_StreakDot(false);
    IsStreakAnimRunning = false;
    board.EnablePlaying();
    FinishMove();
}

// The player has them as soon as the wild card, and sees them a little later.
static Task<> ChestCoinAnim(int coinValue) {
    const Payment paid = Pay({{Constants::Rewards::COINS, coinValue}});
    co_await Seconds(1);
}

Task<> StreakRewardManager::ChestBoxReward(Ref<StreakChest> chest, int coinValue) {
    co_await All(ChestCoinAnim(coinValue), Chest_WildCardReward(chest->Chest_WildCard->WorldPosition()), Seconds(3));
    ZovoraziPlusCards::HideIfShown();
    co_await Seconds(1.25);
    UndoManager::Instance->Clear_UndoData();
    co_await Seconds(0.5);
}

Task<> StreakRewardManager::Chest_WildCardReward(Vector3 from) {
    BoardManager& board = *BoardManager::Instance;
    const Ref<Card> card = board.NewTalonCard(board.Deck_Parent, 0);
    card->Set_Wild_Card();
    card->Object().SetWorldPosition(from);
    card->IsLockAnimRunning = true;  // it finds its place by itself
    GameManager::Instance->AddCanvasInWildCard(card, 50);
    const int place = Random::Range(0, board.Deck_Cards.Count());
    board.InsertIntoTalon(card, place);
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    board.Run(board.Rearrange_Deck());
    co_await LandCard(card, place, [] {});
    co_await CompleteSequenceRoutine(0, 0.35f, place, card, [card] { card->IsLockAnimRunning = false; });
}
