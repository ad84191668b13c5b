#include "game/foundation/constants/Files.h"

#include "engine/data/Files.h"

namespace Constants {

std::string File::GetFilePath(const std::string& path) { return Files::Folder() + path; }

}
