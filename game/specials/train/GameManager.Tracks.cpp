#include "game/match/GameManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/WorldUnit.h"
#include "game/match/LevelEvents.h"

// Each card that leaves the bare table gives a piece of track, which flies onto a pile beside it.

namespace Words = Constants::AnalyticsConstants::Game;

// There are five piles, each taller than the last; after that the three tallest take turns.
void GameManager::CurrentTrainTrackPileIndexSetter() {
    const int pieces = NumberOfTracksCollectedForCurrentSegment;
    CurrentTrainTrackPileIndex = pieces >= 6 ? (pieces - 6) % 3 + 2 : std::max(pieces - 1, 0);
}

void GameManager::SetTracksCollected(int count) {
    NumberOfTracksCollectedForCurrentSegment = count;
    CurrentTrainTrackPileIndexSetter();
    SaveTracks();
}

void GameManager::SaveTracks() const {
    GameStateManager::SetNumberOfTracksCollectedForTrainSegment(
        std::max(NumberOfTracksCollectedForCurrentSegment - withheldTracks, 0));
}

// A plus card is saved as lying on the table until it has landed, and so without its piece.
void GameManager::WithholdTracks(int pieces) {
    withheldTracks += pieces;
    SaveTracks();
}

void GameManager::ShowPile(Ref<SceneObject> pile) {
    if (CurrentPile) CurrentPile->SetActive(false);
    CurrentPile = pile;
    if (pile) pile->SetActive(true);
}

Ref<SceneObject> GameManager::NextTrackPiece() {
    const Ref<SceneObject> piece = DefaultTrackPieceObjectsParent->Child(CurrentDefaultTrackPieceObjectIndex);
    CurrentDefaultTrackPieceObjectIndex =
        (CurrentDefaultTrackPieceObjectIndex + 1) % DefaultTrackPieceObjectsParent->ChildCount();
    return piece;
}

void GameManager::RestoreCollectedTrainTracks(int count) {
    if (count < 1 || TrainTrackPiles.empty()) return;
    SetTracksCollected(count);
    ShowPile(TrainTrackPiles[CurrentTrainTrackPileIndex]);
}

// ---- Onto the pile ----

void GameManager::CollectTrainTrack(Ref<Card> card) {
    const bool hasRailway = !TrainTrackPiles.empty() && DefaultTrackPieceObjectsParent;
    if (!BoardManager::Instance->IsCurrentLevelTrainLevel() || !card->Determine_To.empty() || !hasRailway) return;
    SetTracksCollected(NumberOfTracksCollectedForCurrentSegment + 1);
    Run(TrainTrackMovementBezierAnim(NextTrackPiece(), card->Object().WorldPosition(), CurrentTrainTrackPileIndex));
    LogGameActionUserCollectedSingleTrack();
}

Task<> GameManager::TrainTrackMovementBezierAnim(Ref<SceneObject> piece, Vector3 CardPosition, int pileIndex) {
    constexpr double seconds = Constants::Time::TRACK_PIECE_COLLECT_ANIM_DURATION;
    co_await NextFrame();
    const Ref<SceneObject> pile = TrainTrackPiles[pileIndex], mark = pile->Child(pile->ChildCount() - 1);
    piece->SetActive(true);
    piece->SetWorldPosition(CardPosition);
    piece->SetAngles({});
    piece->SetScale(0.7f);
    co_await Seconds(0.2);

    const Vector3 end = mark->WorldPosition();
    const Path way =
        Path::Bezier({CardPosition, CardPosition + Vector3{-7, 10, 0} * WorldUnit, end + Vector3{0, 10, 0} * WorldUnit, end});
    Follow(piece, InWorld(way), seconds, Ease::Linear);
    ScaleTo(piece, 1, seconds, Ease::Linear);
    RotateTo(piece, mark->Angles(), seconds, Ease::InOutQuad);
    co_await Seconds(seconds);

    piece->SetActive(false);
    // An undo may have taken the piece back meanwhile.
    if (NumberOfTracksCollectedForCurrentSegment > 0) ShowPile(pile);
}

// ---- Back with an undo ----

void GameManager::TrainTracksUndoSequence(Vector3 cardPosition, float duration) {
    if (TrainTrackPiles.empty() || NumberOfTracksCollectedForCurrentSegment < 1) return;
    const Ref<SceneObject> pile = TrainTrackPiles[CurrentTrainTrackPileIndex];
    SetTracksCollected(NumberOfTracksCollectedForCurrentSegment - 1);
    ShowPile(NumberOfTracksCollectedForCurrentSegment > 0 ? TrainTrackPiles[CurrentTrainTrackPileIndex] : nullptr);
    if (!DefaultTrackPieceObjectsParent) return;
    const Ref<SceneObject> piece = NextTrackPiece();
    piece->SetWorldPosition(pile->Child(pile->ChildCount() - 1)->WorldPosition());
    Run(TrainTrackMovementForUndo(piece, cardPosition, duration));
}

Task<> GameManager::TrainTrackMovementForUndo(Ref<SceneObject> piece, Vector3 targetPosition, float duration) {
    const Ref<Canvas> canvas = piece->Get<Canvas>();
    const int order = canvas->Order();
    piece->SetActive(true);
    MoveTo(piece, InWorld(targetPosition), duration, Ease::Linear);
    RotateTo(piece, Vector3{}, duration, Ease::Linear);
    ScaleTo(piece, 0.6f, duration, Ease::Linear).From(1);
    co_await Seconds(duration - 0.05);
    canvas->SetOrder(0);  // it slips under the card
    co_await Seconds(0.15);
    piece->SetActive(false);
    canvas->SetOrder(order);
}

// ---- Analytics ----

void GameManager::LogGameActionUserCollectedSingleTrack() {
    LevelEvents::LogAction(Words::OBSTACLE_PROGRESS,
                           {.phylum = Words::TRAIN,
                            .analyticsClass = Constants::AnalyticsConstants::Home::COLLECT,
                            .value = NumberOfTracksCollectedForCurrentSegment,
                            .value2 = static_cast<float>(GameUIManager::Instance->ZeroDependancyCardCountInCurrentSegment),
                            .value3 = std::to_string(BoardManager::Instance->CurrentTrainSegment)});
}

void GameManager::LogGameActionUserCollectedAllTracks() {
    const BoardManager& board = *BoardManager::Instance;
    LevelEvents::LogAction(Words::OBSTACLE_PROGRESS,
                           {.phylum = Words::TRAIN,
                            .analyticsClass = Words::STAGE,
                            .value = board.CurrentTrainSegment,
                            .value2 = static_cast<float>(GameUIManager::Instance->GetTotalTrainSegmentInLevel()),
                            .value3 = std::to_string(board.Deck_Cards.Count())});
}
