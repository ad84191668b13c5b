#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Gifts.h"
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

// The player has the gift: it isn't offered again. Their record comes along, but the next save brings it anyway, with its
// version.
static Answer CollectGift(Call& call) {
    std::string id = call.Document()["rewardId"].AsText();
    if (id.empty()) throw Refusal(400, "no rewardId");
    call.Store.Ask("DELETE FROM gifts WHERE account = ? AND id = ?", {call.Player, id});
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
