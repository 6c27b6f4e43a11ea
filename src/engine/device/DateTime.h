#pragma once

#include <cstdint>
#include <string>

namespace Engine {

/// A moment, and by how much the clock that showed it differed from UTC.
class DateTime {
public:
    static constexpr int64_t kTicksPerSecond = 10'000'000;

    /// 100 ns steps since the start of year 1, UTC.
    int64_t ticks = 0;
    /// What local time adds to UTC.
    int32_t offsetSeconds = 0;

    DateTime() = default;
    explicit DateTime(int64_t ticks, int32_t offsetSeconds = 0) : ticks(ticks), offsetSeconds(offsetSeconds) {}
    /// From local values; the month and the day count from 1.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int32_t offsetSeconds = 0);
    static DateTime FromUnixMilliseconds(int64_t milliseconds);

    int64_t ToUnixSeconds() const;
    int64_t ToUnixMilliseconds() const;
    DateTime ToUtc() const { return DateTime(ticks); }
    DateTime AddSeconds(double seconds) const;
    double SecondsSince(DateTime earlier) const;

    // The clock and calendar of its own offset.
    int GetYear() const;
    int GetMonth() const;
    int GetDay() const;
    /// 1 to 366.
    int GetDayOfYear() const;
    int GetHour() const;
    int GetMinute() const;
    int GetSecond() const;
    /// The start of its day.
    DateTime GetDate() const;
    DateTime GetNextMidnight() const;

    /// "2026-12-22T18:45:38.1234567Z", or with an offset such as "+01:00" at the end.
    std::string ToIsoText() const;
    /// "12/22/2026 18:45:38 +01:00", whatever the device's language.
    std::string ToText() const;
    /// "18:45:38".
    std::string ToTimeText() const;

    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

private:
    int64_t GetLocalTicks() const { return ticks + offsetSeconds * kTicksPerSecond; }
};

}  // namespace Engine
