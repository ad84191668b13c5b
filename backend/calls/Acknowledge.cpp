#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Gifts.h"
#include "backend/SavedGame.h"
#include "backend/Secrets.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

Json GiftsFor(Database& store, int64_t account) {
    Json gifts = Json::List();
    for (const auto& row : store.Ask("SELECT gift FROM gifts WHERE account = ? ORDER BY rowid", {account}))
        gifts.Add(Json::Parse(row.Text(0)));
    return gifts;
}

void Give(Database& store, int64_t account, const Json& gift) {
    store.Ask("INSERT INTO gifts VALUES(?, ?, ?)", {account, gift["Id"].AsText(), gift.Text()});
}

Json MakeGift(const std::string& rewards, const std::string& header, const std::string& description) {
    Json items = Json::List();
    std::istringstream list(rewards + ",");
    for (std::string item; std::getline(list, item, ',');) {
        const size_t sign = std::min(item.find('='), item.size());
        const char* end = item.data() + item.size();
        int quantity = 0;
        if (sign == 0 || sign == item.size() || std::from_chars(item.data() + sign + 1, end, quantity).ptr != end || quantity < 1)
            throw std::invalid_argument("\"" + item + "\" is no reward; write them as coins=500,undo=2");
        items.Add(Json::Object({{"rewardName", item.substr(0, sign)}, {"rewardQuantity", quantity}}));
    }
    return Json::Object({{"Id", RandomText(12, "0123456789abcdef")},
                         {"IsRewardCollected", false},
                         {"Header", header},
                         {"Description", description},
                         {"Rewards", items}});
}

int GiveToAll(Database& store, const Json& gift) {
    const auto accounts = store.Ask("SELECT id FROM accounts");
    for (const auto& account : accounts) Give(store, account.Number(0), gift);
    return static_cast<int>(accounts.size());
}

static bool Lists(const Json& record, const char* list, const std::string& gift) {
    const std::vector<Json>& gifts = record["ConstantData"][list].Items();
    return std::ranges::find(gifts, Json(gift)) != gifts.end();
}

// From now on the gift is only for a record that hasn't had it, should another device's go on (game/meta/gifts/ServerGifts.h).
// Older versions of the game know nothing of that and would offer it again and again: what they have collected is forgotten.
static void MarkCollected(Call& call, const std::string& id, const Json& record) {
    if (Lists(record, "CollectedGifts", id))
        call.Store.Ask(
            "UPDATE gifts SET gift = json_set(gift, '$.IsRewardCollected', json('true'), "
            "'$.IsForEachRecord', json('true')) WHERE account = ? AND id = ?",
            {call.Player, id});
    else
        call.Store.Ask("DELETE FROM gifts WHERE account = ? AND id = ?", {call.Player, id});
}

// The player has the gift. Their record comes along and is saved unless it is already, or else another device could go on without
// the gift. One that has fallen behind another device's will be replaced, and the gift with it.
static Answer CollectGift(Call& call) {
    const Json body = call.Document();
    const std::string id = body["rewardId"].AsText();
    if (id.empty()) throw Refusal(400, "no rewardId");
    Account account = GetAccount(call.Store, call.Player);
    const Json record = RecordFrom(body["gameData"].AsText());
    const auto level = LevelOf(record);
    if (level && (account.Record.empty() || !Lists(Json::Parse(account.Record), "UnacknowledgedGifts", id))) {
        if (IsAhead(account, *level, call.Device)) throw Refusal(409, "another device has gone on without it");
        Take(call.Store, account, record, call.Device);
        Save(call.Store, account);
    }
    MarkCollected(call, id, record);
    return Success();
}

template <bool Account::* Saw>
static Answer SeeOffer(Call& call) {
    Account account = GetAccount(call.Store, call.Player);
    account.*Saw = true;
    Save(call.Store, account);
    return Success();
}

static const Route routes[] = {
    {"POST", "/users/v2/acknowledgeReward", CollectGift},
    {"POST", "/users/v2/acknowledgeNoAdsOfferSeen", SeeOffer<&Account::SawNoAdsOffer>},
    {"POST", "/users/v2/acknowledgeDynamicVozudOfferSeen", SeeOffer<&Account::SawDynamicOffer>},
};
static const Calls calls(routes, R"(
    CREATE TABLE IF NOT EXISTS gifts(
        account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, id TEXT NOT NULL, gift TEXT NOT NULL, PRIMARY KEY(account, id));
)");

}
