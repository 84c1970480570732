#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

/// Returns the median, which a busy machine distorts less than the average.
inline double Median(std::vector<double> values) {
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::ranges::nth_element(values, middle);
    return *middle;
}

/// Returns the median of the quickest quarter. For work that waits for several threads, which a busy machine
/// delays more often than not.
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

/// Returns the processor time that the calling thread has used since its start. The work of other programs
/// isn't included.
inline double CpuMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
