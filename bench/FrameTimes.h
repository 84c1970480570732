#pragma once

#include <cstdio>

#include "bench/Timing.h"
#include "tests/driver/Driver.h"

/// What the main thread works in a frame, with what is done before it. The same frames come again and again,
/// and of each the middle one of all rounds counts.
inline void ReportFrames(engine::Driver& driver, const char* what, int rounds, int frames,
                         const std::function<void(int frame)>& prepare) {
    std::vector<double> middles;
    std::vector<std::vector<double>> times(static_cast<std::size_t>(frames));
    for (int round = 0; round < rounds; ++round) {
        for (int i = 0; i < frames; ++i) {
            const double start = CpuMilliseconds();
            prepare(i);
            driver.Step();
            driver.Get<engine::Display>().Finish();
            times[static_cast<std::size_t>(i)].push_back(CpuMilliseconds() - start);
        }
    }
    for (std::vector<double>& frame : times) middles.push_back(Median(std::move(frame)));
    const auto worst = std::ranges::max_element(middles);
    std::printf("%-20s worst frame %6.3f ms (number %d), middle one %6.3f ms\n", what, *worst,
                static_cast<int>(worst - middles.begin()), Median(middles));
}
