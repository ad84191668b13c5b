#pragma once

#include "engine/data/Enum.h"

// The economy a player lives in. It decides which of a reward's variants they get.
ENUM(UserType, None, BUY_IN, NO_BUY_IN, NO_BUY_IN_WITH_LIVES, EARLY_LEVELS_WITH_LIVES)

// This player's; the experiments decide it.
inline UserType CurrentUserType = UserType::NO_BUY_IN;
