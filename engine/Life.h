#pragma once

#include <functional>
#include <string>

#include "engine/data/DateTime.h"

// One run of the program from its start to its end, in a process of its own: what comes after it knows only what it left on the
// disk, as after a crash or an empty battery. Begin none once threads run.
namespace Life {

// Where the next life goes on: the device's clocks don't stop in between.
struct Legacy {
    DateTime now{2026, 3, 10, 9, 0, 0, DateTime::Kind::Utc};  // a Tuesday morning
    int64_t millisecondsSinceBoot = 3'600'000;
    int line = 0;            // of a story
    char command[64] = {};   // which the story goes on with, before that line's next
    bool hasMisfit = false;  // a text that didn't fit, which fails the story at its end
};

// Lives a life and gives what it returned; -1 when it crashed.
int Live(const std::function<int()>& life);

// Ends this process at once: nothing is saved, nobody is told.
[[noreturn]] void End(int result);

// Keeps other programs off a folder until this one and its lives have ended, however they end. False when another is there.
bool Claim(const std::string& folder);

// Shared by all lives of this program.
Legacy& Left();
void LeaveClocks();  // as they stand now

}
