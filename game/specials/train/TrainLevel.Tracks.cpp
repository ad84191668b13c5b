#include "game/specials/train/TrainLevel.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/WorldUnit.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/specials/train/TrainLevelMapper.h"

// Each card that leaves the bare table gives a piece of track, which flies onto a pile beside it.

namespace Words = Constants::AnalyticsConstants::Game;

// There are five piles, each taller than the last; after that the three tallest take turns.
void TrainLevel::CurrentTrainTrackPileIndexSetter() {
    const int pieces = NumberOfTracksCollectedForCurrentSegment;
    CurrentTrainTrackPileIndex = pieces >= 6 ? (pieces - 6) % 3 + 2 : std::max(pieces - 1, 0);
}

void TrainLevel::SetTracksCollected(int count) {
    NumberOfTracksCollectedForCurrentSegment = count;
    CurrentTrainTrackPileIndexSetter();
    SaveTracks();
}

void TrainLevel::SaveTracks() const {
    GameStateManager::SetNumberOfTracksCollectedForTrainSegment(
        std::max(NumberOfTracksCollectedForCurrentSegment - withheldTracks, 0));
}

// A plus card is saved as lying on the table until it has landed, and so without its piece.
void TrainLevel::WithholdTracks(int pieces) {
    withheldTracks += pieces;
    SaveTracks();
}

void TrainLevel::ShowPile(Ref<SceneObject> pile) {
    if (CurrentPile) CurrentPile->SetActive(false);
    CurrentPile = pile;
    if (pile) pile->SetActive(true);
}

Ref<SceneObject> TrainLevel::NextTrackPiece() {
    const SceneObject& pieces = *Railway->DefaultTrackPieceObjectsParent;
    const int next = CurrentDefaultTrackPieceObjectIndex;
    CurrentDefaultTrackPieceObjectIndex = (next + 1) % pieces.ChildCount();
    return pieces.Child(next);
}

void TrainLevel::RestoreCollectedTrainTracks(int count) {
    if (count < 1) return;
    SetTracksCollected(count);
    ShowPile(Railway->TrainTrackPiles[CurrentTrainTrackPileIndex]);
}

// ---- Onto the pile ----

void TrainLevel::CollectTrainTrack(Ref<Card> card) {
    if (!GivesTrack(*card) || !Railway) return;
    SetTracksCollected(NumberOfTracksCollectedForCurrentSegment + 1);
    Run(TrainTrackMovementBezierAnim(NextTrackPiece(), card->Object().WorldPosition(), CurrentTrainTrackPileIndex));
    LogGameActionUserCollectedSingleTrack();
}

Task<> TrainLevel::TrainTrackMovementBezierAnim(Ref<SceneObject> piece, Vector3 CardPosition, int pileIndex) {
    constexpr double seconds = Constants::Time::TRACK_PIECE_COLLECT_ANIM_DURATION;
    co_await NextFrame();
    const Ref<SceneObject> pile = Railway->TrainTrackPiles[pileIndex], mark = pile->Child(pile->ChildCount() - 1);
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

void TrainLevel::TrainTracksUndoSequence(Vector3 cardPosition, float duration) {
    if (!Railway || NumberOfTracksCollectedForCurrentSegment < 1) return;
    const Ref<SceneObject> pile = Railway->TrainTrackPiles[CurrentTrainTrackPileIndex];
    SetTracksCollected(NumberOfTracksCollectedForCurrentSegment - 1);
    ShowPile(NumberOfTracksCollectedForCurrentSegment > 0 ? Railway->TrainTrackPiles[CurrentTrainTrackPileIndex] : nullptr);
    const Ref<SceneObject> piece = NextTrackPiece();
    piece->SetWorldPosition(pile->Child(pile->ChildCount() - 1)->WorldPosition());
    Run(TrainTrackMovementForUndo(piece, cardPosition, duration));
}

Task<> TrainLevel::TrainTrackMovementForUndo(Ref<SceneObject> piece, Vector3 targetPosition, float duration) {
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

void TrainLevel::LogUIViewedEventForTrainTrackSegment() {
    ZeroDependancyCardCountInCurrentSegment = BoardManager::Instance->ZeroDependancyCardCount();
    AnalyticsSDK::LogUIViewedEvent(std::string(Words::LEVEL_STAGE),
                                   AnalyticsSDK::InLevel({.phylum = Words::TRAIN,
                                                          .analyticsClass = NameOf(LevelManipulator::Instance->SelectedEase),
                                                          .value = GetTotalTrainSegmentInLevel(),
                                                          .value2 = static_cast<float>(ZeroDependancyCardCountInCurrentSegment),
                                                          .value3 = std::to_string(CurrentTrainSegment)}));
}

void TrainLevel::LogGameActionUserCollectedSingleTrack() {
    LevelEvents::LogAction(Words::OBSTACLE_PROGRESS, {.phylum = Words::TRAIN,
                                                      .analyticsClass = Constants::AnalyticsConstants::Home::COLLECT,
                                                      .value = NumberOfTracksCollectedForCurrentSegment,
                                                      .value2 = static_cast<float>(ZeroDependancyCardCountInCurrentSegment),
                                                      .value3 = std::to_string(CurrentTrainSegment)});
}

void TrainLevel::LogGameActionUserCollectedAllTracks() {
    LevelEvents::LogAction(Words::OBSTACLE_PROGRESS, {.phylum = Words::TRAIN,
                                                      .analyticsClass = Words::STAGE,
                                                      .value = CurrentTrainSegment,
                                                      .value2 = static_cast<float>(GetTotalTrainSegmentInLevel()),
                                                      .value3 = std::to_string(BoardManager::Instance->Deck_Cards.Count())});
}
