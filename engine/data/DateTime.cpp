#include "engine/data/DateTime.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>

#include "engine/device/Device.h"

namespace {

using namespace std::chrono;

constexpr int64_t UnixEpoch = 621'355'968'000'000'000;
constexpr int64_t KindBits = 62;
constexpr int64_t TicksMask = (int64_t(1) << KindBits) - 1;

year_month_day CalendarOf(int64_t ticks) {
    return year_month_day(sys_days(days(ticks / TimeSpan::TicksPerDay - UnixEpoch / TimeSpan::TicksPerDay)));
}

int64_t TicksOf(year_month_day date) { return sys_days(date).time_since_epoch().count() * TimeSpan::TicksPerDay + UnixEpoch; }

// How far local time is ahead of UTC at a moment given in UTC.
int64_t OffsetAt(int64_t utcTicks) {
    int64_t sinceEpoch = utcTicks - UnixEpoch;
    std::time_t seconds = sinceEpoch / TimeSpan::TicksPerSecond - (sinceEpoch % TimeSpan::TicksPerSecond < 0);
    std::tm local{};
    localtime_r(&seconds, &local);
    return local.tm_gmtoff * TimeSpan::TicksPerSecond;
}

int64_t UtcFromLocal(int64_t localTicks) {
    // In an hour that a change of the clocks skips, the offset after the change counts.
    const int64_t utc = localTicks - OffsetAt(localTicks - OffsetAt(localTicks));
    // One that it repeats is meant the second time as soon as that has come, so that "now" is always now.
    constexpr int64_t span = 2 * TimeSpan::TicksPerHour;
    const int64_t before = OffsetAt(utc - span), after = OffsetAt(utc + span);
    const int64_t first = localTicks - before, second = localTicks - after;
    if (before <= after || OffsetAt(first) != before || OffsetAt(second) != after) return utc;
    return second <= Device::UtcNow().Ticks() ? second : first;
}

std::optional<int> Digits(std::string_view& text, size_t least, size_t most) {
    int value = 0;
    size_t count = 0;
    for (; count < most && count < text.size() && text[count] >= '0' && text[count] <= '9'; ++count)
        value = value * 10 + (text[count] - '0');
    if (count < least) return std::nullopt;
    text.remove_prefix(count);
    return value;
}

bool Skip(std::string_view& text, std::string_view any) {
    if (text.empty() || any.find(text.front()) == std::string_view::npos) return false;
    text.remove_prefix(1);
    return true;
}

// Fractional digits as ticks; digits beyond the seventh are dropped.
std::optional<int64_t> Fraction(std::string_view& text) {
    int64_t ticks = 0;
    int64_t unit = TimeSpan::TicksPerSecond / 10;
    size_t count = 0;
    for (; count < text.size() && text[count] >= '0' && text[count] <= '9'; ++count, unit /= 10)
        ticks += (text[count] - '0') * unit;
    text.remove_prefix(count);
    return count ? std::optional(ticks) : std::nullopt;
}

struct Parts {
    int Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;
    int64_t Fraction = 0;

