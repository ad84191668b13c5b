#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Loads the pictures of a jigsaw puzzle in a certain version.
class VersionedAddressablesController : public Component {
public:
    static inline Ref<VersionedAddressablesController> Instance;

    Task<> ClearPuzzleCache(std::string /*name*/, std::string /*version*/) {
        NotBuiltYet();
        co_return;
    }
    void ClearCache() { NotBuiltYet(); }
    Task<> LoadPuzzleByVersionAsync(std::string /*name*/, std::string /*version*/, bool /*pinOnLoad*/) {
        NotBuiltYet();
        co_return;
    }
};
