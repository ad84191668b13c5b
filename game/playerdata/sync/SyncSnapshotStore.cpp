/*
 * Stores the last accepted record and its version in one encrypted file, and reads them back.
 * Saving turns the record into text, wraps it with the version in a second JSON document, encrypts
 * that and writes it as Base64; loading takes the same steps backwards. Both directions need the
 * same KEY and IV.
 */
#include "game/playerdata/sync/SyncSnapshotStore.h"

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

namespace Dozarodev::Sync::SyncSnapshotStore {

void Save(const Json& document, int version) {
    // A null record leaves the earlier file in place; only Delete removes it.
    if (!document.IsNull()) Save(document.Text(), version);
}

void Save(const std::string& text, int version) try {
    if (text.empty()) return;
    Files::WriteIfRoom(GetFullPath(), Encrypt(ToJson(SyncSnapshotPayload{text, version})));
} catch (const std::exception& error) {
    Log::Error("The sync snapshot can't be saved: {}", error.what());
}

std::optional<SyncSnapshotPayload> Load() try {
    std::string secret = Files::Read(GetFullPath()).value_or("");
    if (secret.empty()) return {};
    // The text itself is the fallback, so a file that fails to decrypt is parsed as it stands.
    auto payload = FromJson<SyncSnapshotPayload>(TryDecrypt(secret, secret));
    if (payload.SnapshotJson.empty()) return {};
    return payload;
} catch (const std::exception& error) {
    Log::Warn("The sync snapshot can't be read: {}", error.what());
    return {};
}

Json LoadSnapshotJObject(int& version) try {
    // Cleared first and set only after the record has passed its checks, so a failure leaves 0.
    version = 0;
    auto payload = Load();
    if (!payload) return nullptr;
    Json document = Json::Parse(payload->SnapshotJson);
    // Thrown so that it ends in the same warning and null as text that doesn't parse.
    if (!document.IsObject()) throw BadJson("it is no object");
    version = payload->Version;
    return document;
} catch (const std::exception& error) {
    Log::Warn("The sync snapshot holds no record: {}", error.what());
    return nullptr;
}

void Delete() try { Files::Delete(GetFullPath()); } catch (const std::exception& error) {
    Log::Warn("The sync snapshot can't be deleted: {}", error.what());
}

std::string GetRoot() { return OverrideRootPath.empty() ? Files::Folder() : OverrideRootPath; }
std::string GetFullPath() { return GetRoot() + "/ServerData/ServerData_Snapshot"; }

std::string Encrypt(const std::string& plain) { return plain.empty() ? plain : ToBase64(Cipher::Encrypt(plain, KEY, IV)); }

std::string TryDecrypt(const std::string& secret, const std::string& fallback) try {
    return secret.empty() ? fallback : Cipher::Decrypt(FromBase64(secret), KEY, IV);
} catch (const CipherError&) {
    return fallback;
}

}
