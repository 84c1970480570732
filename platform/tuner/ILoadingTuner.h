#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/data/EnumNames.h"

namespace platform {

enum class TunerStart { Ok, NotSupported };

struct LoadingMetadata {
    enum class State {
        Unspecified = 0,
        FirstRun = 1,
        ColdStart = 2,
        WarmStart = 3,
        HotStart = 4,
        Between = 5
    };
    enum class Network { Unspecified = 0, Wifi = 1, Cellular = 2 };

    bool operator==(const LoadingMetadata&) const = default;

    State state = State::Unspecified;
    Network network = Network::Unspecified;
};

/// The game's ids of the scene, panel and stage to which a measurement belongs.
struct LoadingAnnotation {
    bool operator==(const LoadingAnnotation&) const = default;

    std::int32_t scene = 0;
    std::int32_t panel = 0;
    std::int32_t stage = 0;
};

/// Measures how long players wait while the game loads. Available through `Engine::Find`. Use it on the main
/// thread, where the handlers are called, too.
class ILoadingTuner {
public:
    /// 0 means none.
    using Handle = std::uint64_t;
    using TextHandler = std::function<void(const std::string& text)>;

    virtual ~ILoadingTuner() = default;

    virtual TunerStart Start() = 0;
    /// `handler` receives the name of the request with which measurements were uploaded.
    virtual void SetOnUploaded(TextHandler handler) = 0;
    /// `handler` receives the recommended graphics quality for this device.
    virtual void SetOnFidelityParameters(TextHandler handler) = 0;

    /// Starts to measure something that the player waits for. Recordings measure its parts.
    virtual Handle StartGroup(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) = 0;
    virtual void StopGroup(Handle group) = 0;
    virtual Handle StartRecording(const LoadingMetadata& metadata, const LoadingAnnotation& annotation) = 0;
    virtual void StopRecording(Handle recording) = 0;
};

}  // namespace platform

template <>
struct engine::EnumNames<platform::TunerStart> {
    static constexpr std::pair<std::string_view, platform::TunerStart> VALUES[] = {
        {"Ok", platform::TunerStart::Ok}, {"NotSupported", platform::TunerStart::NotSupported}};
};
