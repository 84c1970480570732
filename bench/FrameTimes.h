#pragma once

#include <cstdio>

#include "bench/Timing.h"
#include "tests/driver/Driver.h"

/// Measures how long the main thread works in each frame, including `prepare`, and prints the worst and the
/// median frame. The same frames are repeated in several rounds. A frame's time is its median over all
/// rounds.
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
    std::printf("%-20s worst frame %6.3f ms (number %d), median %6.3f ms\n", what, *worst,
                static_cast<int>(worst - middles.begin()), Median(middles));
}
