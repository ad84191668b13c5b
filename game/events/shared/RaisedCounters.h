#pragma once

#include "engine/data/List.h"
#include "game/rewards/Reward.h"
#include "game/tutorial/Spotlight.h"

// For as long as it lasts, the counters of the home screen to which rewards fly stand in front of the screen that pays them.
class RaisedCounters {
public:
    explicit RaisedCounters(int order) : order_(order) {}
    RaisedCounters(const List<Reward>& rewards, int order, const Ref<SceneObject>& tokens = nullptr);  // of the jigsaw
    RaisedCounters(const RaisedCounters&) = delete;
    ~RaisedCounters() { light_.PutBack(); }

    void Raise(const Ref<SceneObject>& counter);  // none is fine

private:
    int order_;
    Spotlight light_;
};
