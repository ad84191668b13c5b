#pragma once

// A new player goes from one level straight into the next, and sees the home screen later.
namespace SkipHome {

bool IsDue();
// What the home screen would have done: gives the last level's reward, and reports the start of the next one.
void MakeUpForIt();

}
