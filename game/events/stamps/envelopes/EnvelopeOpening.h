#pragma once

#include "game/events/stamps/envelopes/StampDraw.h"

// How an envelope changes the player's album. Nothing is seen of it here.
namespace EnvelopeOpening {

// One waits, and the album has a place for its stamps.
bool CanOpenNext(const List<CollectionPack>& packs, const StampCollectionEventUserProgress& progress);

// Draws the stamps of the oldest envelope, counts them and takes it out of the queue, in one save. Tells which they are.
List<StampPlace> OpenNext(const List<CollectionPack>& packs, StampCollectionEventUserProgress& progress);

}
