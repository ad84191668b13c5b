#pragma once

// The railway behind the table of a train level. Few levels have one, so it is made when it is needed.
namespace TrainLevelLoader {

bool Load();  // without it the level is played all the same
bool IsLoaded();
void Destroy();

}
