#pragma once

#include <string>

namespace ServerDataConfig {
struct PaidOrder;
struct ServerData;
}

// What the player has paid for, as each record remembers it. Two devices may play for one account, and only one of their records
// goes on: what was paid for in the other is carried over into that one, once.
namespace PaidOrders {

bool Has(const ServerDataConfig::ServerData& record, const std::string& transactionId);
void Add(ServerDataConfig::ServerData& record, ServerDataConfig::PaidOrder order);

// The home screen hands over anew what `into` lacks, also where the player had used it up: that went with the other record.
void CarryOver(const ServerDataConfig::ServerData& from, ServerDataConfig::ServerData& into);

}
