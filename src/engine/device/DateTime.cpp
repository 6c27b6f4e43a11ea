#include "engine/device/DateTime.h"

#include <chrono>
#include <cmath>
#include <cstdio>

namespace Engine {
namespace {

using namespace std::chrono;
constexpr int64_t kTicksPerDay = 86400 * DateTime::kTicksPerSecond;
constexpr sys_days kYearOne = year(1) / January / 1;
constexpr int64_t kTicksToUnix = (sys_days() - kYearOne).count() * kTicksPerDay;

/// Rounds towards the past, also before 1970.
int64_t FloorDivide(int64_t value, int64_t by) { return value / by - (value % by < 0); }

year_month_day CalendarOf(int64_t localTicks) { return kYearOne + days(FloorDivide(localTicks, kTicksPerDay)); }

template <class... Values>
std::string Print(const char* format, Values... values) {
    char text[64];
    std::snprintf(text, sizeof text, format, values...);
    return text;
}

std::string OffsetText(int32_t seconds) {
    const int minutes = std::abs(seconds) / 60;
    return Print("%c%02d:%02d", seconds < 0 ? '-' : '+', minutes / 60, minutes % 60);
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int32_t offsetSeconds)
    : offsetSeconds(offsetSeconds) {
    const sys_days date = std::chrono::year(year) / month / day;
    const int64_t seconds = (hour * 60 + minute) * 60 + second - offsetSeconds;
    ticks = (date - kYearOne).count() * kTicksPerDay + seconds * kTicksPerSecond;
}
DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
    return DateTime(kTicksToUnix + milliseconds * (kTicksPerSecond / 1000));
}

int64_t DateTime::ToUnixSeconds() const { return FloorDivide(ticks - kTicksToUnix, kTicksPerSecond); }
int64_t DateTime::ToUnixMilliseconds() const { return FloorDivide(ticks - kTicksToUnix, kTicksPerSecond / 1000); }
DateTime DateTime::AddSeconds(double seconds) const {
    return DateTime(ticks + std::llround(seconds * kTicksPerSecond), offsetSeconds);
}
double DateTime::SecondsSince(DateTime earlier) const {
    return static_cast<double>(ticks - earlier.ticks) / kTicksPerSecond;
}

int DateTime::GetYear() const { return static_cast<int>(CalendarOf(GetLocalTicks()).year()); }
int DateTime::GetMonth() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(GetLocalTicks()).month())); }
int DateTime::GetDay() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(GetLocalTicks()).day())); }
int DateTime::GetDayOfYear() const {
    const year_month_day date = CalendarOf(GetLocalTicks());
    return static_cast<int>((sys_days(date) - sys_days(date.year() / January / 1)).count()) + 1;
}
int DateTime::GetHour() const {
    return static_cast<int>((GetLocalTicks() - GetDate().GetLocalTicks()) / kTicksPerSecond / 3600);
}
int DateTime::GetMinute() const {
    return static_cast<int>((GetLocalTicks() - GetDate().GetLocalTicks()) / kTicksPerSecond / 60 % 60);
}
int DateTime::GetSecond() const {
    return static_cast<int>((GetLocalTicks() - GetDate().GetLocalTicks()) / kTicksPerSecond % 60);
}
DateTime DateTime::GetDate() const {
    const int64_t midnight = FloorDivide(GetLocalTicks(), kTicksPerDay) * kTicksPerDay;
    return DateTime(midnight - offsetSeconds * kTicksPerSecond, offsetSeconds);
}
DateTime DateTime::GetNextMidnight() const { return DateTime(GetDate().ticks + kTicksPerDay, offsetSeconds); }

std::string DateTime::ToIsoText() const {
    const int fraction =
        static_cast<int>(GetLocalTicks() - FloorDivide(GetLocalTicks(), kTicksPerSecond) * kTicksPerSecond);
    return Print("%04d-%02d-%02dT", GetYear(), GetMonth(), GetDay()) + ToTimeText() + Print(".%07d", fraction) +
           (offsetSeconds ? OffsetText(offsetSeconds) : "Z");
}
std::string DateTime::ToText() const {
    return Print("%02d/%02d/%04d ", GetMonth(), GetDay(), GetYear()) + ToTimeText() + " " + OffsetText(offsetSeconds);
}
std::string DateTime::ToTimeText() const { return Print("%02d:%02d:%02d", GetHour(), GetMinute(), GetSecond()); }

}  // namespace Engine
