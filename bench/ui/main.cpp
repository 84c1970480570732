// Measures how long the main thread works in the frames in which a panel opens, a row of a long list changes,
// or the list scrolls. No frame may take more than 4 ms.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "bench/Timing.h"
#include "engine/core/Log.h"
#include "framework/core/VorlithInitializer.h"
#include "framework/ui/PanelsManagerCode.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/UiRegistration.h"
#include "tests/driver/Driver.h"
#include "tests/framework/ui/TestPanels.h"

namespace framework {
namespace {

// The two labels in `UseALongList` spell this number out, so change them together with it.
constexpr int ROWS = 500;
constexpr int FRAMES = 40;
constexpr int ROUNDS = 15;

class Root : public VorlithInitializer {
    std::string GameVersion() const override { return "1"; }
};

void RegisterTypes(engine::TypeRegistry& types) {
    RegisterUi(types);
    types.Add<TestPanel, TestPanelsManager>();
}

/// Runs the same frames in several rounds, and prints the slowest and the median frame. A frame's time is its
/// median over all rounds.
void Report(const char* what, engine::Driver& driver, const std::function<void()>& prepare,
            const std::function<void(int frame)>& act) {
    // One list for each frame number, holding that frame's time from each round. A hiccup in a
    // single round then doesn't show up as a slow frame.
    std::vector<std::vector<double>> times(FRAMES);
    for (int round = 0; round < ROUNDS; ++round) {
        // Runs before the clock starts, so the work of getting back to the starting state isn't
        // counted.
        prepare();
        for (int frame = 0; frame < FRAMES; ++frame) {
            const double start = CpuMilliseconds();
            // The action and the step after it are timed together, because a change may cause its
            // work only in the step.
            act(frame);
            driver.Step();
            times[static_cast<std::size_t>(frame)].push_back(CpuMilliseconds() - start);
        }
    }
    std::vector<double> frames;
    for (std::vector<double>& frame : times) frames.push_back(Median(std::move(frame)));
    const auto worst = std::ranges::max_element(frames);
    std::printf("%-28s worst frame %7.3f ms (number %d), median %7.3f ms\n", what, *worst,
                static_cast<int>(worst - frames.begin()), Median(frames));
}

// Row 3 shows `changed` in place of its own number, and the other rows keep their text. With
// `changed` = 7, only row 3 differs from the call before, and it reads "Player 7".
void FillRows(ScrolledSlots& list, int count, int changed = 0) {
    list.RebuildSlots<TextSetter>(count, [changed](TextSetter& row, int i) {
        row.SetText("Player " + std::to_string(i == 3 ? changed : i));
    });
}

void OpenAKeptPanel(engine::Driver& driver) {
    auto& manager =
        *engine::Instantiate(*driver.Get<engine::Resources>().Load<engine::Template>("panels/manager"))
             .Get<TestPanelsManager>();
    for (const TestPanelType type : {TestPanelType::Home, TestPanelType::Hero}) {
        // The panel needn't be there right after the call, so frames run until the manager finds
        // it.
        manager.ShowPanel(type);
        while (!manager.FindCurrentPanel(type)) driver.Step();
    }
    driver.Wait(1);
    FillRows(driver.Find<ScrolledSlots>("Members"), 40);
    Report(
        "opening a kept panel", driver,
        [&] {
            // Each round has to start with the panel closed but already created. Frame 0 then
            // opens it, and the other 39 frames show what work follows.
            manager.ClosePanel(TestPanelType::Hero);
            driver.Wait(1);
        },
        [&](int frame) {
            if (frame == 0) manager.ShowPanel(TestPanelType::Hero);
        });
    // The driver is used again for the long list, which should be measured without these panels.
    engine::Destroy(manager.Owner());
}

void UseALongList(engine::Driver& driver) {
    engine::Instantiate(*driver.Get<engine::Resources>().Load<engine::Template>("long_list"));
    auto& list = driver.Find<ScrolledSlots>("List");
    auto& view = driver.Find<engine::ScrollRect>("List");
    FillRows(list, ROWS);
    driver.Step(5);

    // Counts on through all rounds, 15 * 40 = 600 frames, so row 3 gets a new text in each of
    // them. If it started again with each round, the numbers would repeat.
    int changed = 0;
    Report(
        "one of 500 rows changed", driver, [] {}, [&](int) { FillRows(list, ROWS, ++changed); });
    // Each frame moves the list by 0.002, or 1/500 of the way, which is about one row. Frame 0
    // goes to 0.998 and frame 39 to 0.92, so the end of the list is never reached.
    Report(
        "scrolling 500 rows", driver,
        [&] {
            view.SetNormalizedPosition(1, 1);
            // Without this step, the work for the jump back would be counted in frame 0.
            driver.Step();
        },
        [&](int frame) { view.SetNormalizedPosition(1, 1 - 0.002f * static_cast<float>(frame + 1)); });
}

}  // namespace
}  // namespace framework

int main() {
    using namespace framework;

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "ui-bench";
    engine::log::SetEcho(false);
    engine::Driver driver({.dataFolder = folder,
                           .registerTypes = RegisterTypes,
                           .contentFolders = {BENCH_CONTENT, TEST_CONTENT}});
    driver.GetScene().Create("Root").Add<Root>();
    OpenAKeptPanel(driver);
    UseALongList(driver);
}
