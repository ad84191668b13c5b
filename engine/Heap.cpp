#include "engine/Heap.h"

#include <malloc.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <utility>

#include "engine/time/Workers.h"

// The reserve is smaller than a page of pictures: one that lay there would leave a hole behind.
static constexpr int AtFirst = 8 << 20, Least = 6 << 20, Step = 1 << 20, OwnFrom = 256 << 10, Unit = 4096;
static constexpr int Parts = 3;  // shared by all threads; with one for each, most of it would lie idle
static char* fetched;            // how far it has been used

// So much is free in one piece then. Asking for it costs a fifth of counting what is free.
static void Provide(int bytes) {
    mallopt(M_MMAP_THRESHOLD, bytes + Unit);
    void* volatile room = std::malloc(bytes);  // volatile, or the compiler leaves both out
    std::free(room);
    mallopt(M_MMAP_THRESHOLD, OwnFrom);  // pictures go back to the system at once, in place of leaving holes behind
}

void Heap::Open() {
    mallopt(M_TRIM_THRESHOLD, 1 << 30);  // what the last scene leaves serves the next one
    mallopt(M_TOP_PAD, Step);
    mallopt(M_ARENA_MAX, Parts);
    fetched = static_cast<char*>(sbrk(0));
    Provide(AtFirst);
}

// Asking the system for the memory isn't enough: where the machine itself is simulated, the first use is what takes long.
static void Use(char* from, char* end) {
    for (char* place = from; place < end; place += Unit) {
        char value = *place;  // somebody may be writing there already, so each byte is replaced by itself
        std::atomic_ref(*place).compare_exchange_strong(value, value);
    }
}

void Heap::FetchAhead() {
    static int frame = 0;
    if (++frame % 20 == 0) Provide(Least);
    char* const end = static_cast<char*>(sbrk(0));
    if (end > fetched) Workers::Do([from = std::exchange(fetched, end), end] { Use(from, end); });
}
