#pragma once

#include "engine/data/Shared.h"

struct IEvent;

// Weekly events may follow each other without a gap. Where one run ends and the next is open already it begins at once, and not
// with the next home screen: the level in between would count for neither.
namespace NextRun {

// By this definition, which takes the place of the last run's, and with a new record
void Begin(const Shared<IEvent>& definition);

}
