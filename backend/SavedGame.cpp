#include "backend/SavedGame.h"

#include <algorithm>

#include "backend/Accounts.h"
#include "backend/Call.h"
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

// A device that hasn't heard of what was paid for on another must not take that out of the account: the game hands over what its
// own record lacks (game/playerdata/PaidOrders.h), and remembers as many.
static void KeepPaidOrders(const Json& earlier, Json& record) {
    constexpr size_t MostKept = 50;
    Json* purchases = record.Find("InAppPurchaseData");
    if (!purchases || !purchases->IsObject()) return;
    std::vector<Json> orders = (*purchases)["PaidOrders"].Items();
    const size_t known = orders.size();
    const auto numberOf = [](const Json& order) { return order["TransactionId"].TextView(); };
    for (const Json& order : earlier["InAppPurchaseData"]["PaidOrders"].Items())
        if (std::ranges::find(orders, numberOf(order), numberOf) == orders.end()) orders.push_back(order);
    if (orders.size() == known) return;
    std::ranges::stable_sort(orders, {}, [](const Json& order) { return order["TimestampUnix"].AsLong(); });
    if (orders.size() > MostKept) orders.erase(orders.begin(), orders.end() - MostKept);
    purchases->Set("PaidOrders", Json::List(std::move(orders)));
}

void Take(Account& account, Json record, const std::string& device) {
    if (!account.Record.empty()) KeepPaidOrders(Json::Parse(account.Record), record);
    account.Record = record.Text();
    account.Version++;
    account.SavedBy = device;
    // The first version of the app that the player's record names is the one they started with.
    if (account.AppVersion.empty()) account.AppVersion = record["AppInfo"]["CurrentAppVersion"].AsText();
}

}
