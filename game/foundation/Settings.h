#pragma once

#include <string>
#include <string_view>

// What differs from one build of the game to the next: addresses, keys and identifiers, from content/settings.json.
namespace Settings {

// Empty, with a report in the log, when there is no setting of that name
const std::string& Text(std::string_view name);

// Another value for this run. Settings that contain "{game_server}" or "{content_server}" follow a server that moves.
void Set(std::string_view name, std::string_view value);

}
