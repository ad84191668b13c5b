#pragma once

#include "engine/data/Shared.h"

// A part of a record that may be missing: it is made on first use, and stays.
template <class T>
const Shared<T>& Made(Shared<T>& part) {
    if (!part) part = MakeShared<T>();
    return part;
}
