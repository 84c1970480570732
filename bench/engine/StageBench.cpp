// Measures how long a frame takes with 40 animated heroes or 2,000 particles, compared to just drawing the
// same triangles.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <vector>

#include "bench/Timing.h"
#include "engine/app/App.h"
#include "engine/canvas/MergedMesh.h"
#include "engine/data/Instantiate.h"
#include "engine/motion/animator/Animator.h"
#include "engine/render/Display.h"
#include "engine/stage/Camera.h"
#include "engine/stage/Particles.h"

namespace engine {
namespace {

constexpr int HEROES = 40;
constexpr int FRAMES = 300;

/// The median time of many runs, in milliseconds.
double Time(const std::function<void()>& act) {
    std::vector<double> times;
    for (int i = 0; i < FRAMES; ++i) times.push_back(Milliseconds(act));
    return Median(std::move(times));
}

void AddHeroes(Engine& engine) {
    const TemplatePtr hero = engine.Get<Resources>().Load<Template>("hero/hero");
    for (int i = 0; i < HEROES; ++i) {
        Node& node = Instantiate(*hero);
        // Places the heroes in rows of eight. Hero 13 is in column 5 and row 1, so it gets x = (5
        // - 4) * 80 = 80 and y = (1 - 3) * 200 = -400.
        node.SetLocalPosition({static_cast<float>(i % 8 - 4) * 80, static_cast<float>(i / 8 - 3) * 200});
        // Odd heroes run and even ones don't, so two different animations play at once.
        node.Get<Animator>()->SetBool("run", i % 2 != 0);
    }
}

// Takes three medians of the current scene: a whole frame, building the meshes again, and drawing
// the finished mesh. The last two run on the state that the last timed frame left behind.
void Report(const char* what, Engine& engine, ManualTime& time) {
    Display& display = engine.Get<Display>();
    const double frame = Time([&] {
        time.Advance(1.0 / 60);
        engine.Step();
        display.Finish();
    });

    const AtlasPages& pages = engine.Get<AtlasPages>();
    // Turns the y axis over, since pixels count from the top: on a screen 568 high, y = 100
    // becomes 468.
    const Matrix toPixels = Matrix{{1, 0}, {0, -1}, {0, display.ScreenSize().y}} * View::Main().toScreen;
    const std::vector<WorldGraphic*> graphics = engine.GetScene().FindAll<WorldGraphic>();
    // Lives outside the timed function because the drawing below uses what the last run built.
    // Each run clears it first, or the triangles of 300 runs would pile up.
    MergedMesh merged;
    const double build = Time([&] {
        merged.Clear();
        for (WorldGraphic* graphic : graphics) {
            Mesh mesh;
            graphic->Build(mesh, toPixels * graphic->Owner().ToWorld(), graphic->ShownColor());
            merged.Append(mesh, {}, pages);
        }
    });
    // Clears and finishes like a real frame does, so that the difference between the two times
    // comes from the engine's work.
    const double bare = Time([&] {
        display.Clear({0, 0, 0, 1});
        merged.Draw(display, pages);
        display.Finish();
    });
    std::printf("%-24s frame %7.3f ms, building meshes %7.3f ms, drawing alone %7.3f ms\n", what, frame,
                build, bare);
}

}  // namespace
}  // namespace engine

int main() {
    using namespace engine;

    ManualTime time;
    // Without vsync, frames don't wait for a screen's refresh, which would hide their real cost.
    App app({.engine = {.time = &time},
             .display = {.width = 320, .height = 568, .headless = true, .vsync = false},
             .contentFolders = {CONTENT_FOLDER, BENCH_CONTENT},
             .artFolder = ART_FOLDER});
    Engine& engine = app.GetEngine();
    engine.GetScene().Create("camera").Add<Camera>();
    Report("an empty world", engine, time);
    Node& effect = Instantiate(*engine.Get<Resources>().Load<Template>("particles"));
    // Gives the effect 120 / 60 = 2 seconds to fill up before anything is measured. The number
    // printed afterwards is the real count, while the label of the report is fixed text.
    for (int i = 0; i < 120; ++i) {
        time.Advance(1.0 / 60);
        engine.Step();
    }
    std::printf("%d particles\n", effect.Get<Particles>()->Count());
    Report("2,000 particles", engine, time);
    // Takes the particles away, so that the heroes are measured without them.
    Destroy(effect);
    AddHeroes(engine);
    Report("40 heroes", engine, time);
}
