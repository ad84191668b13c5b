#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// A pack of the dog's puzzle levels to download, and how kindly each is dealt.
struct DaviDailyPuzzleLevels {
    int start = 0;
    int end = 0;
    std::string url;
    int version = 0;
    List<int> eases;

    FIELDS(start, end, url, version, eases)
};

}
