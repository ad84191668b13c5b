#include "game/store/PackTexts.h"

#include <fmt/format.h>

#include "game/experiments/StorePack.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/TimeFormatHelper.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardHelper.h"

using LocalizationData::GetLocalizedString;

namespace PackTexts {

static constexpr auto Digits = "0123456789";

static std::string Styled(const std::string& price) {
    return Extensions::ApplyCurrencyFont(price, R"(<font="TiltWarp-Regular SDF" material="TiltWarp-Regular GREEN">)", "</font>");
}

// Some devices write the rupee as its code, in front or behind.
static std::string WithRupeeSign(const std::string& price) {
    const size_t first = price.find_first_of(Digits), last = price.find_last_of(Digits);
    return price.find("INR") == price.npos || first == price.npos ? price : "₹" + price.substr(first, last + 1 - first);
}

static std::string StorePrice(const Purchases::Product* product, const std::string& fallback) {
    return product && !product->PriceText.empty() ? product->PriceText : fallback;
}

static std::string PlainPrice(const Purchases::Product* product, const std::string& fallback) {
    return Extensions::TrimTrailingZeroDecimals(WithRupeeSign(StorePrice(product, fallback)));
}

// Another amount in the currency of `price`, be that written in front or behind
static std::string InCurrencyOf(const std::string& price, const std::string& amount) {
    const size_t lastDigit = price.find_last_of(Digits);
    return Extensions::ExtractCurrencyPrefix(price) + amount + (lastDigit == price.npos ? "" : price.substr(lastDigit + 1));
}

// A separator is a decimal one when at most two digits follow it.
static size_t DecimalsOf(const std::string& price) {
    const size_t lastDigit = price.find_last_of(Digits), separator = price.find_last_of(".,", lastDigit);
    const size_t digits = separator == price.npos ? 0 : lastDigit - separator;
    return digits <= 2 ? digits : 0;
}

static double AmountOf(const std::string& price) {
    double amount = 0;
    for (const char letter : price)
        if (letter >= '0' && letter <= '9') amount = amount * 10 + (letter - '0');
    const size_t decimals = DecimalsOf(price);
    return decimals == 2 ? amount / 100 : decimals == 1 ? amount / 10 : amount;
}

// The store writes by the device's language, and the player may have chosen another one for the game.
static Culture CultureOf(const std::string& price) {
    const Culture own = Money::GetAppCulture();
    const size_t decimals = DecimalsOf(price);
    if (decimals == 0 || price.substr(price.find_last_of(Digits) - decimals, 1) == own.DecimalSeparator()) return own;
    return own.DecimalSeparator() == "," ? Culture::Invariant() : Culture{"de-DE"};
}

std::string Title(const StorePack& pack) {
    const std::optional<int> key = NamesOfEnum(Localize{}).ValueOf(pack.LocalizationKey);
    return key ? GetLocalizedString(static_cast<Localize>(*key)) : pack.name;
}

std::string Discount(const StorePack& pack) {
    return fmt::format(fmt::runtime(GetLocalizedString(Localize::TEXT_TAG_OFF)), pack.discount);
}

std::string Price(const Purchases::Product* product, const std::string& fallback) {
    return Styled(PlainPrice(product, fallback));
}

std::string OldPrice(const Purchases::Product* product, const StorePack& pack) {
    const std::string price = PlainPrice(product, pack.price);
    const double amount = product ? product->Price : AmountOf(price);
    std::string old = Extensions::CalculateOriginalPrice(amount, pack.discount, CultureOf(StorePrice(product, pack.price)));
    const bool hasCents = !product || product->PriceText.empty() || DecimalsOf(product->PriceText) > 0;  // the yen has none
    if (!hasCents && DecimalsOf(old) > 0) old.resize(old.size() - DecimalsOf(old) - 1);
    return Styled(InCurrencyOf(price, old));
}

std::string Doubled(const std::string& price) { return InCurrencyOf(price, fmt::format("{:.2f}", 2 * AmountOf(price))); }

std::string Count(const PackItem& item, Coins coins) {
    if (RewardHelper::IsTimedReward(item.name))
        return item.duration < 1 ? GetLocalizedString(Localize::STORE_PACK_TEXT_NO_ADS)
                                 : TimeFormatHelper::ToTimeText(item.duration);
    if (!RewardHelper::IsRewardTypeCoin(item.name)) return fmt::format("x{}", item.quantity);
    return coins == Coins::Short ? Money::ToMoney(item.quantity, true)
                                 : Money::ToMoney(item.quantity, MoneyFormatSeperator::Comma);
}

}
