#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

Ref<TrainRaceUIController> TrainRace() {
    const Ref<TrainRaceEventController>& race = TrainRaceEventController::Instance;
    return race ? race->UIController : nullptr;
}

void CloseTrainRaceCooldown(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace(); race && race->CooldownPopup)
        race->CooldownPopup->OnBackButtonPressed();
}

void CloseTrainRaceHowToPlay(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace()) race->CloseHowToPlayFromBack();
}

void CloseTrainRaceEntry(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace(); race && race->EntryPopup) race->EntryPopup->OnBackButtonPressed();
}

}

ENLIST(Ways, {"TrainRaceCooldown", WhenShown, CloseTrainRaceCooldown});
ENLIST(Ways, {"TrainRaceHowToPlay", WhenShown, CloseTrainRaceHowToPlay});
ENLIST(Ways, {"TrainRaceStart", WhenShown, CloseTrainRaceEntry});
