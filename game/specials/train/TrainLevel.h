#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Animator;
class Card;
class ProgressBar;
class TrainLevelMapper;
class TrainStationNumberIndicator;

// A level of several tables, with a train that rides from one to the next. Each card that leaves the bare table gives a piece of
// track.
class TrainLevel : public Component {
public:
    static inline Ref<TrainLevel> Instance;

    Ref<TrainLevelMapper> Railway;  // behind the table, once it is loaded. Without it the level is played all the same
    static std::string TrainStationForLog(std::string text);  // "3_H7; t_2" on a train level

    // ---- The tables, one after the other: TrainLevel.Segments.cpp ----

    static bool IsCurrentLevelTrainLevel();
    int CurrentTrainSegment = 0;  // counted from 1
    int GetTotalTrainSegmentInLevel() const;
    bool IsCurrentTrainSegmentLast() const;
    // From the last card of one table until the next lies ready
    Unrest::Phase IsBetweenSegments{"IsBetweenSegments", Unrest::Play | Unrest::Taps};
    void LogLevelPrepForTrainTracks();

    // ---- The ride: TrainLevel.cpp ----

    Ref<SceneObject> TrainStationNumberIndicatorParent = Maybe("TrainStationNumberIndicatorParent");
    Ref<ProgressBar> TrainStationNumberIndicatorSlider = Maybe("TrainStationNumberIndicatorSlider");
    Refs<TrainStationNumberIndicator> TrainStationNumberIndicators = Maybe("TrainStationNumberIndicators/*");
    Ref<SceneObject> DogObject = Maybe("DogObject"), TrainDogAnim = Maybe("TrainDogAnim"), DogConfetti = Maybe("DogConfetti");

    Task<> StartTrainLevelAnimation();  // in place of GameUIManager::GameStartAnim
    bool IsTrainStationAnimationRunning = false;
    Task<> OnTrainSegmentComplete(Ref<Card> card);

    // ---- Pieces of track, on a pile beside the table: TrainLevel.Tracks.cpp ----

    int NumberOfTracksCollectedForCurrentSegment = 0;
    int ZeroDependancyCardCountInCurrentSegment = 0;  // how many this table gives
    int CurrentTrainTrackPileIndex = 0;               // of five piles, each taller than the last
    Ref<SceneObject> CurrentPile;
    int CurrentDefaultTrackPieceObjectIndex = 0;  // of the pieces that fly, in turn

    static bool GivesTrack(const Card& card);
    void CollectTrainTrack(Ref<Card> card);
    void TrainTracksUndoSequence(Vector3 cardPosition, float duration);
    void WithholdTracks(int pieces);
    void LogUIViewedEventForTrainTrackSegment();

private:
    void OnCreate() override { Instance = this; }
    void OnDestroy() override;

    Task<> StartNextTrainLevelSegment();
    void SetupTrainLevel();
    void ResumeTrainLevel();
    void FadeLayer(bool isOut);
    void ShowTrackAlignmentAnimation();
    Task<> ShowTrainToNextStationAnimation();
    Task<> ShowTrainToLastStationAnimation();
    Task<> ShowTrainStationIndicatorProgress();

    void RestoreCollectedTrainTracks(int count);
    void SetTracksCollected(int count);
    void SaveTracks() const;
    void CurrentTrainTrackPileIndexSetter();
    void ShowPile(Ref<SceneObject> pile);
    Ref<SceneObject> NextTrackPiece();
    Task<> TrainTrackMovementBezierAnim(Ref<SceneObject> piece, Vector3 CardPosition, int pileIndex);
    Task<> TrainTrackMovementForUndo(Ref<SceneObject> piece, Vector3 targetPosition, float duration);
    void LogGameActionUserCollectedSingleTrack();
    void LogGameActionUserCollectedAllTracks();

    int withheldTracks = 0;
};
