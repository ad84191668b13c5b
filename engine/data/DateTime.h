#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/TimeSpan.h"

// A day of the week as calendars of the game count them, from Sunday.
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date and time of day: ticks of 100 ns since the year 1 and whether they are meant as UTC, as the player's local time or
// neither. Comparing and subtracting look at the ticks alone: bring both to one kind first.
class DateTime {
public:
    enum class Kind : uint8_t { Unspecified, Utc, Local };

    constexpr DateTime() = default;  // 0001-01-01 00:00, "no time"
    constexpr explicit DateTime(int64_t ticks, Kind kind = Kind::Unspecified) : ticks_(ticks), kind_(kind) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);

    // The device's clock.
    static DateTime UtcNow();
    static DateTime Now();
    static DateTime Today() { return Now().Date(); }

    static DateTime FromUnixSeconds(int64_t seconds);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);
    // The whole value in one number, as saved files hold it: the kind in the two top bits, a local time as its UTC ticks.
    // A number that is no date gives an empty answer.
    static std::optional<DateTime> FromBinary(int64_t binary);
    // Reads exactly this pattern (see ToText), or nothing.
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern, Kind kind = Kind::Unspecified);
    // Reads ISO 8601 and the forms near it: a date, with or without time, fraction and zone; "Z" gives UTC, an offset local time.
    static std::optional<DateTime> Parse(std::string_view text);

    static const DateTime Min;
    static const DateTime Max;

    constexpr int64_t Ticks() const { return ticks_; }
    constexpr Kind GetKind() const { return kind_; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    DayOfWeek Weekday() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return DateTime(ticks_ - TimeOfDay().Ticks, kind_); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks_ % TimeSpan::TicksPerDay); }

    // An unspecified time is taken as local by ToUtc and as UTC by ToLocal.
    DateTime ToUtc() const;
    DateTime ToLocal() const;
    constexpr DateTime As(Kind other) const { return DateTime(ticks_, other); }

    int64_t ToUnixSeconds() const;
    int64_t ToUnixMilliseconds() const;
    int64_t ToBinary() const;
    // yyyy MM dd HH mm ss fff in any arrangement, such as "yyyy-MM-dd HH:mm:ss"; other letters in quotes.
    std::string ToText(std::string_view pattern) const;
    // ISO 8601 with seven fractional digits and the zone: reading it back gives the same value.
    std::string ToRoundTrip() const;
    // ISO 8601 as JSON documents hold it: only the fractional digits that are needed.
    std::string ToIso() const;

    // The results stop at Min and Max.
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMilliseconds(double milliseconds) const { return *this + TimeSpan::FromMilliseconds(milliseconds); }
    DateTime AddMonths(int months) const;

    friend DateTime operator+(DateTime time, TimeSpan span);
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + -span; }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks_ - b.ticks_); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks_ == b.ticks_; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks_ <=> b.ticks_; }

private:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;

    int64_t ticks_ = 0;
    Kind kind_ = Kind::Unspecified;
};

inline constexpr DateTime DateTime::Min{0};
inline constexpr DateTime DateTime::Max{DateTime::MaxTicks};
