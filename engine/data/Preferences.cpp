#include "engine/data/Preferences.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>
#include <zlib.h>

#include <charconv>
#include <map>
#include <mutex>
#include <variant>

#include "engine/data/Files.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/JsonText.h"
#include "engine/data/Problem.h"

// The file is a journal: each change adds one line, with a checksum in front, so that damage costs only the lines it hits.
//     5c0f3a91 ["coins",12]       a value; text and fractions are written as JSON writes them
//     9b1d20e4 ["coins"]          deleted
//     0a77e1c2 []                 all deleted
namespace {

using Value = std::variant<int, float, std::string>;

std::recursive_mutex mutex;
std::map<std::string, Value, std::less<>> values;
std::string path;
int file = -1;
bool isComplete = true;   // the journal; false after the disk was full
bool isTogether = false;  // the changes of a Together are under way

uint32_t Checksum(std::string_view text) {
    return static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size())));
}

std::string Line(std::string_view entry) { return fmt::format("{:08x} {}\n", Checksum(entry), entry); }

std::string Line(std::string_view key, const Value& value) {
    std::string entry = "[";
    AppendQuoted(entry, key);
    entry += ',';
    if (auto* whole = std::get_if<int>(&value))
        AppendNumber(entry, static_cast<int64_t>(*whole));
    else if (auto* fraction = std::get_if<float>(&value))
        AppendNumber(entry, *fraction);
    else
        AppendQuoted(entry, std::get<std::string>(value));
    return Line(entry + ']');
}

// Takes one line of the journal; false when it is damaged.
bool Take(std::string_view line) {
    uint32_t checksum = 0;
    if (line.size() < 11 || std::from_chars(line.data(), line.data() + 8, checksum, 16).ptr != line.data() + 8) return false;
    std::string_view text = line.substr(9);
    if (Checksum(text) != checksum) return false;
    Json entry = Json::Parse(text);
    if (entry.Count() == 0) {
        values.clear();
        return true;
    }
    std::string key = entry[0].AsText();
    const Json& value = entry[1];
    if (entry.Count() == 1)
        values.erase(key);
    else if (value.GetKind() == Json::Kind::Whole)
        values[key] = value.AsInt();
    else if (value.GetKind() == Json::Kind::Fraction)
        values[key] = static_cast<float>(value.AsDouble());
    else
        values[key] = value.AsText();
    return true;
}

void OpenJournal() {
    Files::Append(path, "");
    if (file >= 0) close(file);
    std::string full = Files::FullPath(path);
    file = open(full.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    if (file < 0) throw FileError(fmt::format("Can't open {}", full));
}

void WriteAnew() {
    std::string compact;
    for (const auto& [key, value] : values) compact += Line(key, value);
    Files::Write(path, compact);
}

// On a full disk the old journal stays, until a later change finds room.
void Renew() try {
    WriteAnew();
    OpenJournal();
    isComplete = true;
} catch (const std::exception& problem) {
    if (isComplete) ReportProblem("Preferences", problem.what());
    isComplete = false;
}

// Adds a change that `values` holds already.
void Write(std::string_view line) {
    if (file < 0 || isTogether) return;
    // A line cut short would spoil the next one, and nobody would set the missing values again.
    const bool isAdded = isComplete && write(file, line.data(), line.size()) == static_cast<ssize_t>(line.size());
    if (!isAdded) Renew();
}

void Set(std::string_view key, Value value) {
    std::lock_guard lock(mutex);
    auto found = values.find(key);
    if (found != values.end() && found->second == value) return;
    const std::string line = Line(key, value);
    if (found != values.end())
        found->second = std::move(value);
    else
        values.emplace(key, std::move(value));
    Write(line);
}

template <class T>
T Get(std::string_view key, T otherwise) {
    std::lock_guard lock(mutex);
    auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : std::move(otherwise);
}

}

int Preferences::GetInt(std::string_view key, int otherwise) { return Get(key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) { return Get(key, otherwise); }
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) { return Get(key, std::string(otherwise)); }

bool Preferences::Has(std::string_view key) {
    std::lock_guard lock(mutex);
    return values.find(key) != values.end();
}

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

void Preferences::Delete(std::string_view key) {
    std::lock_guard lock(mutex);
    auto found = values.find(key);
    if (found == values.end()) return;
    std::string entry = "[";
    AppendQuoted(entry, key);
    values.erase(found);
    Write(Line(entry + ']'));
}

void Preferences::DeleteAll() {
    std::lock_guard lock(mutex);
    if (values.empty()) return;
    values.clear();
    Write(Line("[]"));
}

void Preferences::Together(const std::function<void()>& changes) {
    std::lock_guard lock(mutex);
    if (isTogether) return changes();
    struct Writing {
        Writing() { isTogether = true; }
        ~Writing() {
            isTogether = false;
            if (file >= 0) Renew();
        }
    } afterwards;
    changes();
}

void Preferences::Save() {
    std::lock_guard lock(mutex);
    if (!isComplete) Write("");
    if (file >= 0) fdatasync(file);
}

void Preferences::Open(std::string_view from) {
    std::lock_guard lock(mutex);
    if (file >= 0) close(std::exchange(file, -1));
    values.clear();
    path = from;

    std::string journal = Files::Read(path).value_or("");
    // The program was ended while it wrote the last line: that change never was, and nothing is damaged.
    const size_t written = journal.rfind('\n') + 1;
    const bool isCutShort = written < journal.size();
    journal.resize(written);

    size_t lines = 0;
    size_t damaged = 0;
    for (size_t start = 0; start < journal.size(); ++lines) {
        const size_t end = journal.find('\n', start);
        if (!Take(std::string_view(journal).substr(start, end - start))) ++damaged;
        start = end + 1;
    }
    if (damaged) ReportProblem("Preferences", fmt::format("{} of {} entries of {} are damaged and lost", damaged, lines, path));

    isComplete = true;
    OpenJournal();
    // Values that changed often leave a long trail, and a line that was cut short would spoil the next one.
    if (damaged || isCutShort || lines > 2 * values.size() + 100) Renew();
}
