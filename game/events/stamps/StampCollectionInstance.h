#pragma once

#include <string>

#include "engine/data/Fields.h"

// One season of the stamp album.
struct StampCollectionInstance {
    std::string StartDate;  // "yyyy-MM-dd"
    std::string StartTime;  // "HH:mm"
    int Duration = 0;       // days
    std::string CollectionName;

    FIELDS(StartDate, StartTime, Duration, CollectionName)
};
