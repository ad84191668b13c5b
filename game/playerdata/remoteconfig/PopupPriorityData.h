#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

struct PopupData {
    int Score = 0;

    FIELDS(Score)
};

struct Popup {
    std::string Name;
    PopupData Data;

    FIELDS(Name, Data)
};

struct TriggerData {
    int DisplayLimit = 0;

    FIELDS(DisplayLimit)
};

struct Trigger {
    std::string Name;
    TriggerData Data;

    FIELDS(Name, Data)
};

// Which popups come first when the home screen opens them by itself, and how many a visit may bring.
struct PopupPriorityData {
    int NonDelayableThreshold = 5000;  // above this score a popup never waits for the next visit
    List<Popup> Popups;
    List<Trigger> Triggers;

    FIELDS(NonDelayableThreshold, Popups, Triggers)
};

}
