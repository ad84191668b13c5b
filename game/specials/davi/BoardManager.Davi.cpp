#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::BuildDaviPath() { NotBuiltYet(); }

void BoardManager::CheckPavedPathDependencies(int /*playedCardIndex*/) { NotBuiltYet(); }

void BoardManager::UndoPavedPathDependencies(int /*playedCardIndex*/) { NotBuiltYet(); }

void BoardManager::OnDogWalkStart() { NotBuiltYet(); }

void BoardManager::OnDogWalkSkipClick() { NotBuiltYet(); }
