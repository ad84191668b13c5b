/*
 * Runs each life in a forked child and keeps what must outlast it in memory that the parent and
 * its children share. A child ends through _exit, so the parent's exit handlers and static
 * destructors don't run in it.
 */
#include "engine/Life.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <new>

#include "engine/device/Device.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

Life::Legacy& Life::Left() {
    static Legacy& shared =
        *new (mmap(nullptr, sizeof(Legacy), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Legacy;
    return shared;
}

bool Life::Claim(const std::string& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // The lock belongs to the open file, which forked children share, so it holds until the last
    // of them has ended.
    const int file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // Left open. Where the disk knows no locks, the player isn't kept out.
    return flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

void Life::LeaveClocks() {
    Left().now = Device::UtcNow();
    Left().millisecondsSinceBoot = Device::MillisecondsSinceBoot();
}

void Life::End(int result) {
#if __has_feature(address_sanitizer)
    if (__lsan_do_recoverable_leak_check()) result = 1;  // _exit would skip it
#endif
    std::fflush(nullptr);
    _exit(result);
}

int Life::Live(const std::function<int()>& life) {
    // Mapped before the fork; mapped first in the child, the memory would be the child's alone.
    Left();
    // Otherwise the child would inherit unwritten output and write it a second time in End.
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) End(life());
    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) != child || !WIFEXITED(status)) return -1;
    return WEXITSTATUS(status);
}
