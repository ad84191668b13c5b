#pragma once

#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"

// One pack as the album's screens need it: its stamps, its prize and how far the player has come.
struct StampPacksPagedData {
    Shared<StampCollectionPack> Album;
    Shared<StampCollectionEvent> Event;
    Shared<StampCollectionEventUserProgress> Player;
    int Index = 0;

    const CollectionPack& Pack() const { return Album->Packs[Index]; }
    const PackReward& Prize() const { return Event->Collections[Index].For(Player->IsGrandCollectionRunning); }
    StampPackProgress& Progress() const { return Player->CurrentCollectionProgress[Index]; }
};
