#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/Task.h"

// Content that is downloaded while the game is out: a zip with the same folders as content/, and no code. While the game holds
// it, its names come before the game's own. What is wrong in it is reported and left out.
class Bundle {
public:
    // Unpacks the file (a path for Files) on another thread, the first time, and puts it to use. None when it is no bundle. Who
    // opens one that is in use gets the same.
    static Task<std::shared_ptr<Bundle>> Open(std::string file);
    ~Bundle();  // its names are the game's own again; what was made from it stays
    Bundle(const Bundle&) = delete;

    const std::string& File() const { return file_; }
    std::vector<std::string> Templates() const;  // their names, sorted

    // What is kept on the device, by the address it came from and its version: a path for Files, which Http can download to.
    static std::string FileOf(std::string_view address, int version);
    static bool IsCached(std::string_view address, int version);
    static void Forget(std::string_view address, int version);

private:
    Bundle(std::string file, std::string folder);
    void UnloadTemplates() const;

    std::string file_, folder_;
};
