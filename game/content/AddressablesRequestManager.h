#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/time/Task.h"

// Loads content by its address, wherever it lies.
namespace AddressablesRequestManager {

inline Task<> InitializeAsync() {
    NotBuiltYet();
    co_return;
}

}
