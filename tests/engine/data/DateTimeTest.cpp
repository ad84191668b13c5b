/*
 * Checks DateTime and TimeSpan as numbers, as text and in calendar sums, and the way between UTC
 * and local time. Zone and clock belong to Device and not to a DateTime, so the fixture sets the
 * zone anew before each test, and a test may change both on its way. A DateTime carries its kind
 * along, which says whether it is meant as UTC, as local time or as neither.
 */
#include "engine/data/DateTime.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/device/Device.h"

namespace {

using Kind = DateTime::Kind;

struct DateTimeTest : testing::Test {
    // In such a POSIX rule the offset counts westward, so CET-1 is one hour ahead of UTC. Summer
    // time runs from the last Sunday in March to the last in October, where it ends at 3.
    DateTimeTest() { Device::SetTimeZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
};

}

TEST_F(DateTimeTest, OneNumberHoldsTimeAndKind) {
    DateTime utc(2024, 7, 1, 12, 30, 0, Kind::Utc);
    // Bit 62 marks the kind Utc; below it stands the time in ticks of 100 nanoseconds since the
    // year 1.
    EXPECT_EQ(utc.ToBinary(), 0x4000000000000000 | 638554338000000000);
    EXPECT_EQ(DateTime::FromBinary(utc.ToBinary())->GetKind(), Kind::Utc);
    for (DateTime time : {utc, utc.ToLocal(), DateTime(2024, 1, 1, 0, 0, 1), DateTime(2024, 12, 31).As(Kind::Local),
                          DateTime::Min, DateTime::Max}) {
        auto back = DateTime::FromBinary(time.ToBinary());
        ASSERT_TRUE(back);
        EXPECT_EQ(*back, time);
        // Two times of different kinds can be equal, so the kind needs a check of its own.
        EXPECT_EQ(back->GetKind(), time.GetKind());
    }
    EXPECT_EQ(ToJson(utc.ToLocal()), "\"2024-07-01T14:30:00+02:00\"");
    EXPECT_EQ(FromJson<DateTime>(ToJson(utc.ToLocal())).ToUtc(), utc);

    // A saved local time is the same moment on a device in another zone.
    int64_t saved = utc.ToLocal().ToBinary();
    Device::SetTimeZone("EST5");
    // What is saved is the moment, not the reading of the clock: 14:30 in summer was 12:30 UTC,
    // which is 07:30 five hours to the west.
    EXPECT_EQ(DateTime::FromBinary(saved)->ToText("HH:mm"), "07:30");
    // With all the lower bits set, the ticks lie far beyond DateTime::Max.
    EXPECT_EQ(DateTime::FromBinary(0x3FFFFFFFFFFFFFFF), std::nullopt);
}

TEST_F(DateTimeTest, LocalTimeFollowsTheSeasons) {
    EXPECT_EQ(DateTime(2024, 7, 1, 12, 0, 0, Kind::Utc).ToLocal().Hour(), 14);
    EXPECT_EQ(DateTime(2024, 1, 1, 12, 0, 0, Kind::Utc).ToLocal().Hour(), 13);
    EXPECT_EQ(DateTime(2024, 7, 1, 14, 0, 0, Kind::Local).ToUtc().Hour(), 12);
    EXPECT_EQ(DateTime(2024, 1, 1, 13, 0, 0, Kind::Local).ToUtc().Hour(), 12);
    EXPECT_EQ(DateTime(2024, 7, 1, 14, 0, 0, Kind::Local).ToUnixSeconds(), 1719835200);
}

TEST_F(DateTimeTest, NowIsNowAlsoInAnHourThatTheClocksRepeat) {
    // Each zone comes with the moment its clocks go back, in UTC. In the first, 3:00 becomes 2:00
    // at 1:00 UTC; in the third, they go back by only half an hour.
    const std::pair<const char*, DateTime> changes[] = {
        {"CET-1CEST,M3.5.0,M10.5.0/3", DateTime(2027, 10, 31, 1, 0, 0, Kind::Utc)},
        {"PST8PDT,M3.2.0,M11.1.0", DateTime(2027, 11, 7, 9, 0, 0, Kind::Utc)},
        {"<+1030>-10:30<+11>-11,M10.1.0,M4.1.0", DateTime(2027, 4, 3, 15, 0, 0, Kind::Utc)}};
    for (const auto& [zone, change] : changes) {
        Device::SetTimeZone(zone);
        // Quarter-hour steps from 150 minutes before to 150 after meet the repeated readings both
        // the first and the second time.
        for (int minutes = -150; minutes <= 150; minutes += 15) {
            const DateTime now = change.AddMinutes(minutes), justNow = now.AddMinutes(-15);
            Device::SetClock(now);
            // A repeated reading fits two moments, so the way back must hit the right one. It is
            // tried with the device's clock at now, for now itself and for a quarter of an hour
            // earlier.
            EXPECT_EQ(now.ToLocal().ToUtc(), now) << zone << " " << minutes;
            EXPECT_EQ(justNow.ToLocal().ToUtc(), justNow) << zone << " " << minutes;
        }
    }
}

TEST_F(DateTimeTest, ReadsAndWritesTheFormsInUse) {
    DateTime time(2024, 2, 29, 7, 5, 9, Kind::Utc);
    EXPECT_EQ(time.ToText("yyyy-MM-dd HH:mm:ss"), "2024-02-29 07:05:09");
    EXPECT_EQ(time.ToText("MM/yyyy"), "02/2024");
    EXPECT_EQ(time.ToRoundTrip(), "2024-02-29T07:05:09.0000000Z");
    EXPECT_EQ(time.ToIso(), "2024-02-29T07:05:09Z");
    // 1,230,000 ticks are 0.123 seconds. ToIso writes only the digits needed, and none for a whole
    // second, while ToRoundTrip writes seven.
    EXPECT_EQ((time + TimeSpan(1'230'000)).ToLocal().ToIso(), "2024-02-29T08:05:09.123+01:00");
    EXPECT_EQ(DateTime::Parse("2024-02-29 07:05:09", "yyyy-MM-dd HH:mm:ss"), time);

    // With a pattern the text has to fit exactly: a missing zero, a missing part or anything left
    // over is refused, and so is a day or an hour that doesn't exist.
    for (const char* wrong :
         {"2024-02-30 07:05:09", "2024-2-29 07:05:09", "2024-02-29 07:05", "2024-02-29 07:05:09Z", "", "2024-02-29 24:00:00"})
        EXPECT_EQ(DateTime::Parse(wrong, "yyyy-MM-dd HH:mm:ss"), std::nullopt) << wrong;

    struct Case {
        const char* Text;
        std::optional<DateTime> Time;
        Kind Meant = Kind::Unspecified;
    };
    DateTime local = time.ToLocal();
    for (const Case& each : {Case{"2024-02-29T07:05:09Z", time, Kind::Utc},
                             {"2024-02-29T08:05:09+01:00", local, Kind::Local},
                             {"2024-02-29T02:05:09-05:00", local, Kind::Local},
                             {"2024-02-29", time.Date()},
                             {"2024/2/29 7:05:09", time},
                             {"2024-02-29T07:05:09.5", time.AddSeconds(0.5)},
                             {"None", {}},
                             {"2024-13-01", {}},
                             {"2024-02-29T", {}}}) {
        auto read = DateTime::Parse(each.Text);
        EXPECT_EQ(read, each.Time) << each.Text;
        EXPECT_EQ(read.value_or(DateTime()).GetKind(), each.Meant) << each.Text;
    }
}

TEST_F(DateTimeTest, Calendar) {
    EXPECT_EQ(DateTime(2026, 12, 26).Weekday(), DayOfWeek::Saturday);
    EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
    // The day is cut to the length of the new month, so the 31st becomes the 29th in February 2024
    // and the 30th in November.
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
    EXPECT_EQ(DateTime(2024, 3, 1) - DateTime(2024, 2, 1), TimeSpan::FromDays(29));
    // Sums stop at either end of the range instead of overflowing.
    EXPECT_EQ(DateTime::Max.AddDays(1), DateTime::Max);
    EXPECT_EQ(DateTime::Min.AddDays(-1), DateTime::Min);
    // Hours is what remains beside whole days: 26.5 hours are one day, 2 hours and 30 minutes.
    // TotalMinutes counts it all.
    EXPECT_EQ(TimeSpan::FromHours(26.5).Hours(), 2);
    EXPECT_EQ(TimeSpan::FromHours(26.5).TotalMinutes(), 1590);
    // The constructor throws for a day that doesn't exist, where Parse gives nullopt.
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
}
