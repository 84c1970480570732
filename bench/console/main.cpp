// What the main thread works for each line that the open console prints, and for the frame that shows it. No
// line may take more than 1 ms.

#include <algorithm>
#include <cstdio>

#include "bench/Timing.h"
#include "client/developers/DevelopersRegistration.h"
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

/// With the frame after it.
double Print(engine::Driver& driver, framework::ConsoleBehaviour& console, const std::string& text) {
    const double start = CpuMilliseconds();
    console.AddText(framework::Priority::Info, text);
    driver.Step();
    return CpuMilliseconds() - start;
}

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
    driver.Tap("Open");
    driver.Step(10);
    auto& console = driver.Find<framework::ConsoleBehaviour>("Window");

    std::vector<double> idle;
    for (int i = 0; i < 100; ++i) {
        const double start = CpuMilliseconds();
        driver.Step();
        idle.push_back(CpuMilliseconds() - start);
    }
    std::vector<double> lines;
    for (int i = 0; i < LINES; ++i)
        lines.push_back(
            Print(driver, console, "line " + std::to_string(i) + " of what the console has to say"));
    const double worst = *std::ranges::max_element(lines);
    std::printf("a frame without a new line   %7.3f ms\n", Median(idle));
    std::printf("%d lines, each            %7.3f ms, the last hundred %7.3f ms, the worst %7.3f ms\n", LINES,
                Median(lines), Median({lines.end() - 100, lines.end()}), worst);
    for (const int kilobytes : {10, 100, 500}) {
        std::vector<double> frames{Print(driver, console, Long(kilobytes))};
        while (static_cast<int>(frames.size()) < kilobytes + 5) {
            const double start = CpuMilliseconds();
            driver.Step();
            frames.push_back(CpuMilliseconds() - start);
        }
        std::printf("a text of %3d KB, %4zu frames, each %7.3f ms, the worst %7.3f ms\n", kilobytes,
                    frames.size(), Median(frames), *std::ranges::max_element(frames));
    }
}
