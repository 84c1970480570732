// Measures how long logging a line holds up a thread while seven others are logging, too, and counts the
// lines that arrive.

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <latch>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/DevTools.h"
#include "framework/core/ServiceLocator.h"

namespace framework {
namespace {

using namespace std::chrono_literals;
using Nanoseconds = std::chrono::nanoseconds;

constexpr int THREADS = 8;
constexpr int LINES = 20'000;

/// Looks at every line, like the service that reports errors.
struct ErrorReporter : WeakTarget {
    // Adds 1 for a line above Info and 0 otherwise, so the benchmark's own lines don't count.
    void OnLogAdded(const LogData& line) { errors += line.Priority() > Priority::Info; }
    std::atomic<int> errors = 0;
};

// Times each call by itself. The pause is spent spinning rather than sleeping, so that waking up
// doesn't disturb the next measurement; with a pause of 0, the loop ends at once.
std::vector<Nanoseconds> LogLines(ILogger& logger, Nanoseconds pause) {
    const auto wrapper = logger.GetWrapper("BENCH");
    std::vector<Nanoseconds> times;
    times.reserve(LINES);
    for (int i = 0; i < LINES; ++i) {
        const auto before = std::chrono::steady_clock::now();
        wrapper->Info("a line of the usual length, as most parts write them");
        const auto after = std::chrono::steady_clock::now();
        times.push_back(after - before);
        while (std::chrono::steady_clock::now() < after + pause) continue;
    }
    return times;
}

void Measure(const char* name, Nanoseconds pause) {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("bench-logging-" + std::to_string(getpid()));
    std::string path;
    std::vector<Nanoseconds> times;
    {
        // The services and the engine end with this block, so the log is read after the logger has
        // gone.
        engine::Engine engine({.dataFolder = folder});
        const auto services = ServiceLocator::Create(std::make_unique<ApplicationController>(), false,
                                                     std::make_unique<DevTools>(), "");
        Logger& logger = services->Logger();
        // Copied out now, because the logger that knows the path no longer exists when the file is
        // read.
        path = services->FileStorage().GetAbsolutePath(logger.Files().CurrentLogPath());
        logger.SetVerboseMode(false);
        ErrorReporter reporter;
        logger.LogAdded().Subscribe<&ErrorReporter::OnLogAdded>(&reporter);

        // Holds the threads back until all eight are ready. Their number must match the latch, or
        // they would wait forever.
        std::latch start(THREADS);
        // Gets its full size before the threads start. Each thread writes to its own element, so
        // no lock is needed, and join comes before the reading.
        std::vector<std::vector<Nanoseconds>> timesOf(THREADS);
        std::vector<std::thread> threads;
        for (auto& own : timesOf)
            threads.emplace_back([&] {
                start.arrive_and_wait();
                own = LogLines(logger, pause);
            });
        for (std::thread& thread : threads) thread.join();
        for (const auto& own : timesOf) times.insert(times.end(), own.begin(), own.end());
    }
    std::ranges::sort(times);
    // A file that can't be read counts as empty, so 0 lines are reported as arrived.
    const std::string log = engine::ReadFile(path).value_or("");
    std::size_t arrived = 0;
    for (std::size_t at = 0; (at = log.find("] [BENCH] a line", at)) != std::string::npos; ++at) ++arrived;
    // Picks from the sorted times: of 160,000, part 0.5 is number 80,000 and 0.99 is number
    // 158,400. `part` must stay below 1.
    const auto microseconds = [&](double part) {
        return std::chrono::duration<double, std::micro>(
                   times[static_cast<std::size_t>(part * double(times.size()))])
            .count();
    };
    std::printf("%-18s median %.2f us, 99%% below %.2f us, %zu of %d lines arrived\n", name,
                microseconds(0.5), microseconds(0.99), arrived, THREADS * LINES);
    // Lets the next measurement, which uses the same folder name, start without old logs.
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace framework

int main() {
    framework::Measure("without a pause", framework::Nanoseconds(0));
    framework::Measure("one every 50 us", std::chrono::microseconds(50));
}
