#pragma once

#include <span>

// Runs each test and each story in a process of its own, as many at once as there are cores (or JOBS), and tells what the failed
// ones printed. A test's process is a copy of this one, since starting the program anew takes longer than most tests do.
// The options are those of ./test. Gives the result for the program's end.
int RunEach(std::span<char*> options);
