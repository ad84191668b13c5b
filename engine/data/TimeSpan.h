/*
 * Keeps a signed duration as one whole count of ticks, so sums, differences and comparisons are
 * plain integer work without rounding. Fractional amounts enter through the From functions, which
 * all round in Of; whole units enter through the constructor with three numbers. Reading goes the
 * other way, either as the separate parts of a clock or as one total in a double.
 */
#pragma once

#include <compare>
#include <cstdint>

// A stretch of time in ticks of 100 ns; it may be negative.
class TimeSpan {
public:
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    int64_t Ticks = 0;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : Ticks(ticks) {}
    // The parts needn't stay within a clock's limits: 0 hours, 90 minutes and 0 seconds equal 1
    // hour and 30 minutes. Negative parts are subtracted.
    constexpr TimeSpan(int64_t hours, int64_t minutes, int64_t seconds)
        : Ticks(hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond) {}

    static constexpr TimeSpan FromDays(double days) { return Of(days, TicksPerDay); }
    static constexpr TimeSpan FromHours(double hours) { return Of(hours, TicksPerHour); }
    static constexpr TimeSpan FromMinutes(double minutes) { return Of(minutes, TicksPerMinute); }
    static constexpr TimeSpan FromSeconds(double seconds) { return Of(seconds, TicksPerSecond); }
    static constexpr TimeSpan FromMilliseconds(double milliseconds) { return Of(milliseconds, TicksPerMillisecond); }

    // The parts of a clock's face: 26 hours are 1 day and 2 hours.
    constexpr int Days() const { return static_cast<int>(Ticks / TicksPerDay); }
    // Integer division and remainder both go toward zero, so the parts of a negative span are
    // negative too: -90 minutes give -1 hour and -30 minutes.
    constexpr int Hours() const { return static_cast<int>(Ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(Ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }

    // The whole stretch in one unit: 90 minutes are 1.5 hours.
    constexpr double TotalDays() const { return static_cast<double>(Ticks) / TicksPerDay; }
    constexpr double TotalHours() const { return static_cast<double>(Ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(Ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(Ticks) / TicksPerMillisecond; }

    constexpr TimeSpan operator-() const { return TimeSpan(-Ticks); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks + b.Ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks - b.Ticks); }
    // Compares Ticks, the only data member, and brings == along with the ordering.
    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;

private:
    static constexpr TimeSpan Of(double amount, int64_t ticks) {
        double all = amount * static_cast<double>(ticks);
        // The cast cuts off toward zero, so half a tick is added away from zero first: 1.6 ticks
        // become 2 and -1.6 become -2.
        return TimeSpan(static_cast<int64_t>(all + (all < 0 ? -0.5 : 0.5)));
    }
};
