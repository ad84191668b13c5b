#include "game/specials/train/TrainLevel.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ProgressBar.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/InputLock.h"
#include "game/specials/train/TrainLevelLoader.h"
#include "game/specials/train/TrainLevelMapper.h"
#include "game/specials/train/TrainStationNumberIndicator.h"
#include "game/specials/undo/UndoManager.h"
#include "game/store/StoreUI.h"
#include "game/win/Celebration.h"
#include "game/win/LevelWin.h"

COMPONENT(TrainLevel);
COMPONENT(TrainStationNumberIndicator);

namespace Animations = Constants::ANIMATIONS;

// The railway climbs a hill, one stretch above the other, and the view follows the train. This is how far down it has moved when
// the train stands on the last one.
static float RailwayHeightAt(int lastSegment) { return Constants::YPositionsForTrainParent[std::clamp(lastSegment - 2, 0, 3)]; }

int TrainLevel::GetTotalTrainSegmentInLevel() const { return LevelMapData::Instance->map.data->ExtraSegments.Count() + 1; }

std::string TrainLevel::TrainStationForLog(std::string text) {
    if (!IsCurrentLevelTrainLevel()) return text;
    if (!text.empty()) text += "; ";
    return text + "t_" + std::to_string(Instance->CurrentTrainSegment);
}

void TrainLevel::OnDestroy() {
    if (Instance.Get() == this) Instance = nullptr;
    TrainLevelLoader::Destroy();
}

// ---- The start ----

void TrainLevel::SetupTrainLevel() {
    const int segments = GetTotalTrainSegmentInLevel();
    for (int i = 0; i < Railway->TrainStations.Count(); i++) {
        Railway->TrainStations[i]->SetActive(i < segments - 1);
        Railway->TrainIntermediates[i]->SetActive(i < segments - 1);
    }
    Railway->LastStretch->SetPosition({0, Railway->Object().LocalPosition().y - RailwayHeightAt(segments), 0});

    TrainStationNumberIndicatorParent->SetActive(true);
    TrainStationNumberIndicatorSlider->SetRange(0, static_cast<float>(segments - 1));
    TrainStationNumberIndicatorSlider->SetValue(0);
    for (int i = 0; i < TrainStationNumberIndicators.Count(); i++)
        TrainStationNumberIndicators[i]->Object().SetActive(i < segments);
    TrainStationNumberIndicators[0]->Enable();
}

Task<> TrainLevel::StartTrainLevelAnimation() {
    GameUIManager& screen = *GameUIManager::Instance;
    if (!GameManager::IsResuming()) GameStateManager::SetTrainSegment(1);
    SetupTrainLevel();
    Railway->TrainLevelContent->SetActive(true);
    if (GameManager::IsResuming()) {
        ResumeTrainLevel();
        screen.Run(screen.GameStartAnim());
        co_return;
    }
    FadeLayer(true);
    co_await Seconds(1);
    Railway->TrainLevelAnimator->Play(Animations::STATION_1_INTRO);
    co_await Seconds(2);
    screen.Run(screen.GameStartAnim());
    co_await Seconds(0.8);
    FadeLayer(false);
}

void TrainLevel::ResumeTrainLevel() {
    const Shared<GameStateData> saved = GameStateManager::GetData();
    if (saved->TrainLevelSegmentIndex == 0) {
        GameStateManager::SetTrainSegment(saved->TrainLevelSegmentIndex = 1);
        GameStateManager::SaveData();
    }
    const int segment = std::min(saved->TrainLevelSegmentIndex, GetTotalTrainSegmentInLevel());
    Railway->TrainLevelAnimator->Play(Animations::TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(segment));
    RestoreCollectedTrainTracks(saved->TrainLevelTotalTracksCollected);
    TrainStationNumberIndicatorSlider->SetValue(static_cast<float>(segment - 1));
    for (int i = 0; i < segment; i++) TrainStationNumberIndicators[i]->Enable();
}

// ---- The table of one stretch is empty: the train goes on to the next station, or arrives ----

