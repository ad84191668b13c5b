/*
 * Keeps batches of events on disk, each file one enciphered JSON list. An append reads the list
 * back, adds the new events and writes the whole text again, so its cost grows with the file.
 * Reading turns each stored object into a record with camelCase names: one form for all events of
 * a ".dat", one per kind for a ".json". A damaged list and a failing disk are kept apart, because
 * the first lasts and the second may pass. Two appends to one file must not overlap, or the later
 * write drops the earlier one's events.
 */
#include "game/analytics/sdk/FileSystemManager.h"

#include <cerrno>
#include <charconv>
#include <filesystem>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "game/analytics/sdk/Constants.h"

namespace HM::Tessary::FileSystemManager {

static bool IsPlain(const std::string& path) { return path.ends_with(".json"); }
static bool IsEnciphered(const std::string& path) { return path.ends_with(".dat"); }

// The whole stem must be a number: "1773133200000.dat" gives 1773133200000, while "12a.dat", an
// empty stem or a number too big for int64_t gives 0.
int64_t GetTimestampFromFileName(const std::string& fileName) {
    const std::string stem = std::filesystem::path(fileName).stem();
    int64_t timestamp = 0;
    const auto [end, error] = std::from_chars(stem.data(), stem.data() + stem.size(), timestamp);
    if (error == std::errc() && end == stem.data() + stem.size()) return timestamp;
    Log::Info("In GetTimestampFromFileName, File name is incorrect where fileName {}", fileName);
    return 0;
}

std::vector<std::string> GetAllFilePaths(const std::string& folderPath) try {
    Files::MakeFolder(folderPath);
    // A multimap, since two files can share a key: a ".dat" and a ".json" of the same time, or
    // several misnamed ones, which all get 0 and so come first.
    std::multimap<int64_t, std::string> byAge;
    for (const std::string& name : Files::FilesIn(folderPath))
        if (IsPlain(name) || IsEnciphered(name)) byAge.emplace(GetTimestampFromFileName(name), folderPath + '/' + name);
    std::vector<std::string> paths;
    for (auto& [timestamp, path] : byAge) paths.push_back(std::move(path));
    return paths;
} catch (const std::exception& error) {
    Log::Error("An error occurred: {}", error.what());
    return {};
}

std::optional<FileInfo> GetLatestCreatedFileInfo(const std::string& folderPath) {
    const std::vector<std::string> paths = GetAllFilePaths(folderPath);
    // The paths run from oldest to newest, so the search goes backwards. A ".json" is passed over
    // because nothing may be added to it.
    const auto newest = std::find_if(paths.rbegin(), paths.rend(), IsEnciphered);
    if (newest == paths.rend()) return {};
    // With an error code file_size doesn't throw; on failure Size is the largest uintmax_t.
    std::error_code unknownSize;
    return FileInfo{*newest, std::filesystem::file_size(Files::FullPath(*newest), unknownSize)};
}

static void EncryptStringToFile(const std::string& path, std::string_view text) {
    Files::Write(path, Cipher::Encrypt(text, FromBase64(Constants::File::Key()), FromBase64(Constants::File::Iv())));
}

// The list in the file; nothing when it holds none. Damage in the middle of a file leaves both its ends as they should be, so
// only reading all of it tells.
static std::optional<Json> DecryptFile(const std::string& path) {
    std::optional<Json> list;
    Files::Read(path, [&](const std::string& bytes) {
        try {
            Json read =
                Json::Parse(Cipher::Decrypt(bytes, FromBase64(Constants::File::Key()), FromBase64(Constants::File::Iv())));
            if (read.IsList()) list = std::move(read);
        } catch (const CipherError&) {
        } catch (const BadJson&) {
        }
        // False for bytes that gave no list, whether the cipher, the JSON or the outermost type
        // was wrong. A FileError isn't caught here and reaches the caller.
        return list.has_value();
    });
    return list;
}

static Json StoredForm(const EventBaseParams& event) {
    if (event.type != NameOf(EventType::ECONOMY_EVENT)) return ToDocument(event);
    // The first initializer copies only the IEventBaseParams part of the event; members such as
    // key and uId are left out of the file.
    return ToDocument(
        EconomyEventParams{event, event.transaction, event.currency, event.level, event.attemptNumber, event.properties});
}

// A missing file gives an empty list, an unreadable one gives nothing. If both gave an empty list,
// the next append would overwrite events that are still on the disk.
static std::optional<Json> ListToAddTo(const std::string& path) try {
    return Files::Exists(path) ? DecryptFile(path) : Json::List();
} catch (const FileError&) {
    return {};
}

bool AppendObjectsToBinaryFile(const std::string& filePath, const std::vector<EventBaseParams>& events) {
    std::optional<Json> list = ListToAddTo(filePath);
    if (!list) return false;
    for (const EventBaseParams& event : events) list->Add(StoredForm(event));
    EncryptStringToFile(filePath, list->Text());
    return true;
}

// With exactly the members of that record.
template <class Params>
static Json As(const Json& object) {
    Params event = FromJson<Params>(object);
    // Without this the keys kept from the stored object would be written out again beside the
    // record's own.
    event.KeptKeys.Clear();
    return ToDocument(event, JsonNames::CamelCase);
}

// Null for a kind that has no record.
static Json AsItsKind(const Json& object) {
    // An unknown type name is treated as SERVER_EVENT, which ends in the default case with the
    // other kinds that have no record, such as SESSION_EVENT.
    switch (ByName<EventType>(object["type"].TextView()).value_or(EventType::SERVER_EVENT)) {
        case EventType::ACTIVITY_EVENT: return As<ActivityEventParams>(object);
        case EventType::ECONOMY_EVENT: return As<EconomyEventParams>(object);
        case EventType::SOCIAL_EVENT: return As<SocialEventParams>(object);
        case EventType::INSTALL_ATTRIBUTION_EVENT: return As<InstalAttributesEventParams>(object);
        case EventType::SET_UID_EVENT: return As<SetUIdEventParams>(object);
        case EventType::SET_USER_PROPERTY_EVENT: return As<SetUserPropertyEventParams>(object);
        case EventType::DEVICE_UPDATE_EVENT: return As<DeviceUpdateEventParams>(object);
        default: return {};
    }
}

// BadJson at any point gives up the whole file, including events already converted. FileError
// passes through, so that the caller can keep the file and try again.
std::vector<Json> ReadObjectsFromBinaryFile(const std::string& filePath) try {
    const bool isPlain = IsPlain(filePath);
    const Json list = isPlain ? Json::Parse(Files::Read(filePath).value_or("[]")) : DecryptFile(filePath).value_or(Json::List());
    std::vector<Json> events;
    for (const Json& object : list.Items()) {
        if (!object.IsObject()) continue;
        if (Json event = isPlain ? AsItsKind(object) : As<EventBaseParams>(object); !event.IsNull())
            events.push_back(std::move(event));
    }
    return events;
} catch (const BadJson&) {
    return {};
}

void DeleteFile(const std::string& filePath) {
    if (Files::Exists(filePath) && !Files::Delete(filePath)) Log::Error("Failed to delete the file: {}", std::strerror(errno));
}

}
