// Measures how long the main thread works for each line that the open console prints, including the frame
// that shows it. A line should take no more than 1 ms. A lot of text at once may take many frames, but no
// long ones.

#include <algorithm>
#include <cstdio>

#include "bench/Timing.h"
#include "client/core/Registration.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Log.h"
#include "framework/console/ConsoleBehaviour.h"
#include "framework/core/VorlithInitializer.h"
#include "framework/ui/UiRegistration.h"
#include "tests/driver/Driver.h"

namespace {

constexpr int LINES = 1000;

class Root : public framework::VorlithInitializer {
    std::string GameVersion() const override { return "1"; }
};

void RegisterTypes(engine::TypeRegistry& types) {
    framework::RegisterUi(types);
    client::RegisterDevelopers(types);
}

// Covers the step alone. Callers that want the cost of adding text included take the time
// themselves.
double Step(engine::Driver& driver) {
    const double start = CpuMilliseconds();
    driver.Step();
    return CpuMilliseconds() - start;
}

// Appends whole entries without line breaks until the size is reached, so the text may be longer
// by part of an entry. The id is the offset at which the entry begins: 0, 40, 81 and so on.
std::string Long(int kilobytes) {
    std::string text;
    while (static_cast<int>(text.size()) < kilobytes * 1024)
        text += R"({"id":)" + std::to_string(text.size()) + R"(,"name":"Night Owls","del":null},)";
    return text;
}

}  // namespace

int main() {
    engine::log::SetEcho(false);
    engine::Driver driver({.registerTypes = RegisterTypes});
    driver.GetScene().Create("Root").Add<Root>();
    engine::Node& canvas = driver.GetScene().Create("Canvas");
    canvas.Add<engine::Canvas>();
    engine::Instantiate(*driver.Get<engine::Resources>().Load<engine::Template>("console/console"), &canvas);
    driver.Step(2);
    // The console has to be opened before its window is looked up, and the ten frames give it time
    // to appear.
    driver.Tap("Open");
    driver.Step(10);
    auto& console = driver.Find<framework::ConsoleBehaviour>("Window");

    const auto frames = [&](int count) {
        std::vector<double> times;
        for (int i = 0; i < count; ++i) times.push_back(Step(driver));
        return times;
    };
    std::printf("a frame without a new line   %7.3f ms\n", Median(frames(100)));

    // The first line takes longer, because letters are drawn when they are first used.
    console.AddText(framework::Priority::Info, "0123456789 of the lines that the console has to say");
    std::printf("the first line               %7.3f ms\n", Step(driver));
    std::vector<double> lines;
    for (int i = 0; i < LINES; ++i) {
        // The clock starts before AddText, so a line's time includes adding it as well as the
        // frame that shows it.
        const double start = CpuMilliseconds();
        console.AddText(framework::Priority::Info,
                        "line " + std::to_string(i) + " of what the console has to say");
        driver.Step();
        lines.push_back(CpuMilliseconds() - start);
    }
    // Comparing the last hundred lines with the median of all shows whether lines cost more as the
    // console fills up. LINES must be at least 100 for this.
    std::printf("%d lines, median          %7.3f ms, last hundred %7.3f ms, worst %7.3f ms\n", LINES,
                Median(lines), Median({lines.end() - 100, lines.end()}), *std::ranges::max_element(lines));

    // Measures the frames that follow, not the AddText calls before it. `number` is just printed;
    // `frameCount` decides how long to watch.
    const auto report = [&](const char* what, int number, int frameCount) {
        const std::vector<double> times = frames(frameCount);
        std::printf("%s %4d, %3d frames, median %7.3f ms, worst %7.3f ms\n", what, number, frameCount,
                    Median(times), *std::ranges::max_element(times));
    };
    for (int i = 0; i < LINES; ++i) console.AddText(framework::Priority::Info, "one of many lines");
    report("lines at once:", LINES, 35);
    for (const int kilobytes : {10, 100, 500}) {
        console.AddText(framework::Priority::Info, Long(kilobytes));
        // The number of frames grows with the text: 7 for 10 KB, 67 for 100 KB and 334 for 500 KB.
        // Adding 1 keeps the count above zero, which the median and the maximum need.
        report("KB of text:   ", kilobytes, kilobytes * 2 / 3 + 1);
    }
}
