#pragma once

// What a wrong move sounds and feels like.
namespace EffectsManager {

void PlayWrongMoveEffects();

}
