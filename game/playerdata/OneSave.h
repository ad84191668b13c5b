#pragma once

#include <functional>

#include "engine/scene/Event.h"

// Changes to the record that must reach the disk together or not at all.
namespace OneSave {

// Makes the changes and then saves once, here and on the server. Saves that they ask for on the way wait for that one, and so
// does a OneSave inside another. When they throw, nothing is saved.
void Of(const std::function<void()>& changes);
bool IsUnderWay();
// For what follows the record but lies outside it, such as a preference: after the save that is under way, else at once.
void Afterwards(std::function<void()> action);

inline bool HasFailed = false;  // the last one didn't reach the disk, as on a full one

inline Event<> AroundWriting;  // just before and just after the record is written: where a test pulls the plug

}
