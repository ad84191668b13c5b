#pragma once

#include <string>

// Names of design events.
namespace Eventdata {

// Of one step in buying a pack: "IAP_PACK_coins_1_Purchase_Success".
inline std::string On_IAPEvents(const std::string& pack, const std::string& event) { return "IAP_PACK_" + pack + "_" + event; }

}
