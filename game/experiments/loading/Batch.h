#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/abtest/Records.h"

namespace ExperimentHelper {

// All experiments of this player, for the one request that fetches them.
ABTestSDK::GetAllVeriableRequest BuildGetAllVariableRequest();
std::optional<std::vector<std::string>> GetDefaultPathsBySlug(const std::string& slug);

}
