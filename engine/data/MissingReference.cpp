/*
 * Builds the messages for uses of absent things here, so the headers with the checks need no
 * formatting library.
 */
#include "engine/data/MissingReference.h"

#include <fmt/format.h>

#include <cstddef>

void ThrowMissingRecord() { throw MissingReference("A record is used that isn't there"); }

void ThrowMissingEntry(std::ptrdiff_t index, std::size_t count) {
    throw MissingReference(fmt::format("Entry {} is used of a list of {}", index, count));
}
