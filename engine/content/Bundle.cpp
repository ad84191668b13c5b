#include "engine/content/Bundle.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Packing.h"
#include "engine/data/Problem.h"
#include "engine/time/Wait.h"
#include "engine/time/Workers.h"

namespace fs = std::filesystem;

namespace {

constexpr auto Unpacked = ".unpacked";
using Names = std::vector<std::string>;

std::map<std::string, std::weak_ptr<Bundle>> inUse;        // by folder
std::map<std::string, std::weak_ptr<HttpCall>> downloads;  // by file; each lasts until its bundle is in place

std::string Whole(const std::string& file) {
    std::optional<std::string> archive = Files::Read(file);
    if (!archive) throw std::runtime_error("there is no such file");
    return std::move(*archive);
}

// Unpacks beside the folder first, so that it is there whole or not at all. Answers what doesn't belong into a bundle.
Names Unpack(std::string_view archive, const std::string& folder) {
    const List<ZipEntry> entries = Unzip(archive, Bundle::MostBytesUnpacked);
    static std::mutex oneAtATime;  // two may want the same
    std::lock_guard lock(oneAtATime);
    if (fs::exists(folder)) return {};
    Names strangers;
    const std::string part = folder + ".part";
    fs::remove_all(part);
    fs::create_directories(part);
    for (const auto& [name, content] : entries) {
        std::string path;
        if (std::ranges::any_of(Bundle::Folders, [&](std::string_view known) { return name.starts_with(known); })) try {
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
        if (to.flush()) continue;
        fs::remove_all(part);
        throw std::runtime_error("there is no room for " + name);
    }
    fs::rename(part, folder);
    return strangers;
}

void Report(const std::string& bundle, const Names& strangers) {
    for (const std::string& stranger : strangers) ReportProblem("Bundle " + bundle, stranger + " doesn't belong into one");
}

// The file takes its place last: from then on the bundle counts as cached.
Names TakeIn(const std::string& arrived, const std::string& path, const std::string& sha256) try {
    const std::string archive = Whole(arrived);
    if (!sha256.empty() && ToHex(Cipher::Sha256(archive)) != sha256) throw std::runtime_error("its checksum is wrong");
    Names strangers = Unpack(archive, path + Unpacked);
    fs::rename(arrived, path);
    return strangers;
} catch (...) {
    Files::Delete(arrived);
    throw;
}

bool IsInUse(const std::string& file) {
    const auto known = inUse.find(Files::FullPath(file) + Unpacked);
    return known != inUse.end() && !known->second.expired();
}

// The files leave their place at once; deleting them takes longer than a frame may.
bool Drop(const std::string& file) {
    if (IsInUse(file)) return false;
    static int dropped = 0;
    const std::string path = Files::FullPath(file), bin = fmt::format("{}.{}.dropped", path, ++dropped);
    std::error_code none;
    fs::create_directory(bin, none);
    fs::rename(path, bin + "/file", none);
    fs::rename(path + Unpacked, bin + "/folder", none);
    Workers::Do([bin, none]() mutable { fs::remove_all(bin, none); });
    return !Files::Exists(file);
}

Names CachedFiles() {
    Names files;
    for (const std::string& name : Files::FilesIn(Bundle::CacheFolder))
        if (name.ends_with(".zip")) files.push_back(fmt::format("{}/{}", Bundle::CacheFolder, name));
    return files;
}

std::string StemOf(std::string_view address) {
    return fmt::format("{}/{}-", Bundle::CacheFolder, ToHex(Cipher::Sha256(address)).substr(0, 32));
}

}

// ---- In use ----

Task<std::shared_ptr<Bundle>> Bundle::Open(std::string file) {
    const std::string path = Files::FullPath(file), folder = path + Unpacked;
    try {
        if (!fs::exists(folder)) {
            std::function<Names()> unpack = [path, folder] { return Unpack(Whole(path), folder); };
            Report(file, co_await OnWorker(std::move(unpack)));
        }
    } catch (const std::exception& error) {
        ReportProblem("Bundle " + file, error.what());
        co_return nullptr;
    }
    co_return Use(folder);
}

std::shared_ptr<Bundle> Bundle::BuiltIn(const std::string& name) try {
    const std::string folder = fs::absolute(Files::Inside("content/built-in", name));
    return fs::is_directory(folder) ? Use(folder) : nullptr;
} catch (const FileError&) {
    return nullptr;
}

std::shared_ptr<Bundle> Bundle::Use(const std::string& folder) {
    std::weak_ptr<Bundle>& known = inUse[folder];
    std::shared_ptr<Bundle> bundle = known.lock();
    if (!bundle) known = bundle = std::shared_ptr<Bundle>(new Bundle(folder));
    return bundle;
}

Bundle::Bundle(std::string folder) : folder_(std::move(folder)) {
    Content::AddRoot(folder_);
    UnloadTemplates();
}

Bundle::~Bundle() {
    Content::RemoveRoot(folder_);
    UnloadTemplates();
}

std::vector<std::string> Bundle::Templates() const { return Content::AllBelow(fs::path(folder_) / "templates", ".xml"); }

std::optional<std::string> Bundle::Record(std::string_view name) const {
    return Files::Read(Files::Inside(folder_ + "/records", std::string(name) + ".json"));
}

// Templates of these names are read anew when they are needed next.
void Bundle::UnloadTemplates() const {
    for (const std::string& path : Templates()) Templates::Unload(path);
}

// ---- On the device ----

Task<HttpAnswer> Bundle::Download(Source source, HttpRequest request, std::function<void(float)> onProgress) {
    const std::string file = FileOf(source.Address, source.Version), path = Files::FullPath(file);
    while (!downloads[file].expired()) {
        if (onProgress) onProgress(downloads[file].lock()->Progress());
        co_await NextFrame();
    }
    if (Files::Exists(file)) co_return HttpAnswer{};

    request.Url = source.Address;
    request.ToFile = path + ".arrived";
    request.MostBytes = source.Size > 0 ? std::min<size_t>(source.Size, MostBytes) : MostBytes;
    const auto call = std::make_shared<HttpCall>(Http::Send(request));
    downloads[file] = call;
    const HttpAnswer answer = co_await call->Follow(std::move(onProgress));
    if (!answer) co_return answer;

    try {
        std::function<Names()> takeIn = [arrived = request.ToFile, path, sum = source.Sha256] {
            return TakeIn(arrived, path, sum);
        };
        Report(source.Address, co_await OnWorker(std::move(takeIn)));
    } catch (const std::exception& error) {
        co_return HttpAnswer{HttpResult::BadData, answer.Status, "", fmt::format("The bundle is of no use: {}", error.what())};
    }
    for (const std::string& other : CachedFiles())
        if (other != file && other.starts_with(StemOf(source.Address))) Drop(other);
    co_return answer;
}

std::string Bundle::FileOf(std::string_view address, int version) { return fmt::format("{}{}.zip", StemOf(address), version); }

bool Bundle::IsCached(std::string_view address, int version) { return Files::Exists(FileOf(address, version)); }

bool Bundle::Forget(std::string_view address, int version) { return Drop(FileOf(address, version)); }

// Nothing is left to another thread: the caller may go on to delete the whole folder.
void Bundle::ForgetAll() {
    for (const std::string& file : CachedFiles()) {
        if (IsInUse(file)) continue;
        Files::Delete(file);
        Files::DeleteFolder(file + Unpacked);
    }
}
