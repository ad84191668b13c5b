#pragma once

#include <cstddef>
#include <string>

// A picture or a sound that takes up memory now.
struct LoadedAsset {
    std::string Name;
    size_t Bytes = 0;
    std::string About;  // its size or length
};
