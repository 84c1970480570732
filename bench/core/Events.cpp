/*
 * Compares what it costs to bring one event to 1, 10 or 1000 listeners: by direct virtual calls,
 * through the hub to components, and through the hub to plain objects. The listeners do the same
 * small addition, so the differences come from the delivery. For the hub, RaiseAndDeliver
 * subscribes the listeners before the timed loop; each pass then raises a new event and ticks the
 * dispatcher.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "engine/core/Engine.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/Dispatcher.h"
#include "framework/core/EventsHub.h"

namespace framework {
namespace {

struct Scored : IEventData {
    int points = 1;
};

class Board : public engine::Component, public IEventListener<Scored> {
public:
    void OnEvent(const Scored& e) override { _sum += e.points; }

private:
    int _sum = 0;
};

class Rule : public WeakTarget, public IEventListener<Scored> {
public:
    void OnEvent(const Scored& e) override { _sum += e.points; }

private:
    int _sum = 0;
};

/// Calls the listeners directly, for comparison with the hub.
void CallVirtually(benchmark::State& state) {
    engine::Engine engine({});
    std::vector<IEventListener<Scored>*> listeners;
    for (int i = 0; i < state.range(0); ++i)
        listeners.push_back(&engine.GetScene().Create("board").Add<Board>());
    for (auto _ : state) {
        // The event is allocated in each pass, as it is for the hub, so that the comparison stays
        // fair.
        const auto event = std::make_shared<const Scored>();
        for (IEventListener<Scored>* listener : listeners) listener->OnEvent(*event);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(CallVirtually)->Arg(1)->Arg(10)->Arg(1000);

template <class TAdd>
void RaiseAndDeliver(benchmark::State& state, TAdd add) {
    engine::Engine engine({});
    ApplicationController controller;
    Dispatcher dispatcher(controller);
    EventsHub hub(nullptr, &dispatcher);
    for (int i = 0; i < state.range(0); ++i) add(hub, engine);
    for (auto _ : state) {
        hub.Rise(std::make_shared<Scored>());
        dispatcher.Tick();
        benchmark::ClobberMemory();
    }
}

void RaiseToComponents(benchmark::State& state) {
    RaiseAndDeliver(state, [](EventsHub& hub, engine::Engine& engine) {
        hub.Subscribe<Scored>(&engine.GetScene().Create("board").Add<Board>());
    });
}
BENCHMARK(RaiseToComponents)->Arg(1)->Arg(10)->Arg(1000);

void RaiseToRules(benchmark::State& state) {
    // The hub gets plain pointers. The rules are declared out here so that they outlive it, and
    // held by unique_ptr so that they stay in place when the vector grows.
    std::vector<std::unique_ptr<Rule>> rules;
    RaiseAndDeliver(state, [&](EventsHub& hub, engine::Engine&) {
        hub.Subscribe<Scored>(rules.emplace_back(std::make_unique<Rule>()).get());
    });
}
BENCHMARK(RaiseToRules)->Arg(1)->Arg(10)->Arg(1000);

}  // namespace
}  // namespace framework
