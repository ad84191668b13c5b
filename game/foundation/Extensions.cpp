#include "game/foundation/Extensions.h"

#include <fmt/format.h>
#include <unicode/uchar.h>

#include <cmath>
#include <cstdint>

#include "engine/content/Strings.h"
#include "engine/data/DateTime.h"
#include "game/foundation/Money.h"
#include "game/foundation/ScreenDetails.h"
#include "game/localization/LocalizationData.h"

namespace Extensions {

using LocalizationData::GetLocalizedString;

std::string FormatTimeSpan(TimeSpan timeSpan) {
    const auto pair = [](int first, Localize firstUnit, int second, Localize secondUnit) {
        return fmt::format("{}{} {}{}", first, GetLocalizedString(firstUnit), second, GetLocalizedString(secondUnit));
    };
    const int days = timeSpan.Days(), hours = timeSpan.Hours(), minutes = timeSpan.Minutes(), seconds = timeSpan.Seconds();
    if (days >= 30) return fmt::format("{} {}", days, GetLocalizedString(Localize::TIME_DAYS));
    if (days >= 1) return pair(days, Localize::TIME_DAY, hours, Localize::TIME_HOUR);
    if (hours > 0) return pair(hours, Localize::TIME_HOUR, minutes, Localize::TIME_MINUTE);
    if (minutes < 1) return fmt::format("{}{}", seconds, GetLocalizedString(Localize::TIME_SECOND));
    return pair(minutes, Localize::TIME_MINUTE, seconds, Localize::TIME_SECOND);
}

std::string FormatTimeSpanColon(TimeSpan timeSpan) {
    return fmt::format("{:02}:{:02}:{:02}", timeSpan.Hours(), timeSpan.Minutes(), timeSpan.Seconds());
}

std::string FormatTimeSpanWithLocalizedUnits(TimeSpan timeSpan) {
    std::string text;
    const auto add = [&](int count, Localize one, Localize many) {
        text += fmt::format("{}{:02}{}", text.empty() ? "" : " ", count, GetLocalizedString(count < 2 ? one : many));
    };
    if (timeSpan.Days() > 0) add(timeSpan.Days(), Localize::TIME_DAY, Localize::TIME_DAYS);
    if (timeSpan.Hours() > 0) add(timeSpan.Hours(), Localize::TIME_HOUR, Localize::TIME_HOURS);
    if (timeSpan.Minutes() > 0) add(timeSpan.Minutes(), Localize::TIME_MINUTE, Localize::TIME_MINUTES);
    add(timeSpan.Seconds(), Localize::TIME_SECOND, Localize::TIME_SECONDS);
    return text;
}

std::string FormatDateMMyyyy(const std::string& SignUpDate) {
    const std::optional<DateTime> date = DateTime::Parse(SignUpDate);
    if (!date) return "";
    return (date->GetKind() == DateTime::Kind::Utc ? date->ToLocal() : *date).ToText("MM/yyyy");
}

std::string InPercent(std::string number) {
    if (const size_t point = number.find('.'); point != std::string::npos)
        number.replace(point, 1, Money::GetAppCulture().DecimalSeparator());
    return fmt::format(fmt::runtime(Strings::Find("screen_text/percent")), number);
}

static size_t FirstDigit(const std::string& price) { return price.find_first_of("0123456789"); }

std::string ExtractCurrencyPrefix(const std::string& price) {
    const size_t digit = FirstDigit(price);
    return digit == std::string::npos ? "" : price.substr(0, digit);
}

std::string ApplyCurrencyFont(const std::string& price, const std::string& fontOpen, const std::string& fontClose) {
    const std::string currency = ExtractCurrencyPrefix(price);
    return currency.empty() ? price : fontOpen + currency + fontClose + price.substr(currency.size());
}

std::string TrimTrailingZeroDecimals(const std::string& price) {
    const size_t first = price.find_first_not_of(" \t\r\n");
    if (first == std::string::npos) return "";
    std::string text = price.substr(first, price.find_last_not_of(" \t\r\n") + 1 - first);
    if (text.ends_with(".00") || text.ends_with(",00")) text.resize(text.size() - 3);
    return text;
}

std::string CalculateOriginalPrice(double discountedPrice, int discountPercentage, const Culture& culture) {
    // In millionths, so that 7 less 30% comes from exactly 10
    const std::int64_t price = std::llround(discountedPrice * 1'000'000);
    const bool valid = discountPercentage >= 1 && discountPercentage <= 99;
    const std::int64_t unit = 1'000'000 * (valid ? 100 - discountPercentage : 100);
    if (price * 100 % unit == 0) return Money::Grouped(price * 100 / unit, culture.GroupSeparator());
    const std::int64_t cents = std::llround(price * 10'000.0 / unit);
    return fmt::format("{}{}{:02}", Money::Grouped(cents / 100, culture.GroupSeparator()), culture.DecimalSeparator(),
                       cents % 100);
}

std::string GetCurrentScreenName(const SceneObject& object) {
    for (Ref<SceneObject> at = const_cast<SceneObject&>(object); at; at = at->Parent()) {
        const Ref<ScreenDetails> details = at->Get<ScreenDetails>();
        if (details && !details->GetScreenName().empty()) return details->GetScreenName();
    }
    return "";
}

std::string TrimToMaxLength(const std::string& text, int maxLength) {
    int letters = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        const bool startsLetter = (text[at] & 0xC0) != 0x80;
        if (startsLetter && letters++ >= maxLength) return text.substr(0, at);
    }
    return text;
}

char32_t ValidateChar(char32_t addedChar) {
    return addedChar == ' ' || u_isalpha(addedChar) || u_isdigit(addedChar) ? addedChar : 0;
}

}
