#pragma once

#include <stdexcept>

// Thrown when code uses something that isn't there: a destroyed object, an absent record, an index past the end.
struct MissingReference : std::runtime_error {
    using std::runtime_error::runtime_error;
};
