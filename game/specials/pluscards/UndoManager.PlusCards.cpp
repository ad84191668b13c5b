#include "game/specials/undo/UndoManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/specials/pluscards/Plus.h"

// A plus card takes as many cards out of the talon as it had put in, and lies on the table again.
Task<> UndoManager::Plus_Card_Undo() {
    const Ref<Card> card = Top().Card;
    if (Top().IsTrainTrackCard) ReturnTrainTrack(card, Constants::Time::TRACK_PIECE_COLLECT_PLUS_CARDS_UNDO_ANIM_DURATION);
    Run(PlayCardUndoSound());
    Set_Coins_And_Streak();
    ScrollBackFor(card);
    BoardManager::Instance->Map_Cards.Add(card);
    card->Fold_Determined_Card();
    GameStateHelper::AddCardInBoard(*card);

    co_await Plus_Card_Undo_Anim(card);
    Pop_Undo_Data(true);
    OrderAmongRopes(card);
}

Task<> UndoManager::Plus_Card_Undo_Anim(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    const Ref<SceneObject> object = card->Object();
    LayOnTable(card);
    object->SetScale(0);
    card->Shadow->SetEnabled(true);

    Running last;
    for (int i = 0; i < card->Get<Plus>()->Plus_Card_Value; i++) {
        const Ref<Card> taken = GetDeckCard();
        if (!taken) break;
        last = Run(Remove_Deck_Card_Added_Using_Plus_Card(taken, card));
        co_await Seconds(0.15);
    }
    co_await last;

    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    board.Run(board.Rearrange_Deck());
    object->SetScale(1);
    card->ShowBack();
    co_await NextFrame();
    co_await RotateTo(object, Vector3{0, 270, card->Rotation.z}, 0.15);
    card->Card_Img->SetSprite(ThemeManager::Instance->Get_Plus_Card(card->Get<Plus>()->Plus_Card_Value - 1));
    co_await RotateTo(object, card->Rotation, 0.15);
}

Task<> UndoManager::Remove_Deck_Card_Added_Using_Plus_Card(Ref<Card> taken, Ref<Card> plusCard) {
    TakeFromTalon(taken);
    MoveTo(taken, InWorld(plusCard->Object().WorldPosition()), 0.4);
    RotateTo(taken, plusCard->Rotation, 0.4);
    co_await Seconds(0.55);
    SceneObject::Destroy(taken->Object());
}

// The plus card came by itself, so the move that uncovered it goes back too.
Task<bool> UndoManager::FollowPlusCard() {
    while (!Undo_Data_Record.empty() && !CanPop()) co_await NextFrame();
    co_return Pop(false);
}

void UndoManager::CheckPlusCardDecks() {
    if (OfferExtraCards() && !GameManager::Instance->IsBonusLevel) OutOfMoves::Instance->Show_End_Game_UI();
    if (Undo_Data_Record.empty()) return;
    if (Top().Move_Type != MoveType::PlusCard) return;
    if (BoardManager::Instance->Deck_Cards.Count() < Top().Card->Get<Plus>()->Plus_Card_Value) Clear_UndoData();
}
