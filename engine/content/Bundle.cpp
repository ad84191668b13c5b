/*
 * Brings zipped bundles onto the device, unpacks them and puts them before the game's own content.
 * A download arrives under another name, is checked and unpacked by a worker, and is then renamed
 * to its place, where its presence counts as cached. Opening gives one shared Bundle for each
 * folder; its constructor adds the folder to Content and its destructor takes it out. The maps of
 * bundles in use and of downloads hold weak pointers, so an entry goes stale by itself when its
 * last holder lets go.
 */
#include "engine/content/Bundle.h"

#include <fmt/format.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <set>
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

// Where a file of this name lies in the bundle's folder; nowhere when it doesn't belong into a bundle.
std::string PlaceOf(const std::string& name, const std::string& folder) try {
    const std::string path = Files::Inside(folder, name);
    // What follows the folder and its slash must begin with a known folder: in folder "b",
    // "b/records/x.json" is judged as "records/x.json".
    return Bundle::MayHold(std::string_view(path).substr(folder.size() + 1)) ? path : "";
} catch (const FileError&) {
    return "";
}

// Answers what doesn't belong into a bundle.
Names WriteInto(const std::string& folder, const List<ZipEntry>& entries) {
    uintmax_t bytes = 0;
    // Summed before anything is written, so that a bundle without room fails early. Strangers
    // count too, though they are not written.
    for (const ZipEntry& entry : entries) bytes += entry.Content.size();
    if (!Files::HasRoomFor(bytes)) throw std::runtime_error("the disk is almost full");
    Names strangers;
    fs::create_directories(folder);
    std::set<fs::path> folders{folder};
    for (const auto& [name, content] : entries) {
        const fs::path path = PlaceOf(name, folder);
        if (path.empty()) {
            strangers.push_back(name);
            continue;
        }
        // Walks up until it meets a folder already counted. The bundle's own is in the set from
        // the start, so the walk ends there at the latest: "levels/a/b.json" adds "levels/a" and
        // "levels".
        for (fs::path above = path.parent_path(); folders.insert(above).second;) above = above.parent_path();
        // The bundle's own folder counts as one, so 999 others pass. This comes before they are
        // made on the disk.
        if (folders.size() > Bundle::MostFolders) throw std::runtime_error("it holds more folders than is allowed");
        fs::create_directories(path.parent_path());
        std::ofstream to(path, std::ios::binary);
        // Without the flush, a full disk might show only when the stream closes, and that error
        // would go unseen.
        if (!(to << content).flush()) throw std::runtime_error("there is no room for " + name);
    }
    return strangers;
}

// Unpacks beside the folder first, so that it is there whole or not at all.
Names Unpack(std::string_view archive, const std::string& folder) {
    const List<ZipEntry> entries = Unzip(archive, Bundle::MostBytesUnpacked);
    static std::mutex oneAtATime;  // two may want the same
    std::lock_guard lock(oneAtATime);
    // Who waited for the lock finds the other's folder here. It has no strangers to tell of, since
    // the other call returned them.
    if (fs::exists(folder)) return {};
    const std::string part = folder + ".part";
    try {
        fs::remove_all(part);
        Names strangers = WriteInto(part, entries);
        fs::rename(part, folder);
        return strangers;
    } catch (...) {
        fs::remove_all(part);
        throw;
    }
}

void Report(const std::string& bundle, const Names& strangers) {
    for (const std::string& stranger : strangers) ReportProblem("Bundle " + bundle, stranger + " doesn't belong into one");
}

// The file takes its place last: from then on the bundle counts as cached.
Names TakeIn(const std::string& arrived, const std::string& path, const std::string& sha256) try {
    const std::string archive = Whole(arrived);
    // An empty checksum means that none was given, and the comparison is skipped.
    if (!sha256.empty() && ToHex(Cipher::Sha256(archive)) != sha256) throw std::runtime_error("its checksum is wrong");
    Names strangers = Unpack(archive, path + Unpacked);
    // Should the game end just before this, the unpacked folder has no zip beside it, and
    // DropLeftovers clears it away.
    fs::rename(arrived, path);
    return strangers;
} catch (...) {
    Files::Delete(arrived);
    throw;
}

bool IsInUse(const std::string& file) {
    // The keys of inUse are unpacked folders, hence the suffix. An expired entry means that nobody
    // holds the bundle any more.
    const auto known = inUse.find(Files::FullPath(file) + Unpacked);
    return known != inUse.end() && !known->second.expired();
}

// They leave their places at once; deleting them takes longer than a frame may.
void Discard(const std::vector<fs::path>& paths) {
    // The bin lies in the cache folder itself, so moving into it is a mere rename. If the game
    // ends before the worker has emptied it, DropLeftovers finds it there.
    std::string bin = Files::FullPath(Bundle::CacheFolder) + "/dropped-XXXXXX";
    const bool hasBin = mkdtemp(bin.data()) != nullptr;  // a full disk has no room for one
    std::error_code none;
    for (const fs::path& path : paths)
        if (hasBin)
            fs::rename(path, bin / path.filename(), none);
        else
            fs::remove_all(path, none);
    if (hasBin) Workers::Do([bin, none]() mutable { fs::remove_all(bin, none); });
}

bool Drop(const std::string& file) {
    if (IsInUse(file)) return false;
    Discard({Files::FullPath(file), Files::FullPath(file) + Unpacked});
    // Discard swallows its errors, so only a look at the disk tells whether the file went. One
    // that was never there gives true as well.
    return !Files::Exists(file);
}

