#pragma once

#include <gtest/gtest.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <stdexcept>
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
        const bool isRoot = geteuid() == 0;
        isThere_ = mkdtemp(folder_.data()) && (isRoot ? unshare(CLONE_NEWNS) == 0 : EnterOwnWorld()) &&
                   mount("none", "/", nullptr, MS_REC | MS_PRIVATE, nullptr) == 0 &&
                   mount("tmpfs", folder_.c_str(), "tmpfs", 0, ("size=" + size).c_str()) == 0;
        if (isThere_) setenv("TMPDIR", folder_.c_str(), 1);
    }
    SmallDisk(const SmallDisk&) = delete;
    ~SmallDisk() {
        if (getpid() != maker_) return;  // a game that failed, whose test goes on
        umount2(folder_.c_str(), MNT_DETACH);
        rmdir(folder_.c_str());
    }
    explicit operator bool() const { return isThere_; }

    // Somebody else's file takes all that is left.
    static void Fill() {
        const std::filesystem::path folder = std::filesystem::temp_directory_path();
        if (std::filesystem::space(folder).capacity > 1 << 30) throw std::logic_error("that isn't the small disk");
        std::ofstream others(folder / "others", std::ios::binary);
        const std::string page(4096, 'x');
        while (others.write(page.data(), page.size()).flush()) {
        }
    }

private:
    // Where users may mount something. They have to be known there too, or can't make a file.
    static bool EnterOwnWorld() {
        const std::string user = std::to_string(geteuid()), group = std::to_string(getegid());
        const auto tell = [](const char* file, const std::string& text) {
            return bool(std::ofstream(file) << text << std::flush);
        };
        return unshare(CLONE_NEWNS | CLONE_NEWUSER) == 0 && tell("/proc/self/setgroups", "deny") &&
               tell("/proc/self/uid_map", user + " " + user + " 1") && tell("/proc/self/gid_map", group + " " + group + " 1");
    }

    // A folder of its own: the game itself may lie among the temporary files.
    std::string folder_ = std::filesystem::temp_directory_path() / "dozarodev-disk-XXXXXX";
    bool isThere_ = false;
    const pid_t maker_ = getpid();
};
