#pragma once

#include <gtest/gtest.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <string>

// From now on no file of this process can grow beyond this. Without a number there is room again.
inline void FillDisk(rlim_t bytesLeft = RLIM_INFINITY) {
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    limit.rlim_cur = bytesLeft;
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
}

// A disk of that size for all temporary files of this test, which others can fill. Made before anything else; where the system
// doesn't allow that, it isn't there.
class SmallDisk {
public:
    explicit SmallDisk(const std::string& size) {
        const std::string folder = std::filesystem::temp_directory_path();
        const bool isRoot = geteuid() == 0;
        isThere_ = unshare(CLONE_NEWNS | (isRoot ? 0 : CLONE_NEWUSER)) == 0 &&
                   mount("none", "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0 &&
                   mount("tmpfs", folder.c_str(), "tmpfs", 0, ("size=" + size).c_str()) == 0;
    }
    explicit operator bool() const { return isThere_; }

    // Somebody else's file takes all that is left.
    static void Fill() {
        std::ofstream others(std::filesystem::temp_directory_path() / "others", std::ios::binary);
        const std::string page(4096, 'x');
        while (others.write(page.data(), page.size()).flush()) {
        }
    }

private:
    bool isThere_ = false;
};
