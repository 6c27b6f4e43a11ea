#pragma once

#include <ctime>

/// Milliseconds of processor time that this thread has used: whatever else the machine does at the moment.
inline double GetMainThreadTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
