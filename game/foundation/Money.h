#pragma once

#include <cstdint>
#include <string>

#include "game/foundation/Culture.h"

enum class MoneyFormatSeperator { Comma, Space };

// Amounts of coins as the game shows them.
namespace Money {

// How the player's language writes numbers
Culture GetAppCulture();

// For prices: every digit up to 999,999, then 1.23M and 4.56B
std::string ToMoney(int coins, MoneyFormatSeperator seperator);
// For rewards: 1.5K already from a thousand on
std::string ToMoney(int coins, bool IsThousandConversion);

// Every digit, in groups of three
std::string Grouped(std::int64_t amount, const std::string& separator);

}
