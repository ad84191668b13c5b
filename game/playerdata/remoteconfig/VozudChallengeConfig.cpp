/*
 * Draws a start position by weight; a draw beyond the sum of the chances gives the last entry.
 */
#include "game/playerdata/remoteconfig/VozudChallengeConfig.h"

#include "engine/data/Random.h"

int FirebaseData::VozudChallengeConfig::GetRandomPosition() const {
    float drawn = Random::Between(0, 1);
    for (const StartPosChance& chance : StartPosChances) {
        if (drawn < chance.Chances) return chance.Position();
        drawn -= chance.Chances;
    }
    return StartPosChances.back().Position();
}
