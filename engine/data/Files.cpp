#include "engine/data/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>

#include "engine/data/Problem.h"

namespace fs = std::filesystem;

namespace {

// "ServerData~" is the last good copy of "ServerData"; "ServerData~7" is one that is still being written.
constexpr char Mark = '~';

std::string& folder = *new std::string(".");  // never freed: the log asks about its disk to the very end

// What was written since the last Flush, with the number of its latest write. The copy beside such a file is left alone: the
// disk surely holds that one.
std::mutex unflushedMutex;
std::map<std::string, int> unflushed;

std::string ParentOf(const std::string& path) { return fs::path(path).parent_path().string(); }

struct FullDisk : FileError {
    using FileError::FileError;
};

[[noreturn]] void Fail(const char* what, const std::string& path) {
    const bool isFull = errno == ENOSPC || errno == EDQUOT;
    const std::string message = fmt::format("{} {}: {}", what, path, std::strerror(errno));
    if (isFull) throw FullDisk(message);
    throw FileError(message);
}

// As on a phone, no other user gets at the app's files: the preferences hold the tokens of its logins.
constexpr mode_t OwnerOnly = 0600;

class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : path_(path), file_(open(path.c_str(), flags | O_CLOEXEC, OwnerOnly)) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (file_ >= 0) close(file_);
    }
    explicit operator bool() const { return file_ >= 0; }

    std::string ReadAll() {
        struct stat about{};
        if (fstat(file_, &about) != 0 || S_ISDIR(about.st_mode)) {
            if (S_ISDIR(about.st_mode)) errno = EISDIR;
            Fail("Can't read", path_);
        }
        std::string content(static_cast<size_t>(about.st_size) + 1, '\0');  // the spare byte shows that this was all
        size_t done = 0;
        while (true) {
            if (done == content.size()) content.resize(done + 4096);
            ssize_t count = read(file_, content.data() + done, content.size() - done);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) Fail("Can't read", path_);
            if (count == 0) break;
            done += static_cast<size_t>(count);
        }
        content.resize(done);
        return content;
    }

    void WriteAll(std::string_view content) {
        while (!content.empty()) {
            ssize_t count = write(file_, content.data(), content.size());
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) Fail("Can't write", path_);
            content.remove_prefix(static_cast<size_t>(count));
        }
    }

    bool Flush() { return fsync(file_) == 0; }

    off_t Size() const { return lseek(file_, 0, SEEK_END); }
    bool Shrink(off_t size) { return ftruncate(file_, size) == 0; }
    // Takes the room itself, not only the length.
    bool Grow(off_t size) { return posix_fallocate(file_, 0, size) == 0; }

private:
    std::string path_;
    int file_;
};

std::optional<std::string> ReadFull(const std::string& path) {
    OpenFile file(path, O_RDONLY);
    if (!file && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
    if (!file) Fail("Can't open", path);
    return file.ReadAll();
}

// Where a disk knows no links. Flushed, as the file that it stands for is about to go.
void CopyOf(const std::string& from, const std::string& to) try {
    OpenFile copy(to, O_WRONLY | O_CREAT | O_TRUNC);
    if (!copy) Fail("Can't create", to);
    copy.WriteAll(ReadFull(from).value_or(""));
    if (!copy.Flush()) Fail("Can't write", to);
} catch (const FileError&) {
    unlink(to.c_str());  // half a copy would only take room
    throw;
}

// ---- The reserve: a file that holds nothing but room ----

constexpr off_t Reserve = 1 << 20;               // many saves of a player who has come far
constexpr uintmax_t LeftForTheRecord = 3 << 20;  // by all that can wait
constexpr off_t Step = 16 << 10;                 // folders and the disk's own notes take some, too
constexpr auto ReserveFile = "/~reserve";

std::mutex reserveMutex;

// False when there is nothing left to give.
bool TakeFromReserve(size_t bytes) {
    std::lock_guard lock(reserveMutex);
    OpenFile reserve(folder + ReserveFile, O_WRONLY);
    const off_t size = reserve ? reserve.Size() : 0;
    return size > 0 && reserve.Shrink(std::max<off_t>(0, size - static_cast<off_t>(bytes)));
}

// On a full disk it takes what it can get.
void FillReserve() {
    std::lock_guard lock(reserveMutex);
    OpenFile reserve(folder + ReserveFile, O_WRONLY | O_CREAT);
    std::error_code unknown;
    const fs::space_info disk = fs::space(folder, unknown);
    if (!reserve || unknown) return;
    const off_t left = static_cast<off_t>(std::min<uintmax_t>(disk.available, Reserve));
    for (off_t size = std::min(Reserve, reserve.Size() + left); size > reserve.Size() && !reserve.Grow(size);) size -= Step;
}

List<std::string> NamesIn(std::string_view path, bool folders) {
    List<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(Files::FullPath(path), error)) {
        std::string name = entry.path().filename().string();
        std::error_code ignored;
        if (entry.is_directory(ignored) == folders && name.find(Mark) == std::string::npos) names.Add(std::move(name));
    }
    std::sort(names.begin(), names.end());
    return names;
}

}

