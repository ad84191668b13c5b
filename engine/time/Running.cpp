#include "engine/time/Running.h"

Running Start(Task<> task) { return Running(Routine::Begin(task.Release())); }