    std::optional<int64_t> Ticks() const {
        year_month_day date{year(Year), month(static_cast<unsigned>(Month)), day(static_cast<unsigned>(Day))};
        if (!date.ok() || Year < 1 || Year > 9999 || Hour > 23 || Minute > 59 || Second > 59) return std::nullopt;
        return TicksOf(date) + TimeSpan(Hour, Minute, Second).Ticks + Fraction;
    }
};

size_t RunOf(std::string_view pattern, size_t at) {
    size_t end = at;
    while (end < pattern.size() && pattern[end] == pattern[at]) ++end;
    return end - at;
}

}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : kind_(kind) {
    auto value = Parts{year, month, day, hour, minute, second}.Ticks();
    if (!value || hour < 0 || minute < 0 || second < 0)
        throw std::out_of_range(fmt::format("No such date: {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
    ticks_ = *value;
}

DateTime DateTime::UtcNow() { return Device::UtcNow(); }

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    return DateTime(UnixEpoch, Kind::Utc) +
           TimeSpan(std::clamp(seconds, -UnixEpoch / TimeSpan::TicksPerSecond, MaxTicks / TimeSpan::TicksPerSecond) *
                    TimeSpan::TicksPerSecond);
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    constexpr int64_t unit = TimeSpan::TicksPerMillisecond;
    return DateTime(UnixEpoch, Kind::Utc) + TimeSpan(std::clamp(milliseconds, -UnixEpoch / unit, MaxTicks / unit) * unit);
}

std::optional<DateTime> DateTime::FromBinary(int64_t binary) {
    int64_t ticks = binary & TicksMask;
    auto top = static_cast<uint64_t>(binary) >> KindBits;
    Kind kind = top == 0 ? Kind::Unspecified : top == 1 ? Kind::Utc : Kind::Local;
    if (kind == Kind::Local) {
        // Near year 1 the UTC ticks of a local time can be negative; the mask has cut their sign.
        if (ticks > TicksMask - TimeSpan::TicksPerDay) ticks -= TicksMask + 1;
        return DateTime(std::clamp<int64_t>(ticks + OffsetAt(ticks), 0, MaxTicks), Kind::Local);
    }
    if (ticks > MaxTicks) return std::nullopt;
    return DateTime(ticks, kind);
}

int64_t DateTime::ToBinary() const {
    if (kind_ != Kind::Local) return ticks_ | static_cast<int64_t>(kind_) << KindBits;
    return static_cast<int64_t>((static_cast<uint64_t>(UtcFromLocal(ticks_)) & TicksMask) | uint64_t(2) << KindBits);
}

int DateTime::Year() const { return static_cast<int>(CalendarOf(ticks_).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(ticks_).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(ticks_).day())); }

int DateTime::DayOfYear() const {
    return static_cast<int>((ticks_ - TicksOf(CalendarOf(ticks_).year() / January / 1)) / TimeSpan::TicksPerDay) + 1;
}

DayOfWeek DateTime::Weekday() const { return static_cast<DayOfWeek>((ticks_ / TimeSpan::TicksPerDay + 1) % 7); }

DateTime DateTime::ToUtc() const {
    if (kind_ == Kind::Utc) return *this;
    return DateTime(std::clamp<int64_t>(UtcFromLocal(ticks_), 0, MaxTicks), Kind::Utc);
}

DateTime DateTime::ToLocal() const {
    if (kind_ == Kind::Local) return *this;
    return DateTime(std::clamp<int64_t>(ticks_ + OffsetAt(ticks_), 0, MaxTicks), Kind::Local);
}

int64_t DateTime::ToUnixMilliseconds() const {
    int64_t since = ToUtc().ticks_ / TimeSpan::TicksPerMillisecond;
    return since - UnixEpoch / TimeSpan::TicksPerMillisecond;
}

int64_t DateTime::ToUnixSeconds() const {
    return ToUtc().ticks_ / TimeSpan::TicksPerSecond - UnixEpoch / TimeSpan::TicksPerSecond;
}

std::string DateTime::ToText(std::string_view pattern) const {
    std::string text;
    year_month_day date = CalendarOf(ticks_);
    for (size_t at = 0; at < pattern.size();) {
        char letter = pattern[at];
        size_t length = RunOf(pattern, at);
        auto number = [&](int value) { text += fmt::format("{:0{}}", value, length); };
        switch (letter) {
            case 'y': number(length <= 2 ? static_cast<int>(date.year()) % 100 : static_cast<int>(date.year())); break;
            case 'M': number(static_cast<int>(static_cast<unsigned>(date.month()))); break;
            case 'd': number(static_cast<int>(static_cast<unsigned>(date.day()))); break;
            case 'H': number(Hour()); break;
            case 'm': number(Minute()); break;
            case 's': number(Second()); break;
            case 'f': text += fmt::format("{:07}", ticks_ % TimeSpan::TicksPerSecond).substr(0, length); break;
            case '\'': {
                size_t end = std::min(pattern.find('\'', at + 1), pattern.size());
                text += pattern.substr(at + 1, end - at - 1);
                at = end + 1;
                continue;
            }
            default: text.append(length, letter);
        }
        at += length;
    }
    return text;
}

