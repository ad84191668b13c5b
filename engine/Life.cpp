#include "engine/Life.h"

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <new>

#include "engine/device/Device.h"

Life::Legacy& Life::Left() {
    static Legacy& shared =
        *new (mmap(nullptr, sizeof(Legacy), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Legacy;
    return shared;
}

void Life::LeaveClocks() {
    Left().now = Device::UtcNow();
    Left().millisecondsSinceBoot = Device::MillisecondsSinceBoot();
}

void Life::End(int result) {
    std::fflush(nullptr);
    _exit(result);
}

int Life::Live(const std::function<int()>& life) {
    Left();
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) End(life());
    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) != child || !WIFEXITED(status)) return -1;
    return WEXITSTATUS(status);
}
