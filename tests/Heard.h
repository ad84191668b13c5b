#pragma once

#include <string>
#include <vector>

#include "engine/sound/Sound.h"

using SoundNames = std::vector<std::string>;

// The sounds that began since a test last listened, in their order.
inline SoundNames Heard() {
    SoundNames names;
    for (const Sound::Played& played : Sound::AllPlayed()) names.push_back(played.name);
    Sound::ForgetPlayed();
    return names;
}
