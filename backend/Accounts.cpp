#include "backend/Accounts.h"

#include <stdexcept>

#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Secrets.h"

namespace Backend {

static const Calls tables({}, R"(
    CREATE TABLE IF NOT EXISTS accounts(
        id INTEGER PRIMARY KEY, unique_id TEXT NOT NULL UNIQUE, name TEXT NOT NULL, signed_up INTEGER NOT NULL, app_version TEXT NOT NULL,
        record TEXT NOT NULL, version INTEGER NOT NULL, saved_by TEXT NOT NULL,
        saw_no_ads INTEGER NOT NULL, saw_dynamic INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS doors(
        kind TEXT NOT NULL, name TEXT NOT NULL, account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, PRIMARY KEY(kind, name)) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS doors_of_account ON doors(account);
    CREATE TABLE IF NOT EXISTS sessions(
        token TEXT PRIMARY KEY, account INTEGER REFERENCES accounts ON DELETE SET NULL, device TEXT NOT NULL) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS sessions_of_device ON sessions(device);
    CREATE INDEX IF NOT EXISTS sessions_of_account ON sessions(account);
)");

Account NewAccount(Database& store, int64_t now) {
    Account account;
    account.UniqueId = RandomText(10, "23456789ABCDEFGHJKLMNPQRSTUVWXYZ");
    account.SignedUp = now;
    store.Ask("INSERT INTO accounts VALUES(NULL, ?, '', ?, '', '', 0, '', 0, 0)", {account.UniqueId, now});
    account.Id = store.LastId();
    return account;
}

Account GetAccount(Database& store, int64_t id) {
    auto rows = store.Ask("SELECT * FROM accounts WHERE id = ?", {id});
    if (rows.empty()) throw std::runtime_error("no such account");
    const Database::Row& row = rows.front();
    return {row.Number(0), row.Text(1),   row.Text(2), row.Number(3),      row.Text(4),
            row.Text(5),   row.Number(6), row.Text(7), row.Number(8) != 0, row.Number(9) != 0};
}

std::optional<Account> FindAccount(Database& store, const Door& door) {
    auto rows = store.Ask("SELECT account FROM doors WHERE kind = ? AND name = ?", {door.Kind, door.Name});
    if (rows.empty()) return {};
    return GetAccount(store, rows.front().Number(0));
}

void Save(Database& store, const Account& account) {
    store.Ask(
        "UPDATE accounts SET name = ?, app_version = ?, record = ?, version = ?, saved_by = ?, saw_no_ads = ?, saw_dynamic = ? "
        "WHERE id = ?",
        {account.Name, account.AppVersion, account.Record, account.Version, account.SavedBy, int64_t{account.SawNoAdsOffer},
         int64_t{account.SawDynamicOffer}, account.Id});
}

void AddDoor(Database& store, const Door& door, int64_t account) {
    store.Ask("INSERT OR IGNORE INTO doors VALUES(?, ?, ?)", {door.Kind, door.Name, account});
}

bool HasDoor(Database& store, int64_t account, const std::string& kind) {
    return !store.Ask("SELECT 1 FROM doors WHERE account = ? AND kind = ?", {account, kind}).empty();
}

void DeleteAccount(Database& store, int64_t account) { store.Ask("DELETE FROM accounts WHERE id = ?", {account}); }

std::string OpenSession(Database& store, int64_t account, const std::string& device, const std::string& cameWith) {
    std::string token = NewToken();
    store.Ask("DELETE FROM sessions WHERE device = ? AND token != ?", {device, Fingerprint(cameWith)});
    store.Ask("INSERT INTO sessions VALUES(?, ?, ?)", {Fingerprint(token), account, device});
    return token;
}

void CloseSession(Database& store, const std::string& token) {
    store.Ask("DELETE FROM sessions WHERE token = ?", {Fingerprint(token)});
}

std::optional<Session> FindSession(Database& store, const std::string& token) {
    if (token.empty()) return {};
    auto rows = store.Ask("SELECT account, device FROM sessions WHERE token = ?", {Fingerprint(token)});
    if (rows.empty()) return {};
    return Session{rows.front().Number(0), rows.front().Text(1)};
}

}
