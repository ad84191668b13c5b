#include "game/foundation/constants/Files.h"

namespace Constants {
std::string File::GetFilePath(const std::string& path) { return "data" + path; }
}
