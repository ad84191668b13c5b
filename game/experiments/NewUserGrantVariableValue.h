#pragma once

#include "engine/data/Fields.h"

// What a new player starts with, when an experiment says so.
struct NewUserGrantVariableValue {
    bool IsEnabled = false;
    int InitialCoins = 0;
    int UndoCounts = 0;
    int WildCardCounts = 0;
    int Plus5CardCounts = 0;
    int DiceCounts = 0;
    int CrumpledCounts = 0;
    int WindMillCardCount = 0;
    bool Plus5Copy = false;

    FIELDS(IsEnabled, InitialCoins, UndoCounts, WildCardCounts, Plus5CardCounts, DiceCounts, CrumpledCounts, WindMillCardCount,
           (Plus5Copy, Key("plus5_copy")))
};
