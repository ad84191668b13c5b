#pragma once

#include <string>

#include "engine/data/Shared.h"

struct GameStateData;

// The file of an interrupted level: its fields in a fixed order, followed by their SHA-256 digest.
namespace GameStateFileHandler {

inline constexpr int HashSize = 32;

void WriteToBinaryFile(const std::string& path, const GameStateData& state);
// What could be read, if the file is damaged; throws when there is none.
Shared<GameStateData> ReadFromBinaryFile(const std::string& path);
bool ValidateHash(const std::string& path);

}
