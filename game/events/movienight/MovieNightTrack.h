#pragma once

#include "game/rewards/Payment.h"

struct MovieNightEvent;
struct MovieNightPack;

// How the player's record changes on the track of the movie night. Each step pays and moves on in one save; the screens only show
// it.
namespace MovieNightTrack {

// Its advert was watched. The event may have gone by the time that is known: the pack is paid all the same.
Payment Claim(const MovieNightPack& pack);
// The track begins anew after a pause or, when the event's time is over, the event ends.
Payment ClaimGrandPrize(const MovieNightEvent& event);

void LogGrandPrizeReached(const MovieNightEvent& event);
int LastMilestone(const MovieNightEvent& event);

}
