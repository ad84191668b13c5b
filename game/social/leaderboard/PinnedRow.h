#pragma once

#include "engine/scene/Component.h"

class RecyclingList;

// A copy of the player's own row that lies over the last row in view, for as long as the real one is further down. The two change
// places where they cover each other.
class PinnedRow : public Component {
public:
    void StandInFor(Ref<RecyclingList> list, int index);
    void Hide() { StandInFor(nullptr, -1); }

private:
    void Follow();

    Ref<RecyclingList> list_;
    int index_ = -1;
};
