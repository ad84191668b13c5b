#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct UserLevelPlayData;

// The cards on the table, in the talon and on the waste pile.
class BoardManager : public Component {
public:
    static inline Ref<BoardManager> Instance;

    Shared<UserLevelPlayData> LevelPlayData;
    bool isBoardChanged = false;
};
