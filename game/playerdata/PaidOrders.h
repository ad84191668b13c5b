#pragma once

#include <string>

class Json;
namespace ServerDataConfig {
struct PaidOrder;
struct ServerData;
}

// What the player has paid for. Two devices may play for one account, and only one of their records goes on. Each record lists
// the orders whose contents it has had, and the server all that it has ever heard of: what a record lacks it gets when it is
// taken up.
namespace PaidOrders {

bool Has(const ServerDataConfig::ServerData& record, const std::string& transactionId);
void Add(ServerDataConfig::ServerData& record, ServerDataConfig::PaidOrder order);

// The home screen hands over anew what `into` lacks, also where the player had used it up: that went with the other record.
void CarryOver(const Json& ofAccount, ServerDataConfig::ServerData& into);  // the server's list
void CarryOver(const ServerDataConfig::ServerData& from, ServerDataConfig::ServerData& into);

}
