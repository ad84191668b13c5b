#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Backend {

class Database;

// A player as the server knows them. Devices and social accounts are the doors to it; several may lead to one.
struct Account {
    int64_t Id = 0;
    std::string UniqueId;    // shown to the player and to others
    std::string Name;        // "" until the game tells it
    int64_t SignedUp = 0;    // Unix milliseconds
    std::string AppVersion;  // the one they started with; "" while unknown
    std::string Record;      // the saved game; "" before the first
    int64_t Version = 0;     // counts the saves
    std::string SavedBy;     // the device that made the last one
    bool SawNoAdsOffer = false;
    bool SawDynamicOffer = false;
};

struct Session {
    int64_t Player = 0;  // 0: the account was deleted, and this device hasn't been told yet
    std::string Device;
};

struct Door {
    std::string Kind;  // "guest", "gmail", "FB" or "apple"
    std::string Name;  // the device's id, or the one of the social account
};

Account NewAccount(Database& store, int64_t now);
Account GetAccount(Database& store, int64_t id);
std::optional<Account> FindAccount(Database& store, const Door& door);
void Save(Database& store, const Account& account);
void AddDoor(Database& store, const Door& door, int64_t account);
bool HasDoor(Database& store, int64_t account, const std::string& kind);

// Takes with it all that the player ever saved.
void DeleteAccount(Database& store, int64_t account);

// Gives the login token. The device's older ones end, except the one it came with: the answer may get lost on its way.
std::string OpenSession(Database& store, int64_t account, const std::string& device, const std::string& cameWith);
void CloseSession(Database& store, const std::string& token);
std::optional<Session> FindSession(Database& store, const std::string& token);

}
