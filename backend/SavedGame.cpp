#include "backend/SavedGame.h"

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

Json RecordFrom(const std::string& gameData) try { return Json::Parse(gameData); } catch (const BadJson&) {
    throw Refusal(400, "gameData can't be read");
}

std::optional<int64_t> LevelOf(const Json& record) {
    const Json& level = record["ConstantData"]["CurrentLevelIndex"];
    int64_t value;
    if (level.GetKind() != Json::Kind::Whole || !level.Get(value) || value < 0) return {};
    return value;
}

bool IsAhead(const Account& account, int64_t level, const std::string& device) {
    if (account.Record.empty()) return false;
    int64_t reached = LevelOf(Json::Parse(account.Record)).value_or(0);
    return level < reached || (level == reached && device != account.SavedBy);
}

void Take(Database& store, Account& account, const Json& record, const std::string& device) {
    KeepPaidOrders(store, account, record);
    account.Record = record.Text();
    account.Version++;
    account.SavedBy = device;
    // The first version of the app that the player's record names is the one they started with.
    if (account.AppVersion.empty()) account.AppVersion = record["AppInfo"]["CurrentAppVersion"].AsText();
}

void KeepPaidOrders(Database& store, const Account& account, const Json& record) {
    for (const Json& order : record["InAppPurchaseData"]["PaidOrders"].Items())
        if (const std::string id = order["TransactionId"].AsText(); !id.empty())
            store.Ask("INSERT OR IGNORE INTO paid_orders VALUES(?, ?, ?)", {account.Id, id, order.Text()});
}

Json PaidOrdersOf(Database& store, const Account& account) {
    Json orders = Json::List();
    for (const auto& row : store.Ask("SELECT paid_order FROM paid_orders WHERE account = ? ORDER BY rowid", {account.Id}))
        orders.Add(Json::Parse(row.Text(0)));
    return orders;
}

static const Calls tables({}, R"(
    CREATE TABLE IF NOT EXISTS paid_orders(
        account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, id TEXT NOT NULL, paid_order TEXT NOT NULL,
        PRIMARY KEY(account, id));
)");

}
