#pragma once

#include <string>
#include <vector>

#include "engine/data/JsonDocument.h"

// What changed in the player's record since the server last took it, as a JSON merge patch (RFC 7396).
namespace Dozarodev::Sync::MergePatchGenerator {

using Path = std::vector<std::string>;

// Members that every patch carries, changed or not: the server weighs a patch by its level.
extern std::vector<Path> AlwaysIncludePaths;

// Either document may be absent (null).
Json Generate(const Json& source, const Json& target);

Json DiffMerge(const Json& source, const Json& target);
const Json* GetByPath(const Json& document, const Path& path);
void SetByPath(Json& patch, const Path& path, const Json& value);

}
