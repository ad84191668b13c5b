#include "engine/input/Fingers.h"

#include <algorithm>

static std::vector<Fingers::Touch> down;

const std::vector<Fingers::Touch>& Fingers::Down() { return down; }

void Fingers::Put(Touch finger) {
    if (const auto known = std::ranges::find(down, finger.id, &Touch::id); known != down.end())
        *known = finger;
    else
        down.push_back(finger);
}

void Fingers::Lift(std::int64_t id) {
    std::erase_if(down, [id](const Touch& finger) { return finger.id == id; });
}
