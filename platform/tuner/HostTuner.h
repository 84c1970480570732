#pragma once

#include <deque>
#include <map>

#include "platform/tuner/ILoadingTuner.h"

namespace engine {
class Engine;
}

namespace platform {

/// Keeps the latest measurements to itself. The engine knows it as `ILoadingTuner` while it lives.
class HostTuner final : public ILoadingTuner {
public:
    struct Measurement {
        bool isGroup = false;
        LoadingMetadata metadata;
        LoadingAnnotation annotation;
        double seconds = 0;
    };
    static constexpr std::size_t MOST_MEASUREMENTS = 100;

    explicit HostTuner(engine::Engine& engine);
    ~HostTuner() override;
    HostTuner(const HostTuner&) = delete;
    HostTuner& operator=(const HostTuner&) = delete;

    TunerStart Start() override { return _start; }
    void SetOnUploaded(TextHandler handler) override { _onUploaded = std::move(handler); }
    void SetOnFidelityParameters(TextHandler handler) override { _onFidelity = std::move(handler); }
    Handle StartGroup(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) override;
    void StopGroup(Handle group) override { Stop(group); }
    Handle StartRecording(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) override;
    void StopRecording(Handle recording) override { Stop(recording); }

    /// What has ended, the oldest first.
    const std::deque<Measurement>& Measurements() const { return _measurements; }

    // What can befall a device.

    void SetStart(TunerStart start) { _start = start; }
    void Upload(const std::string& request) const;
    void ChangeFidelity(const std::string& parameters) const;

private:
    Handle Begin(Measurement measurement);
    void Stop(Handle handle);

    engine::Engine& _engine;
    TunerStart _start = TunerStart::Ok;
    TextHandler _onUploaded;
    TextHandler _onFidelity;
    Handle _lastHandle = 0;
    /// With the time of their start.
    std::map<Handle, Measurement> _running;
    std::deque<Measurement> _measurements;
};

}  // namespace platform
