#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/JsonDocument.h"

// Keeps the record that the server last took, with the server's number for it, so that the first save after a restart
// can again be a small one. No failure leaves it: a file that can't be read costs one whole save.
namespace Dozarodev::Sync::SyncSnapshotStore {

struct SyncSnapshotPayload {
    std::string SnapshotJson;
    int Version = 0;
    FIELDS(SnapshotJson, Version)
};

inline std::string OverrideRootPath;  // in place of the app's data folder
inline std::string KEY;               // 32 bytes and 16 bytes, given by the host before the first use
inline std::string IV;

void Save(const Json& document, int version);
void Save(const std::string& text, int version);
std::optional<SyncSnapshotPayload> Load();
Json LoadSnapshotJObject(int& version);  // null and 0 when there is none
void Delete();

std::string GetRoot();
std::string GetFullPath();
std::string Encrypt(const std::string& plain);
std::string TryDecrypt(const std::string& secret, const std::string& fallback);

}
