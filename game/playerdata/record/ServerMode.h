#pragma once

#include "engine/data/Fields.h"

namespace ServerDataConfig {

ENUM(ServerMode, Live, Developer)

}
