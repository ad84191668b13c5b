#pragma once

#include <string>

struct Data;

// What makes a layout unplayable, such as "Slot 7 lies under itself". Empty for a sound one.
std::string FaultOf(const Data& layout);
