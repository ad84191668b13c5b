#pragma once

#include "engine/scene/Component.h"

// Tells what the boosters do, in the order in which they unlock. Of a locked one it tells only when it comes.
class BoosterInfo : public Component {
public:
    Refs<SceneObject> Columns = InScene("Columns/*");  // dice, slicer, windmill

    void UpdateBoosterInfo();

private:
    void SortBoostersInBoosterInfo();
};
