#pragma once

// What the player hears and feels of the train race.
namespace TrainRaceFeedback {

void PlayTicketEarned();
void PlayOpponentTick();
void PlayStageWin();
void PlayAllStagesWin();  // in place of the music
void PlayChestHit();
void PlayStageLoss();
void PlayCooldownReady();

}