void Files::SetFolder(std::string_view path) {
    folder = fs::absolute(path).lexically_normal().string();
    if (folder.size() > 1 && folder.back() == '/') folder.pop_back();
    ClearAside();
    MakeFolder("");
}

const std::string& Files::Folder() { return folder; }

std::string Files::FullPath(std::string_view path) {
    if (path.starts_with('/')) return std::string(path);
    return path.empty() ? folder : folder + '/' + std::string(path);
}

std::optional<std::string> Files::Read(std::string_view path) { return ReadFull(FullPath(path)); }

std::optional<std::string> Files::Read(std::string_view path, const std::function<bool(const std::string&)>& usable) {
    std::string full = FullPath(path);
    std::optional<std::string> content;
    try {
        content = ReadFull(full);
    } catch (const FileError&) {
        // The disk has a bad place there; the copy lies elsewhere.
    }
    if (content && usable(*content)) return content;
    std::optional<std::string> copy = ReadFull(full + Mark);
    if (!copy || !usable(*copy)) return content ? content : ReadFull(full);
    ReportProblem("Files", fmt::format("{} is {}; its last good copy is used", full, Exists(full) ? "damaged" : "gone"));
    std::error_code ignored;  // the copy is where the next reader looks as well
    fs::rename(full + Mark, full, ignored);
    return copy;
}

static void Replace(const std::string& full, std::string_view content) {
    static std::atomic<int> writes = 0;
    const int number = ++writes;
    std::string beside = full + Mark + std::to_string(number);
    try {
        if (std::lock_guard lock(unflushedMutex); !unflushed.contains(full) && Files::Exists(full)) {
            // The old file stays in its place until the new one takes it. On a full disk, its older copy makes room for that.
            std::string copy = full + Mark;
            unlink(copy.c_str());
            if (link(full.c_str(), copy.c_str()) != 0) CopyOf(full, copy);
        }
        OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC);
        if (!file) Fail("Can't create", beside);
        file.WriteAll(content);

        std::lock_guard lock(unflushedMutex);
        if (rename(beside.c_str(), full.c_str()) != 0) Fail("Can't replace", full);
        unflushed[full] = number;
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
}

void Files::Write(std::string_view path, std::string_view content) {
    const std::string full = FullPath(path);
    bool isFull = false;
    while (true) try {
            MakeFolder(ParentOf(full));
            Replace(full, content);
            if (isFull) FillReserve();  // before somebody else takes what the older file has left
            return;
        } catch (const FullDisk&) {
            isFull = true;
            if (!TakeFromReserve(content.size() + Step)) throw;
        }
}

bool Files::HasRoomFor(uintmax_t bytes) {
    std::error_code unknown;
    const fs::space_info disk = fs::space(folder, unknown);
    return unknown || disk.available >= bytes + LeftForTheRecord;
}

void Files::WriteIfRoom(std::string_view path, std::string_view content) {
    if (!HasRoomFor(content.size())) throw FileError(fmt::format("The disk is almost full: {} has to wait", path));
    Write(path, content);
}

