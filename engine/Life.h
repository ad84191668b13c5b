#pragma once

#include <functional>

#include "engine/data/DateTime.h"

// One run of the program from its start to its end, in a process of its own: what comes after it knows only what it left on the
// disk, as after a crash or an empty battery. Begin none once threads run.
namespace Life {

// Where the next life goes on.
struct Legacy {
    DateTime now;
    int line = 0;
};

// Lives a life and gives what it returned; -1 when it crashed.
int Live(const std::function<int()>& life);

// Ends this process at once: nothing is saved, nobody is told.
[[noreturn]] void End(int result);

// Shared by all lives of this program.
Legacy& Left();

}
