#pragma once

#include "engine/data/Shared.h"
#include "game/events/trainrace/TrainRaceScreen.h"

class Button;
class Text;
class TrainRaceStationApplier;
struct TrainRaceStationConfig;

// Invites the player to the next station, for as long as the event runs.
class TrainRaceEntryPopup : public TrainRaceScreen {
public:
    void Initialize(int stageIndex, bool fromAutoOpen);
    void Show() override;
    Task<> OnAcceptClicked();
    void OnDismissClicked();

private:
    void LogAction(bool accepted) const;

    Ref<TrainRaceStationApplier> stationApplier = InScene("Picture");
    Ref<Button> acceptButton = InScene("StartBtn");
    Ref<Text> stationLabel = InScene("StationLabel"), countdownLabel = InScene("Timer/Time");
    int stageIndex_ = -1;
    bool cameByItself_ = false, isEntering_ = false;
    double shownAtRealtime_ = 0;
};

// The wait for the next run. It closes by itself when that is over.
class TrainRaceCooldownPopup : public TrainRaceScreen {
public:
    void Initialize();
    void Show() override;
    void OnCloseClicked();

private:
    void Leave();

    Ref<Text> countdownLabel = InScene("Timer/Time"), ticketsLostLabel = InScene("TicketsLost");
    Ref<SceneObject> lossSummaryRoot = InScene("LossSummary");
};

// The rules in three pictures, in the art of the station.
class TrainRaceHowToPlayScreen : public TrainRaceScreen {
public:
    void Initialize(Shared<TrainRaceStationConfig> station, bool isLastStation);
    void OnCloseClicked();

private:
    Ref<SceneObject> advanceToNextStationText = InScene("Note");
};
