#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/Http.h"
#include "engine/time/Task.h"

// Content that is downloaded while the game is out: a zip with the same folders as content/, records/ for its data, and no code.
// While the game holds it, its names come before the game's own. What is wrong in it is reported and left out.
class Bundle {
public:
    // Unpacks the file (a path for Files) on another thread, the first time, and puts it to use. None when it is no bundle. Who
    // opens one that is in use gets the same.
    static Task<std::shared_ptr<Bundle>> Open(std::string file);
    // One that comes with the game, as the folder content/built-in/NAME. None when there is no such folder.
    static std::shared_ptr<Bundle> BuiltIn(const std::string& name);
    ~Bundle();  // its names are the game's own again; what was made from it stays
    Bundle(const Bundle&) = delete;

    std::vector<std::string> Templates() const;                      // their names, sorted
    std::optional<std::string> Record(std::string_view name) const;  // the text of its own records/NAME.json

    // ---- On the device, by the address it came from and its version ----

    struct Source {
        std::string Address;
        int Version = 0;
        int64_t Size = 0;    // 0 where no catalog tells it
        std::string Sha256;  // in hex; empty likewise
    };
    // Brings it onto the device, unless it is there, and drops its other versions. Only what is whole and sound counts as
    // arrived; all else fails as BadData. Who asks for one that is on its way waits for that. `request` gives time-out and
    // headers, and `onProgress` hears in every frame how far it has come, from 0 to 1.
    static Task<HttpAnswer> Download(Source source, HttpRequest request, std::function<void(float)> onProgress = nullptr);

    static std::string FileOf(std::string_view address, int version);  // a path for Files
    static bool IsCached(std::string_view address, int version);
    static bool Forget(std::string_view address, int version);  // not while it is in use; tells whether it is gone
    static void DropLeftovers();  // of downloads in whose middle the game ended; before the first new one begins

    static constexpr auto CacheFolder = "bundles";
    static constexpr std::string_view Folders[] = {"records/", "templates/", "sprites/", "strings/", "sounds/", "levels/"};
    static bool MayHold(std::string_view path);  // whether it lies in one of these
    // No bundle is larger, so that no server can fill the device.
    static constexpr size_t MostBytes = 128 << 20, MostBytesUnpacked = 256 << 20, MostFolders = 1000;

private:
    explicit Bundle(std::string folder);
    static std::shared_ptr<Bundle> Use(const std::string& folder);
    void UnloadTemplates() const;

    std::string folder_;
};
