#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"

// One season of the stamp album.
struct StampCollectionInstance {
    std::string StartDate;  // "yyyy-MM-dd"
    std::string StartTime;  // "HH:mm"
    int Duration = 0;       // days
    std::string CollectionName;

    DateTime Start() const;  // on the clock of the event; throws when it can't be read
    DateTime End() const { return Start().AddDays(Duration); }

    FIELDS(StartDate, StartTime, Duration, CollectionName)
};
