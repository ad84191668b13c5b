#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// The version of the game that last opened this player record.
struct AppInfo {
    std::string CurrentAppVersion;

    FIELDS((CurrentAppVersion, Style(EmptyAsNull)))
};

}
