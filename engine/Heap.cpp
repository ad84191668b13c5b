#include "engine/Heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "engine/time/Workers.h"

static constexpr int Step = 8 << 20, AtFirst = 24 << 20;
static char* fetched;  // how far it has been used

void Heap::Open() {
    mallopt(M_TRIM_THRESHOLD, 1 << 30);  // what the last scene leaves serves the next one
    mallopt(M_TOP_PAD, AtFirst);
    fetched = static_cast<char*>(sbrk(0));
    std::free(std::malloc(200000));  // which makes it grow
    mallopt(M_TOP_PAD, Step);
}

void Heap::FetchAhead() {
    char* const end = static_cast<char*>(sbrk(0));
    if (end <= fetched) return;
    Workers::Do([from = fetched, end] {
        constexpr ptrdiff_t atOnce = 256 << 10;  // or who needs more memory meanwhile would wait
        for (char* place = from; place < end; place += atOnce)
            madvise(place, size_t(std::min(end - place, atOnce)), MADV_POPULATE_WRITE);
    });
    fetched = end;
}