static bool IsRiding() {
    if (!TrainLevel::Instance || !TrainLevel::Instance->IsBetweenSegments) return false;
    // The way out of a store that was opened while the last card flew must stay open.
    return GameManager::Instance->Current_Game_State == Game_States::PLAY && !StoreUI::IsVisited();
}
static const Unrest::Kind ride{"ride", Unrest::Buttons, IsRiding};

Task<> TrainLevel::OnTrainSegmentComplete(Ref<Card> card) {
    const Hold arriving(IsTrainStationAnimationRunning);
    IsBetweenSegments = true;
    if (!IsCurrentTrainSegmentLast()) {
        // At once: a player who puts the game away now has reached the next station.
        GameStateManager::SetTrainSegment(CurrentTrainSegment + 1);
        GameStateManager::SetIsSegmentLoaded(0);
        GameStateManager::SetNumberOfTracksCollectedForTrainSegment(0);
    }
    while (StoreUI::IsVisited()) co_await NextFrame();
    const InputLock quiet;
    if (card) Run(card->Move_Card_Anim(nullptr, true));
    UndoManager::Instance->Clear_UndoData();
    co_await Seconds(Constants::Time::TRACK_PIECE_COLLECT_ANIM_DURATION + 0.5);

    SetTracksCollected(0);
    ShowPile(nullptr);
    ShowTrackAlignmentAnimation();
    const StreakRewardManager& reward = *StreakRewardManager::Instance;
    if (LevelManipulator::Instance->Is_Streak_Reached || reward.IsStreakAnimRunning || reward.IsStreakCoinAnimRunning)
        co_await Seconds(1.5);
    LogGameActionUserCollectedAllTracks();

    if (IsCurrentTrainSegmentLast()) {
        LevelWin::Instance->UpdateGameState();  // the ride is long, and the game may be ended meanwhile
        co_await ShowTrainToLastStationAnimation();
        Celebration& celebration = *Celebration::Instance;
        celebration.Run(celebration.OnGameComplete(card));
    } else {
        FadeLayer(true);
        co_await ShowTrainToNextStationAnimation();
        FadeLayer(false);
        Run(StartNextTrainLevelSegment());
        Run(ShowTrainStationIndicatorProgress());
    }
}

void TrainLevel::FadeLayer(bool isOut) {
    FadeTo(GameUIManager::Instance->Game_UI_Canvas_Group, isOut ? 0 : 1, 0.3, Ease::InOutQuad);
}

// A level whose railway couldn't be loaded does without the rides.

void TrainLevel::ShowTrackAlignmentAnimation() {
    if (!Railway || Railway->TrainStationTrack.Count() < CurrentTrainSegment) return;
    const Refs<SceneObject>& tracks = Railway->TrainStationTrack;
    tracks[IsCurrentTrainSegmentLast() ? tracks.Count() - 1 : CurrentTrainSegment - 1]->SetActive(true);
}

Task<> TrainLevel::ShowTrainToNextStationAnimation() {
    if (!Railway) co_return;
    Railway->TrainLevelAnimator->Play(Animations::TRAIN_TO_STATION_FOR_N_PLATFORM(CurrentTrainSegment));
    co_await Seconds(7);
}

Task<> TrainLevel::ShowTrainToLastStationAnimation() {
    if (!Railway) co_return;
    SceneObject& hill = Railway->Object();
    Vector3 place = hill.LocalPosition();
    place.y = RailwayHeightAt(CurrentTrainSegment);
    hill.SetLocalPosition(place);
    Railway->TrainLevelAnimator->Play(Animations::LAST_STOP);
    DogObject->SetActive(true);
    co_await Seconds(3);
    TrainDogAnim->SetActive(true);
    Railway->LastStationCarpet->SetActive(true);
    co_await Seconds(2.2);
    DogConfetti->SetActive(true);
    co_await Seconds(1);
}

Task<> TrainLevel::ShowTrainStationIndicatorProgress() {
    co_await Seconds(0.5);
    const int station = CurrentTrainSegment - 1;
    const Ref<ProgressBar> bar = TrainStationNumberIndicatorSlider;
    co_await CountTo(this, bar->Value(), station, 1, [bar](double value) { bar->SetValue(static_cast<float>(value)); });
    TrainStationNumberIndicators[station]->Enable();
}
