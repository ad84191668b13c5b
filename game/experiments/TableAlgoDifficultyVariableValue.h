#pragma once

#include "engine/data/Fields.h"

// Whether the table turns kinder for a player who ran out of cards.
struct TableAlgoDifficultyVariableValue {
    bool isEnabled = false;
    bool EasyPostOutOfCards = false;
    bool EasyPostWatchPlus3Ad = false;

    FIELDS(isEnabled, (EasyPostOutOfCards, Key("ep_ooc")), (EasyPostWatchPlus3Ad, Key("ep_wp3")))
};
