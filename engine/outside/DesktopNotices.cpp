/*
 * Shows reminders on a Linux desktop through libnotify, which is opened at run time, so the
 * program also starts where it isn't installed. LookForService loads it and asks for the service
 * in the ordered queue of Workers, and Show does nothing until that has set areShown. Calls into
 * the library are made only from that queue.
 */
#include "engine/outside/DesktopNotices.h"

#include <dlfcn.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <type_traits>

#include "engine/data/Log.h"
#include "engine/time/Workers.h"

namespace {

// What is used of libnotify. Answers of 0 mean that it didn't work.
struct Library {
    int (*Init)(const char* program) = nullptr;
    int (*ServerInfo)(char** name, char** vendor, char** version, char** protocol) = nullptr;
    void* (*New)(const char* title, const char* text, const char* icon) = nullptr;
    int (*Show)(void* notice, void** error) = nullptr;

    bool Load() {
        void* file = dlopen("libnotify.so.4", RTLD_NOW | RTLD_LOCAL);
        // The cast takes its type from the pointer passed in, so the declarations above have to
        // match the C functions exactly; the compiler can't check them.
        const auto find = [file](auto& function, const char* name) {
            function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(dlsym(file, name));
            return function != nullptr;
        };
        return file && find(Init, "notify_init") && find(ServerInfo, "notify_get_server_info") &&
               find(New, "notify_notification_new") && find(Show, "notify_notification_show");
    }
};

Library library;  // of the one thread that works in order
// Atomic, because it is written in the queue and read by the callers of Show and AreShown.
std::atomic<bool> areShown = false;

bool HasSessionBus() {
    if (const char* address = std::getenv("DBUS_SESSION_BUS_ADDRESS"); address && *address) return true;
    const char* folder = std::getenv("XDG_RUNTIME_DIR");
    return folder && std::filesystem::exists(std::filesystem::path(folder) / "bus");
}

}

void DesktopNotices::LookForService() {
    if (!HasSessionBus()) return;
    Workers::DoInOrder([] {
        // These strings belong to the caller, who must free them; any left null by a failed step
        // can be passed to free as well.
        char* about[4] = {};
        // The order matters: Init can be called only once Load has found it, and its success
        // doesn't prove that a service is running, so the server is asked too.
        areShown = library.Load() && library.Init("Solitaire Dozarodev") &&
                   library.ServerInfo(&about[0], &about[1], &about[2], &about[3]);
        for (char* text : about) std::free(text);
        Log::Info("The desktop {} reminders", areShown ? "shows" : "has no service for");
    });
}

bool DesktopNotices::AreShown() { return areShown; }

void DesktopNotices::Show(std::string title, std::string text, std::string picture) {
    if (!areShown) return;
    // Made absolute because the service is another process, with a working folder of its own.
    const std::string icon = std::filesystem::absolute("content/sprites/reminders/" + picture + ".svg");
    Workers::DoInOrder([title = std::move(title), text = std::move(text), icon] {
        void* notice = library.New(title.c_str(), text.c_str(), icon.c_str());
        if (!library.Show(notice, nullptr)) Log::Info("The desktop didn't show a reminder");
    });
}
