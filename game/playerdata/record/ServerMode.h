#pragma once

#include "engine/data/Enum.h"

namespace ServerDataConfig {

ENUM(ServerMode, Live, Developer)

}
