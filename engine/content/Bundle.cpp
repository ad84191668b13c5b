#include "engine/content/Bundle.h"

#include <fmt/format.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Packing.h"
#include "engine/data/Problem.h"
#include "engine/time/Workers.h"

namespace fs = std::filesystem;

namespace {

constexpr std::array Folders{"templates/", "sprites/", "strings/", "sounds/", "levels/"};

// Unpacks beside the folder first, so that it is there whole or not at all. Answers what doesn't belong into a bundle.
std::vector<std::string> Unpack(const std::string& file, const std::string& folder) {
    const std::optional<std::string> archive = Files::Read(file);
    if (!archive) throw std::runtime_error("there is no such file");
    std::vector<std::string> strangers;
    const std::string part = folder + ".part";
    fs::remove_all(part);
    fs::create_directories(part);
    for (const auto& [name, content] : Unzip(*archive)) {
        std::string path;
        if (std::any_of(Folders.begin(), Folders.end(), [&](const char* known) { return name.starts_with(known); })) try {
                path = Files::Inside(part, name);
            } catch (const FileError&) {
            }
        if (path.empty()) {
            strangers.push_back(name);
            continue;
        }
        fs::create_directories(fs::path(path).parent_path());
        std::ofstream to(path, std::ios::binary);
        to << content;
        if (!to.flush()) throw std::runtime_error("there is no room for " + name);
    }
    fs::rename(part, folder);
    return strangers;
}

std::map<std::string, std::weak_ptr<Bundle>> inUse;  // by folder

std::string FullPath(const std::string& file) { return file.starts_with('/') ? file : Files::Folder() + "/" + file; }

}

Task<std::shared_ptr<Bundle>> Bundle::Open(std::string file) {
    const std::string path = FullPath(file), folder = path + ".unpacked";
    try {
        if (!fs::exists(folder)) {
            std::function<std::vector<std::string>()> unpack = [path, folder] { return Unpack(path, folder); };
            for (const std::string& stranger : co_await OnWorker(std::move(unpack)))
                ReportProblem("Bundle " + file, stranger + " doesn't belong into one");
        }
    } catch (const std::exception& error) {
        ReportProblem("Bundle " + file, error.what());
        co_return nullptr;
    }
    std::weak_ptr<Bundle>& known = inUse[folder];
    std::shared_ptr<Bundle> bundle = known.lock();
    if (!bundle) known = bundle = std::shared_ptr<Bundle>(new Bundle(std::move(file), folder));
    co_return bundle;
}

Bundle::Bundle(std::string file, std::string folder) : file_(std::move(file)), folder_(std::move(folder)) {
    Content::AddRoot(folder_);
    UnloadTemplates();
}

Bundle::~Bundle() {
    Content::RemoveRoot(folder_);
    UnloadTemplates();
}

std::vector<std::string> Bundle::Templates() const { return Content::AllBelow(fs::path(folder_) / "templates", ".xml"); }

// Templates of these names are read anew when they are needed next.
void Bundle::UnloadTemplates() const {
    for (const std::string& path : Templates()) Templates::Unload(path);
}

std::string Bundle::FileOf(std::string_view address, int version) {
    return fmt::format("bundles/{}-{}.zip", ToHex(Cipher::Sha256(address)).substr(0, 32), version);
}

bool Bundle::IsCached(std::string_view address, int version) { return Files::Exists(FileOf(address, version)); }

void Bundle::Forget(std::string_view address, int version) {
    const std::string file = FileOf(address, version);
    Files::Delete(file);
    Files::DeleteFolder(file + ".unpacked");
}
