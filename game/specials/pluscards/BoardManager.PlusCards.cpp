#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::Load_Plus_Card_Data() { NotBuiltYet(); }

void BoardManager::AddCards(int /*Counts*/) { NotBuiltYet(); }

void BoardManager::Add_Plus_Cards_In_Deck(Ref<Card> /*card*/) { NotBuiltYet(); }
