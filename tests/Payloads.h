#pragma once

#include <string_view>

// What an experiment says in a test, from now on: its built-in payload with these changes, as a JSON merge patch.
//   UsePayload("wild_rush", R"({"LevelStart": 3})");
// A start that runs afterwards loads the service's payload over it; for that, change the service's: game.Backend().PatchPayload.
void UsePayload(std::string_view slug, std::string_view patch = "{}");

// The economy of every new player, or the one with a fee for each level.
void UseNoBuyIn(bool isNoBuyIn);

// For a test that stays on the first screen, where none is loaded yet.
void UseBuiltInRemoteConfig();