std::string DateTime::ToRoundTrip() const {
    std::string text = ToText("yyyy-MM-ddTHH:mm:ss.fffffff");
    if (kind_ == Kind::Utc) return text + 'Z';
    if (kind_ == Kind::Unspecified) return text;
    int64_t minutes = (ticks_ - UtcFromLocal(ticks_)) / TimeSpan::TicksPerMinute;
    return text + fmt::format("{}{:02}:{:02}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
}

std::string DateTime::ToIso() const {
    std::string text = ToRoundTrip();
    size_t point = text.find('.');
    size_t end = point + 8;
    size_t last = text.find_last_not_of('0', end - 1);
    size_t keep = last == point ? point : last + 1;
    return text.erase(keep, end - keep);
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern, Kind kind) {
    Parts parts;
    for (size_t at = 0; at < pattern.size();) {
        char letter = pattern[at];
        size_t length = RunOf(pattern, at);
        at += length;
        if (letter == 'f') {
            std::string_view digits = text.substr(0, length);
            if (digits.size() < length) return std::nullopt;
            auto fraction = Fraction(digits);
            if (!fraction || !digits.empty()) return std::nullopt;
            parts.Fraction = *fraction;
            text.remove_prefix(length);
            continue;
        }
        int* part = letter == 'y'   ? &parts.Year
                    : letter == 'M' ? &parts.Month
                    : letter == 'd' ? &parts.Day
                    : letter == 'H' ? &parts.Hour
                    : letter == 'm' ? &parts.Minute
                    : letter == 's' ? &parts.Second
                                    : nullptr;
        if (part) {
            auto value = Digits(text, length, std::max<size_t>(length, 2));
            if (!value) return std::nullopt;
            *part = *value;
        } else {
            for (size_t i = 0; i < length; ++i)
                if (!Skip(text, {&letter, 1})) return std::nullopt;
        }
    }
    auto ticks = parts.Ticks();
    if (!ticks || !text.empty()) return std::nullopt;
    return DateTime(*ticks, kind);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    while (Skip(text, " ")) {
    }
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);

    Parts parts;
    auto year = Digits(text, 4, 4);
    if (!year || !Skip(text, "-/")) return std::nullopt;
    auto month = Digits(text, 1, 2);
    if (!month || !Skip(text, "-/")) return std::nullopt;
    auto day = Digits(text, 1, 2);
    if (!day) return std::nullopt;
    parts = {*year, *month, *day};

    if (Skip(text, "Tt ")) {
        auto hour = Digits(text, 1, 2);
        if (!hour || !Skip(text, ":")) return std::nullopt;
        auto minute = Digits(text, 2, 2);
        if (!minute) return std::nullopt;
        parts.Hour = *hour;
        parts.Minute = *minute;
        if (Skip(text, ":")) {
            auto second = Digits(text, 2, 2);
            if (!second) return std::nullopt;
            parts.Second = *second;
            if (Skip(text, ".,")) {
                auto fraction = Fraction(text);
                if (!fraction) return std::nullopt;
                parts.Fraction = *fraction;
            }
        }
    }
    auto ticks = parts.Ticks();
    if (!ticks) return std::nullopt;
    if (text.empty()) return DateTime(*ticks);
    if (Skip(text, "Zz")) return text.empty() ? std::optional(DateTime(*ticks, Kind::Utc)) : std::nullopt;

    bool behind = text.front() == '-';
    if (!Skip(text, "+-")) return std::nullopt;
    auto hours = Digits(text, 2, 2);
    Skip(text, ":");
    auto minutes = text.empty() ? std::optional(0) : Digits(text, 2, 2);
    if (!hours || !minutes || !text.empty()) return std::nullopt;
    TimeSpan offset(*hours, *minutes, 0);
    return (DateTime(*ticks, Kind::Utc) - (behind ? -offset : offset)).ToLocal();
}

DateTime DateTime::AddMonths(int count) const {
    year_month_day date = CalendarOf(ticks_);
    year_month_day moved = date + months(count);
    if (!moved.ok()) moved = moved.year() / moved.month() / last;
    if (static_cast<int>(moved.year()) < 1) return Min.As(kind_);
    if (static_cast<int>(moved.year()) > 9999) return Max.As(kind_);
    return DateTime(TicksOf(moved) + TimeOfDay().Ticks, kind_);
}

DateTime operator+(DateTime time, TimeSpan span) {
    int64_t ticks = 0;
    if (__builtin_add_overflow(time.ticks_, span.Ticks, &ticks)) ticks = span.Ticks < 0 ? 0 : DateTime::MaxTicks;
    return DateTime(std::clamp<int64_t>(ticks, 0, DateTime::MaxTicks), time.kind_);
}
