#pragma once

#include <cstdint>

struct VozudChallengeData;

// Moves the bots of a group of the third protocol, and does nothing in any other. Competitive bots catch up with a player who
// comes back and are online in turns while they play; backfill bots plod on. Their trophies lie in the player's record and never
// fall.
namespace BotSimulation {

void HandleV3SessionResume();  // the player is back at home, or in the app
void HandleV3Step3Tick();      // every second at home

void AssignBotOnlineSlots(int64_t sessionStartUnix);
void RunStep1AppLaunchScoring();
void RunStep3OnlineTickScoring();
void RunBackfillBotScoring(const char* analyticsTriggerClass);

void OnBotScoresChanged();  // ranks anew, and saves
void SyncBotScoresFromV3Progress(VozudChallengeData& data);

}
