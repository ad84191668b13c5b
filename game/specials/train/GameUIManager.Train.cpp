#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ProgressBar.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/train/TrainStationNumberIndicator.h"

COMPONENT(TrainStationNumberIndicator);

namespace Animations = Constants::ANIMATIONS;

// The railway climbs a hill, one stretch above the other, and the view follows the train. This is how far down it has moved when
// the train stands on the last one.
static float RailwayHeightAt(int lastSegment) { return Constants::YPositionsForTrainParent[std::clamp(lastSegment - 2, 0, 3)]; }

static int Segment() { return BoardManager::Instance->CurrentTrainSegment; }

int GameUIManager::GetTotalTrainSegmentInLevel() const { return LevelMapData::Instance->map.data->ExtraSegments.Count() + 1; }

// ---- The start ----

void GameUIManager::SetupTrainLevel() {
    const int segments = GetTotalTrainSegmentInLevel();
    for (int i = 0; i < TrainStations.Count(); i++) {
        TrainStations[i]->SetActive(i < segments - 1);
        TrainIntermediates[i]->SetActive(i < segments - 1);
    }
    LastStretch->SetPosition({0, TrainLevelParent->LocalPosition().y - RailwayHeightAt(segments), 0});

    TrainStationNumberIndicatorParent->SetActive(true);
    TrainStationNumberIndicatorSlider->SetRange(0, static_cast<float>(segments - 1));
    TrainStationNumberIndicatorSlider->SetValue(0);
    for (int i = 0; i < TrainStationNumberIndicators.Count(); i++)
        TrainStationNumberIndicators[i]->Object().SetActive(i < segments);
    TrainStationNumberIndicators[0]->Enable();
}

Task<> GameUIManager::StartTrainLevelAnimation() {
    if (!GameManager::IsResuming()) GameStateManager::SetTrainSegment(1);
    SetupTrainLevel();
    TrainLevelContent->SetActive(true);
    if (GameManager::IsResuming()) {
        ResumeTrainLevel();
        Run(GameStartAnim());
        co_return;
    }
    FadeLayer(true);
    co_await Seconds(1);
    TrainLevelAnimator->Play(Animations::STATION_1_INTRO);
    co_await Seconds(2);
    Run(GameStartAnim());
    co_await Seconds(0.8);
    FadeLayer(false);
}

void GameUIManager::ResumeTrainLevel() {
    const Shared<GameStateData> saved = GameStateManager::GetData();
    if (saved->TrainLevelSegmentIndex == 0) {
        GameStateManager::SetTrainSegment(saved->TrainLevelSegmentIndex = 1);
        GameStateManager::SaveData();
    }
    const int segment = std::min(saved->TrainLevelSegmentIndex, GetTotalTrainSegmentInLevel());
    TrainLevelAnimator->Play(Animations::TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(segment));
    GameManager::Instance->RestoreCollectedTrainTracks(saved->TrainLevelTotalTracksCollected);
    TrainStationNumberIndicatorSlider->SetValue(static_cast<float>(segment - 1));
    for (int i = 0; i < segment; i++) TrainStationNumberIndicators[i]->Enable();
}

// ---- From one table to the next. A level whose railway couldn't be loaded does without the rides. ----

void GameUIManager::FadeLayer(bool isOut) { FadeTo(Game_UI_Canvas_Group, isOut ? 0 : 1, 0.3, Ease::InOutQuad); }

void GameUIManager::ShowTrackAlignmentAnimation() {
    if (TrainStationTrack.Count() < Segment()) return;
    TrainStationTrack[BoardManager::Instance->IsCurrentTrainSegmentLast() ? TrainStationTrack.Count() - 1 : Segment() - 1]
        ->SetActive(true);
}

Task<> GameUIManager::ShowTrainToNextStationAnimation() {
    if (!TrainLevelAnimator) co_return;
    TrainLevelAnimator->Play(Animations::TRAIN_TO_STATION_FOR_N_PLATFORM(Segment()));
    co_await Seconds(7);
}

Task<> GameUIManager::ShowTrainToLastStationAnimation() {
    if (!TrainLevelAnimator) co_return;
    Vector3 place = TrainLevelParent->LocalPosition();
    place.y = RailwayHeightAt(Segment());
    TrainLevelParent->SetLocalPosition(place);
    TrainLevelAnimator->Play(Animations::LAST_STOP);
    DogObject->SetActive(true);
    co_await Seconds(3);
    TrainDogAnim->SetActive(true);
    LastStationCarpet->SetActive(true);
    co_await Seconds(2.2);
    DogConfetti->SetActive(true);
    co_await Seconds(1);
}

Task<> GameUIManager::ShowTrainStationIndicatorProgress() {
    co_await Seconds(0.5);
    const int station = Segment() - 1;
    const Ref<ProgressBar> bar = TrainStationNumberIndicatorSlider;
    co_await CountTo(this, bar->Value(), station, 1, [bar](double value) { bar->SetValue(static_cast<float>(value)); });
    TrainStationNumberIndicators[station]->Enable();
}

void GameUIManager::LogUIViewedEventForTrainTrackSegment() {
    namespace Words = Constants::AnalyticsConstants::Game;
    ZeroDependancyCardCountInCurrentSegment = BoardManager::Instance->ZeroDependancyCardCount();
    AnalyticsSDK::LogUIViewedEvent(std::string(Words::LEVEL_STAGE), Words::TRAIN,
                                   NameOf(LevelManipulator::Instance->SelectedEase), ServerDataConfig::LevelIndexForAnalytics(),
                                   ServerDataConfig::LevelAttemptsForAnalytics(), GetTotalTrainSegmentInLevel(),
                                   static_cast<float>(ZeroDependancyCardCountInCurrentSegment), std::to_string(Segment()));
}
