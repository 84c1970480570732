// Measures how long a frame takes if a lot is moving: 200 tweens and 40 figures of 15 parts each.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <vector>

#include "bench/Timing.h"
#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/data/Resources.h"
#include "engine/motion/MotionRegistration.h"
#include "engine/motion/MotionStage.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Tweens.h"

namespace engine {
namespace {

constexpr int TWEENS = 200;
constexpr int FIGURES = 40;
constexpr int PARTS = 15;
constexpr int FRAMES = 2000;

/// An animator controller in which each part turns and moves up and down. Every other part also changes its
/// size.
std::string Controller() {
    // Each part's object stays open after its two curves, so that odd parts can append a third one
    // before the brace closes it. With 15 parts, the seven from Part1 to Part13 get a scale curve.
    std::string parts;
    for (int i = 0; i < PARTS; ++i) {
        parts +=
            (i ? ", \"Part" : "\"Part") + std::to_string(i) +
            R"(": {"+rotation": [[0, 0], [0.4, 12], [0.9, -8], [1.2, 0]], "+position.y": [[0, 0], [0.6, 6], [1.2, 0]])";
        if (i % 2) parts += R"(, "scale": [[0, 1], [0.6, 1.05, "outBack"], [1.2, 1]])";
        parts += "}";
    }
    // The one state loops and has a transition to itself that depends on "run". The parameter
    // starts as false and nothing here sets it.
    return R"({"parameters": {"run": false}, "states": {"Idle": {"clip": {"loops": true, "parts": {)" +
           parts + R"(}}, "to": [{"state": "Idle", "if": "run"}]}}})";
}

void AddTweens(Scene& scene) {
    for (int i = 0; i < TWEENS; ++i) {
        Node& node = scene.Create("moving");
        // Odd nodes move and even ones change their size, which makes 100 tweens of each kind.
        if (i % 2) {
            tween::AnchoredPosition(node, {100, 50}, 0.7f).SetYoyo(-1);
        } else {
            tween::Scale(node, 1.2f, 0.5f).SetEase(Ease::OutBack).SetYoyo(-1);
        }
    }
}

void AddFigures(Scene& scene, const AnimatorControllerPtr& controller) {
    for (int i = 0; i < FIGURES; ++i) {
        Node& figure = scene.Create("figure");
        // The names Part0 to Part14 have to match the keys that Controller writes, because the
        // clip refers to its parts by name.
        for (int part = 0; part < PARTS; ++part) figure.AddChild("Part" + std::to_string(part));
        figure.Add<Animator>().SetController(controller);
    }
}

/// The median time of a frame, in milliseconds.
double FrameTime(Engine& engine, ManualTime& time) {
    std::vector<double> times;
    for (int i = 0; i < FRAMES; ++i) {
        // The clock is moved by hand and outside the timed call, so 2,000 frames cover about 33
        // seconds of animation however fast the machine is.
        time.Advance(1.0 / 60);
        times.push_back(Milliseconds([&] { engine.Step(); }));
    }
    return Median(std::move(times));
}

}  // namespace
}  // namespace engine

int main() {
    using namespace engine;

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "motion-bench";
    // The file must exist before the controller is loaded below under the name "figure".
    WriteFile(folder / "figure.json", Controller());
    ManualTime time;
    // The engine keeps a pointer to the clock, so the clock is declared first and outlives it.
    Engine engine({.time = &time});
    TypeRegistry types;
    RegisterMotion(types);
    Resources resources(engine, types, {folder});
    AddMotionLoaders(resources);
    MotionStage stage(engine);

    std::printf("%-36s %8.3f ms\n", "an empty scene", FrameTime(engine, time));
    AddTweens(engine.GetScene());
    std::printf("%-36s %8.3f ms\n", "200 tweens", FrameTime(engine, time));
    // Removes the tweens, so that the next case measures the figures alone. Before the last case
    // nothing is removed: the figures stay and the tweens join them.
    engine.GetScene().DestroyAll();
    AddFigures(engine.GetScene(), resources.Load<AnimatorController>("figure"));
    std::printf("%-36s %8.3f ms\n", "40 figures of 15 parts", FrameTime(engine, time));
    AddTweens(engine.GetScene());
    std::printf("%-36s %8.3f ms\n", "both", FrameTime(engine, time));
    // Local objects are destroyed in reverse order, the stage and the resources before the engine.
    // Clearing the scene here happens while both still exist.
    engine.GetScene().DestroyAll();
    std::filesystem::remove_all(folder);
}
