#include "game/foundation/Money.h"

#include <fmt/format.h>

#include <cstdlib>

#include "game/localization/LocalizationManager.h"

namespace Money {

// The amount in a larger unit with up to two decimals, a half going to the even digit: 2345678 in millions is 2.35
static std::string InUnits(std::int64_t amount, std::int64_t unit, int decimals, char letter) {
    const std::int64_t scale = decimals == 2 ? 100 : 10;
    const std::int64_t size = std::abs(amount) * scale;
    std::int64_t value = size / unit;
    const std::int64_t rest = size % unit * 2;
    if (rest > unit || (rest == unit && value % 2 == 1)) ++value;

    std::string text = fmt::format("{}{}", amount < 0 && value ? "-" : "", value / scale);
    if (value % scale) {
        text += fmt::format(".{:0{}}", value % scale, decimals);
        text.resize(text.find_last_not_of('0') + 1);
    }
    return text + letter;
}

std::string Grouped(std::int64_t amount, const std::string& separator) {
    std::string digits = std::to_string(amount);
    const int first = amount < 0;
    for (int at = int(digits.size()) - 3; at > first; at -= 3) digits.insert(at, separator);
    return digits;
}

Culture GetAppCulture() {
    return LocalizationManager::Instance ? LocalizationManager::Instance->GetCultureInfo() : Culture::Invariant();
}

// The lengths count a minus sign as well: -50,000 is as long as 500,000.
static size_t Length(int coins) { return std::to_string(coins).size(); }

std::string ToMoney(int coins, MoneyFormatSeperator seperator) {
    const size_t length = Length(coins);
    if (length >= 7 && length <= 9) return InUnits(coins, 1'000'000, 2, 'M');
    if (length >= 10 && length <= 12) return InUnits(coins, 1'000'000'000, 2, 'B');
    return Grouped(coins, seperator == MoneyFormatSeperator::Space ? " " : GetAppCulture().GroupSeparator());
}

std::string ToMoney(int coins, bool) {
    const size_t length = Length(coins);
    if (length >= 4 && length <= 6) return InUnits(coins, 1'000, 1, 'K');
    if (length >= 7 && length <= 9) return InUnits(coins, 1'000'000, 2, 'M');
    if (length >= 10 && length <= 12) return InUnits(coins, 1'000'000'000, 2, 'B');
    return std::to_string(coins);
}

}
