#pragma once

#include <optional>
#include <string>

// The payloads that come with the game, for when neither the service nor the device has one.
namespace ExperimentDefaults {

// The control variant, in the form of a copy on the device. Nothing for an experiment that isn't fetched for this player.
std::optional<std::string> GetExperimentDefaults(const std::string& slug);

}
