#pragma once

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

// From now on no file of this process can grow beyond this. Without a number there is room again.
inline void FillDisk(rlim_t bytesLeft = RLIM_INFINITY) {
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    limit.rlim_cur = bytesLeft;
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
}
