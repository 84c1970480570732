/*
 * Times groups and recordings with the engine's real-time clock; both kinds share one handle
 * counter and one map while they run, then move to a bounded list.
 */
#include "platform/tuner/HostTuner.h"

#include "engine/core/Engine.h"

namespace platform {

HostTuner::HostTuner(engine::Engine& engine) : _engine(engine) {
    _engine.Provide<ILoadingTuner>(*this);
}

HostTuner::~HostTuner() {
    _engine.Withdraw<ILoadingTuner>();
}

auto HostTuner::StartGroup(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) -> Handle {
    return Begin({.isGroup = true, .metadata = metadata, .annotation = annotation});
}

auto HostTuner::StartRecording(const LoadingMetadata& metadata, const LoadingAnnotation& annotation)
    -> Handle {
    return Begin({.isGroup = false, .metadata = metadata, .annotation = annotation});
}

auto HostTuner::Begin(Measurement measurement) -> Handle {
    measurement.seconds = _engine.GetClock().RealTime();
    // Incrementing first makes the first handle 1, so 0 stays free to mean none.
    _running.emplace(++_lastHandle, measurement);
    return _lastHandle;
}

void HostTuner::Stop(Handle handle) {
    const auto running = _running.extract(handle);
    // A handle that is 0, unknown or already stopped has no entry and adds no result.
    if (!running) return;
    Measurement measurement = running.mapped();
    // Started at 12.0 and stopped at 14.5 gives 2.5.
    measurement.seconds = _engine.GetClock().RealTime() - measurement.seconds;
    _measurements.push_back(measurement);
    if (_measurements.size() > MAX_MEASUREMENTS) _measurements.pop_front();
}

}  // namespace platform
