#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

/// The middle one, which a busy machine disturbs least.
inline double Median(std::vector<double> values) {
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::ranges::nth_element(values, middle);
    return *middle;
}

/// The middle of the quicker quarter: for what waits on several threads, which a busy machine holds up more
/// often than not.
inline double MedianOfQuickest(std::vector<double> values) {
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 8);
    std::ranges::nth_element(values, middle);
    return *middle;
}

template <class Action>
double Milliseconds(Action&& action) {
    const auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

/// What the main thread has worked since the start: other programs don't count.
inline double CpuMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