bool Files::TryWrite(std::string_view path, std::string_view content) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> failing;
    try {
        Write(path, content);
        std::lock_guard lock(mutex);
        if (const auto file = failing.find(path); file != failing.end()) failing.erase(file);
        return true;
    } catch (const FileError& error) {
        std::lock_guard lock(mutex);
        if (failing.emplace(path).second) ReportProblem("Files", error.what());
        return false;
    }
}

void Files::Append(std::string_view path, std::string_view content) {
    std::string full = FullPath(path);
    MakeFolder(ParentOf(full));
    OpenFile file(full, O_WRONLY | O_CREAT | O_APPEND);
    if (!file) Fail("Can't open", full);
    file.WriteAll(content);
}

bool Files::Exists(std::string_view path) {
    std::error_code error;
    return fs::is_regular_file(FullPath(path), error);
}

bool Files::FolderExists(std::string_view path) {
    std::error_code error;
    return fs::is_directory(FullPath(path), error);
}

void Files::MakeFolder(std::string_view path) {
    std::error_code error;
    fs::create_directories(FullPath(path), error);
    if (!error) return;
    errno = error.value();
    Fail("Can't make the folder", FullPath(path));
}

bool Files::Delete(std::string_view path) {
    std::string full = FullPath(path);
    std::lock_guard lock(unflushedMutex);
    unflushed.erase(full);
    unlink((full + Mark).c_str());
    return unlink(full.c_str()) == 0;
}

static void ForgetBelow(const std::string& path) {
    std::lock_guard lock(unflushedMutex);
    std::erase_if(unflushed, [&](const auto& file) { return file.first.starts_with(path + '/'); });
}

bool Files::DeleteFolder(std::string_view path) {
    std::string full = FullPath(path);
    ForgetBelow(full);
    std::error_code error;
    auto removed = fs::remove_all(full, error);
    if (error) throw FileError(fmt::format("Can't delete {}: {}", full, error.message()));
    return removed > 0;
}

void Files::PutAllAside() {
    ForgetBelow(folder);
    ClearAside();
    if (rename(folder.c_str(), (folder + Mark).c_str()) != 0) Fail("Can't empty", folder);
    MakeFolder("");
}

void Files::ClearAside() {
    std::error_code ignored;  // the next start tries again
    fs::remove_all(folder + Mark, ignored);
}

List<std::string> Files::FilesIn(std::string_view path) { return NamesIn(path, false); }
List<std::string> Files::FoldersIn(std::string_view path) { return NamesIn(path, true); }

std::string Files::Inside(std::string_view outer, std::string_view name) {
    std::string unified(name);
    std::ranges::replace(unified, '\\', '/');
    fs::path below = fs::path(unified).lexically_normal();
    bool leaves =
        below.empty() || below.is_absolute() || *below.begin() == ".." || below == "." || unified.find('\0') != std::string::npos;
    if (leaves) throw FileError(fmt::format("\"{}\" leads out of its folder", name));
    return std::string(outer) + '/' + below.string();
}

void Files::Flush() {
    std::map<std::string, int> files;
    {
        std::lock_guard lock(unflushedMutex);
        files = unflushed;
    }
    std::set<std::string> folders;
    for (auto file = files.begin(); file != files.end();) {
        OpenFile opened(file->first, O_RDONLY);
        const bool isFlushed = opened && opened.Flush();
        if (isFlushed) folders.insert(ParentOf(file->first));
        file = isFlushed ? std::next(file) : files.erase(file);
    }
    for (const std::string& path : folders)
        if (OpenFile parent(path, O_RDONLY | O_DIRECTORY); parent) parent.Flush();

    {  // What was written again meanwhile still waits for its turn.
        std::lock_guard lock(unflushedMutex);
        for (const auto& flushed : files)
            if (auto file = unflushed.find(flushed.first); file != unflushed.end() && *file == flushed) unflushed.erase(file);
    }
    FillReserve();
}
