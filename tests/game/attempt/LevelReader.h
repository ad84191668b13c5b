#pragma once

// From now on, compares the interrupted level with what lies on the table, at the end of each frame in which it might be left.
// The test fails in the first one in which a change isn't noted, with the field, what was kept and what was read.
void WatchInterruptedLevel();