Names CachedFiles() {
    Names files;
    // Files that end in ".arrived" or ".unpacked" are passed over, so a download in progress isn't
    // listed.
    for (const std::string& name : Files::FilesIn(Bundle::CacheFolder))
        if (name.ends_with(".zip")) files.push_back(fmt::format("{}/{}", Bundle::CacheFolder, name));
    return files;
}

// The part of the name that all versions of an address share; Download finds the older ones by it.
// The hash keeps slashes and length of the address out of the file name.
std::string StemOf(std::string_view address) {
    return fmt::format("{}/{}-", Bundle::CacheFolder, ToHex(Cipher::Sha256(address)).substr(0, 32));
}

}

bool Bundle::MayHold(std::string_view path) {
    // The known names end in a slash, so neither "records" alone nor "records2/x.json" passes.
    return std::ranges::any_of(Folders, [&](std::string_view known) { return path.starts_with(known); });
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
    // Stays outside the worker's function, because inUse and the roots of Content have no lock.
    co_return Use(folder);
}

std::shared_ptr<Bundle> Bundle::BuiltIn(const std::string& name) try {
    const std::string folder = fs::absolute(Files::Inside("content/built-in", name));
    return fs::is_directory(folder) ? Use(folder) : nullptr;
} catch (const FileError&) {
    return nullptr;
}

std::shared_ptr<Bundle> Bundle::Use(const std::string& folder) {
    // For a new folder this makes an empty entry, which locks to null just like an expired one;
    // both are filled below.
    std::weak_ptr<Bundle>& known = inUse[folder];
    std::shared_ptr<Bundle> bundle = known.lock();
    // The constructor is private, and make_shared couldn't reach it.
    if (!bundle) known = bundle = std::shared_ptr<Bundle>(new Bundle(folder));
    return bundle;
}

Bundle::Bundle(std::string folder) : folder_(std::move(folder)) {
    // The root comes first, so that a template read anew is already found in the bundle.
    Content::AddRoot(folder_);
    UnloadTemplates();
}

Bundle::~Bundle() {
    // The root goes first here too, so that templates read anew come from what remains. The files
    // still lie on the disk, from which UnloadTemplates lists their names.
    Content::RemoveRoot(folder_);
    UnloadTemplates();
}

std::vector<std::string> Bundle::Templates() const { return Content::AllBelow(fs::path(folder_) / "templates", ".xml"); }

std::optional<std::string> Bundle::Record(std::string_view name) const {
    // Reads the bundle's own folder and not through Content, where a later bundle could answer for
    // the same name.
    return Files::Read(Files::Inside(folder_ + "/records", std::string(name) + ".json"));
}

// Templates of these names are read anew when they are needed next.
void Bundle::UnloadTemplates() const {
    for (const std::string& path : Templates()) Templates::Unload(path);
}

// ---- On the device ----

Task<HttpAnswer> Bundle::Download(Source source, HttpRequest request, std::function<void(float)> onProgress) {
    const std::string file = FileOf(source.Address, source.Version), path = Files::FullPath(file);
    // Asks again in each frame. If the other's download fails, its entry expires, the file is
    // still absent, and this call tries for itself. Nothing is awaited from the end of this loop
    // until the new entry is made, so of several who waited only one sends.
    while (!downloads[file].expired()) {
        if (onProgress) onProgress(downloads[file].lock()->Progress());
        co_await NextFrame();
    }
    if (Files::Exists(file)) co_return HttpAnswer{};

    request.Url = source.Address;
    request.ToFile = path + ".arrived";
    // A size from the catalog lowers the limit, but can't raise it: 5000 allows 5000 bytes, while
    // 0 or 200 MB leaves MostBytes.
    request.MostBytes = source.Size > 0 ? std::min<size_t>(source.Size, MostBytes) : MostBytes;
    const auto call = std::make_shared<HttpCall>(Http::Send(request));
    // The coroutine holds the strong pointer until it returns, so others go on waiting through the
    // checking and unpacking.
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
    // Older versions go only once the new one is in place, so a failed download leaves them
    // usable. Drop passes over those in use.
    for (const std::string& other : CachedFiles())
        if (other != file && other.starts_with(StemOf(source.Address))) Drop(other);
    co_return answer;
}

// Version 3 gives the cache folder, 32 hex digits and "-3.zip".
std::string Bundle::FileOf(std::string_view address, int version) { return fmt::format("{}{}.zip", StemOf(address), version); }

bool Bundle::IsCached(std::string_view address, int version) { return Files::Exists(FileOf(address, version)); }

bool Bundle::Forget(std::string_view address, int version) { return Drop(FileOf(address, version)); }

void Bundle::DropLeftovers() {
    std::set<fs::path> cached;
    // Each zip in its place protects itself and its unpacked folder. All else goes, even a file
    // just arriving, which is why no download may be under way.
    for (const std::string& file : CachedFiles()) cached.insert({Files::FullPath(file), Files::FullPath(file) + Unpacked});
    std::vector<fs::path> leftovers;
    std::error_code none;
    // When there is no cache folder yet, the error lands in `none` and the loop has no entries.
    for (const auto& entry : fs::directory_iterator(Files::FullPath(CacheFolder), none))
        if (!cached.contains(entry.path())) leftovers.push_back(entry.path());
    if (!leftovers.empty()) Discard(leftovers);
}
