// Measures how fast templates are loaded and turned into widgets, with a switch from the game's content.

#include <benchmark/benchmark.h>

#include "engine/canvas/CanvasRegistration.h"
#include "engine/core/Engine.h"
#include "engine/data/Instantiate.h"
#include "engine/data/Resources.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

constexpr int WIDGETS = 1000;

// Counts the node itself and all its descendants: a node with two childless children gives 3.
int CountNodes(const Node& node) {
    int count = 1;
    for (int i = 0; i < node.ChildCount(); ++i) count += CountNodes(node.Child(i));
    return count;
}

/// The game's content with empty sprites, since pictures aren't copied with a template.
struct Content {
    Content() {
        // The types and the sprite loader are in place before the toggle is loaded, as its
        // template may need both.
        RegisterCanvas(types);
        resources.emplace(engine, types, std::vector<std::filesystem::path>{CONTENT_FOLDER});
        // Loading has two steps: the loader returns a function that delivers the result. This one
        // ignores the name and reads no file.
        resources->AddLoader<Sprite>([](Resources&, const std::string&) -> FinishLoading<Sprite> {
            return [] { return std::make_shared<const Sprite>(); };
        });
        toggle = resources->Load<Template>("widgets/toggle");
    }

    Engine engine{EngineConfig()};
    TypeRegistry types;
    // Refers to the engine and the types, so it is declared after them and destroyed before them.
    // It stays empty until the constructor has registered the types.
    std::optional<Resources> resources;
    TemplatePtr toggle;
};

void InstantiateToggles(benchmark::State& state) {
    Content content;
    Scene& scene = content.engine.GetScene();
    for (auto _ : state) {
        Node& parent = scene.Create("Parent");
        for (int i = 0; i < WIDGETS; ++i) Instantiate(*content.toggle, &parent);
        // Cleaning up isn't part of the measurement, but it has to happen in each iteration, or
        // the scene would keep growing.
        state.PauseTiming();
        Destroy(parent);
        scene.FreeDestroyed();
        state.ResumeTiming();
    }
    const double widgets = static_cast<double>(state.iterations()) * WIDGETS;
    state.counters["widgets"] = benchmark::Counter(widgets, benchmark::Counter::kIsRate);
    // A rate is the total divided by the elapsed time. The total here is the number of widgets
    // times the nodes in one template.
    state.counters["nodes"] =
        benchmark::Counter(widgets * CountNodes(content.toggle->Root()), benchmark::Counter::kIsRate);
}
BENCHMARK(InstantiateToggles)->Unit(benchmark::kMillisecond);

void LoadToggle(benchmark::State& state) {
    Content content;
    // The second pair of parentheses runs the function that LoadTemplate returns, so both steps of
    // loading are timed.
    for (auto _ : state) benchmark::DoNotOptimize(LoadTemplate(*content.resources, "widgets/toggle")());
}
BENCHMARK(LoadToggle)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
