#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class Particles;
class PlayerLook;
class Text;
struct TrainRaceBot;
struct TrainRaceStationConfig;

// One racer's rails, and on them a train that stands as far along as its tickets are of the target.
class TrainRaceTrack : public Component {
public:
    static constexpr float TrackStartX = -680, TrackEndX = 180;

    // Without `rival` it is the player's; without `station` it keeps the art that it has.
    void SetData(const TrainRaceBot* rival, int tickets, int ticketTarget, const Shared<TrainRaceStationConfig>& station);
    void SetUnjoinedOpponent(int ticketTarget);

    // Tells the seconds that the run would take at the first station; 0 when nothing rolls.
    float AnimateToPosition(int fromTickets, int toTickets, int stageIndex, bool isWinner);
    static float GetMoveFactor(int stageIndex);
    void ShowPositionMarker(bool show);
    Vector3 MarkerPlace() const { return positionMarker->WorldPosition(); }
    void PlayStopped();  // another has arrived

    void OnTrainClicked();

private:
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    void SnapTrainToTickets(int tickets);
    Vector2 PositionForTickets(int tickets) const;
    void SetSmokeActive(bool isOn);
    void StartIdleAnimation();
    Task<> StartIdleAfterDelay(float seconds);

    Ref<SceneObject> trainToken = InScene("Train"), positionMarker = InScene("Marker");
    Ref<SceneObject> waiting = InScene("Waiting");  // in place of a rival who hasn't joined yet
    Refs<SceneObject> wheels = InScene("Wheels/*");
    Ref<PlayerLook> look = InScene("Racer");
    Ref<Text> ticketCountText = InScene("TicketCount");
    Ref<Image> trainBodyImage = InScene("Body"), ticketImage = InScene("Ticket"), markerImage = InScene("Marker");
    Ref<Particles> trainSmoke = InScene("Smoke");
    Ref<Animator> trainAnimator = InScene("Train");

    int ticketTarget_ = 1;
    bool isFilled_ = false, isPlayer_ = false, hasIdleStarted_ = false, isStopped_ = false;
};
