#pragma once

#include <deque>
#include <map>

#include "platform/tuner/ILoadingTuner.h"

namespace engine {
class Engine;
}

namespace platform {

/// Keeps the latest measurements in memory. It sends nothing, so it never calls the handlers. Registered with
/// the engine as `ILoadingTuner` while it exists.
class HostTuner final : public ILoadingTuner {
public:
    struct Measurement {
        bool isGroup = false;
        LoadingMetadata metadata;
        LoadingAnnotation annotation;
        double seconds = 0;
    };
    static constexpr std::size_t MAX_MEASUREMENTS = 100;

    explicit HostTuner(engine::Engine& engine);
    ~HostTuner() override;
    HostTuner(const HostTuner&) = delete;
    HostTuner& operator=(const HostTuner&) = delete;

    TunerStart Start() override { return TunerStart::Ok; }
    void SetOnUploaded(TextHandler) override {}
    void SetOnFidelityParameters(TextHandler) override {}
    Handle StartGroup(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) override;
    void StopGroup(Handle group) override { Stop(group); }
    Handle StartRecording(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) override;
    void StopRecording(Handle recording) override { Stop(recording); }

    /// The latest finished measurements, with the oldest first.
    const std::deque<Measurement>& Measurements() const { return _measurements; }

private:
    Handle Begin(Measurement measurement);
    void Stop(Handle handle);

    engine::Engine& _engine;
    Handle _lastHandle = 0;
    /// Measurements that haven't finished: `seconds` is the time at which they started.
    std::map<Handle, Measurement> _running;
    std::deque<Measurement> _measurements;
};

}  // namespace platform
