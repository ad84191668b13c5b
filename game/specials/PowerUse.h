#pragma once

#include <optional>
#include <string>

// What undo, the wild card and +5 have in common when the player uses one. `from` tells how it was paid.
namespace PowerUse {

void CountForMonthlyPass();

// `card` is the code of the card that it was about, if any.
void Log(const char* power, const std::string& from, std::optional<int> moveNumber, const std::string& card = "");
void LogEconomy(const char* power, const std::string& from, const std::string& currency, int coinsUsed, int totalValue,
                const std::string& card = "");

}
