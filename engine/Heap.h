#pragma once

// The memory of everything that is no picture. To use some for the first time holds a program up, on some machines for long:
// other threads do that ahead of the frames.
namespace Heap {

void Open();
void FetchAhead();  // in each frame

}
