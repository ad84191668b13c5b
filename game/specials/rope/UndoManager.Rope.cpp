#include "game/specials/undo/UndoManager.h"
#include "engine/motion/Tween.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Flight.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/updown/UpDown.h"

// Two tied cards were played as one move, and one undo takes both back.

static bool IsRopeLevel() { return LevelMapData::Instance->map.data->IsRopeLevel; }

// The second of a pair can't go back alone, when the first did what can't be undone.
bool UndoManager::HasLostItsPartner(const Card& card) const {
    if (!card.IsRope || !card.IsSecondCardMove) return false;
    return Undo_Data_Record.empty() || !card.ropeManager->Cards_script.Contains(Top().Card);
}

void UndoManager::HoldRopes() {
    if (IsRopeLevel()) heldRopes_.emplace(RopeManager::IsRopeAnimationWork);
}

Task<> UndoManager::RopePairUndo() {
    const Ref<Card> card = UnplayTopCard();
    Pop_Undo_Data(false);
    const Running partner = Run(PopRope(card));
    co_await Card_Match_Undo_Anim(card);
    co_await partner;
    card->ropeManager->Run(card->ropeManager->ActiveOrDisactive_CurrentRopeCards(0));
}

// The card that the player had tapped: no further move. Only now is the undo paid for.
Task<> UndoManager::PopRope(Ref<Card> follower) {
    if (Undo_Data_Record.empty() || !follower->ropeManager->Cards_script.Contains(Top().Card)) co_return Charge();
    const Ref<Card> card = Top().Card;
    UpDown::CheckIncrementalCards(-1);
    StartOnTop(false);
    co_await PopReward();
    card->IsSecondCardMove = true;
    UnplayTopCard();
    Charge();
    co_await Card_Match_Undo_Anim(card);
    card->IsSecondCardMove = false;
    Pop_Undo_Data(false);
}

Task<> UndoManager::GlideWithRope(Ref<Card> card) {
    SceneObject& object = card->Object();
    object.SetParent(BoardManager::Instance->Map_Parent);
    if (TrainLevel::IsCurrentLevelTrainLevel()) card->ropeManager->SetLayerOfRopeDotForTrainUndoLevel();
    RotateTo(card, card->Rotation, 0.4);
    const Vector2 start(object.Position());
    for (Flight way{3}; way.Advance();) {
        card->Object().SetPosition(Lerp(start, PlaceOnTable(*card), way.part));
        co_await EndOfFrame();
    }
    card->ropeManager->IndexOf_Card_Rope_Dot();
    card->ropeManager->OnOffRope_Dot(true);
    LayOnTable(card);
    co_await Seconds(0.75);
}

// It was played alone, because a cloth lay over the other one.
void UndoManager::TieAgain(Ref<Card> card) {
    for (const Ref<Card>& tied : card->ropeManager->Cards_script) tied->IsRope = true;
    card->isRopeButJointcardisColorCard = false;
}

void UndoManager::RaiseAmongRopes(Ref<Card> card) {
    if (card->IsRope)
        card->ropeManager->Set_Moving_CardIndex(card);
    else
        card->Set_Moving_CardIndex();
}

void UndoManager::OrderAmongRopes(Ref<Card> card) {
    if (!IsRopeLevel() || card->IsBalloonCard) return;
    card->Set_IndexOf_Card(Ropes::OrderOf(*card));
    if (card->IsRope) card->ropeManager->ResetLayerOnUndo();
}
