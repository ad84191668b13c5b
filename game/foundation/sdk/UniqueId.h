#pragma once

#include <string>
#include <string_view>

// The device's id, "-" and a new GUID: the name of an installation, an event or a batch. It owes nothing to the game's chance,
// so that reporting changes no deal and a seed that comes twice brings no name twice.
std::string NewUniqueId(std::string_view deviceId);
