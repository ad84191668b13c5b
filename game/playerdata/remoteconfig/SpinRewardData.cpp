/*
 * Draws a prize's amount, rounded to tens unless the whole range lies within 1 to 10.
 */
#include "game/playerdata/remoteconfig/SpinRewardData.h"

#include <cmath>

#include "engine/data/Random.h"

int FirebaseData::SpinSlots::Quantity() const {
    if (MinQty == -1) return MaxQty;
    int drawn = Random::Range(MinQty, MaxQty);
    if (MinQty >= 1 && MaxQty <= 10) return drawn;
    return static_cast<int>(std::nearbyint(drawn / 10.0)) * 10;
}
