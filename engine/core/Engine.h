#pragma once

#include <array>
#include <atomic>
#include <filesystem>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Routine.h"
#include "engine/core/Scene.h"
#include "engine/core/Signal.h"

namespace engine {

/// The points of a frame at which other parts of the engine do their work. Between Input and Motion the
/// scene's components are started and updated, then routines are stepped; LateUpdate follows Layout, which
/// comes once more before Draw.
enum class Phase { Input, Motion, Layout, Draw };

struct EngineConfig {
    std::string productName = "Tarnwick";
    std::string version;
    /// Where the game may keep files between runs.
    std::filesystem::path dataFolder;
    const TimeSource* time = nullptr;
};

/// The frame loop and what lives as long as it. There is one at a time, on the main thread.
class Engine {
public:
    explicit Engine(EngineConfig config);
    ~Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;

    static Engine& Current();
    static bool Exists() { return _current; }

    const EngineConfig& Config() const { return _config; }
    Clock& GetClock() { return _clock; }
    Scene& GetScene() { return _scene; }
    Routines& GetRoutines() { return _routines; }

    /// What draws; empty without a display.
    const std::string& GraphicsDeviceName() const { return _graphicsDeviceName; }
    void SetGraphicsDeviceName(std::string name) { _graphicsDeviceName = std::move(name); }

    /// One frame.
    void Step();
    /// Frames at the target rate until the game has quit.
    void Run();
    void SetTargetFrameRate(int framesPerSecond) { _targetFrameRate = framesPerSecond; }

    /// Called in every frame at this point, in the order of adding. A failure is reported and goes no
    /// further.
    void AddStep(Phase phase, std::function<void()> step);
    /// Runs on the main thread at the beginning of the next frame. May be called on any thread.
    void Post(std::function<void()> action);

    /// Notices reach the game in the next frame. The time spent asleep is no game time. A second pause in a
    /// row is ignored, and so is a resume without a pause: some systems report one when a window is no longer
    /// maximised.
    void NotifyPause(bool isPaused);
    void NotifyFocus(bool hasFocus);
    /// Raises Quitting in the next frame, which is the last one.
    void Quit();
    bool HasQuit() const { return _hasQuit; }
    Signal<>& Quitting() { return _quitting; }
    /// Raised with true when the game goes to sleep and with false when it is back.
    Signal<bool>& Pausing() { return _pausing; }

    /// Makes one of the engine's parts known by its type, such as the display.
    template <class T>
    void Provide(T& part) {
        _parts[typeid(T)] = &part;
    }
    template <class T>
    void Withdraw() {
        _parts.erase(typeid(T));
    }
    /// Null when there is none.
    template <class T>
    T* Find() const {
        const auto part = _parts.find(typeid(T));
        return part == _parts.end() ? nullptr : static_cast<T*>(part->second);
    }
    template <class T>
    T& Get() const {
        if (T* part = Find<T>()) return *part;
        throw std::logic_error("the engine runs without " + TypeName(typeid(T)));
    }

private:
    void DeliverNotices();
    void RunSteps(Phase phase);

    static Engine* _current;

    EngineConfig _config;
    TimeSource _realTime;
    Clock _clock;
    Routines _routines;
    std::string _graphicsDeviceName;
    std::unordered_map<std::type_index, void*> _parts;
    std::array<std::vector<std::function<void()>>, 4> _steps;
    std::mutex _postedMutex;
    std::vector<std::function<void()>> _posted;
    Signal<> _quitting;
    Signal<bool> _pausing;
    int _targetFrameRate = 60;
    bool _isPaused = false;
    bool _hasQuit = false;
    /// Last, so that everything is still there while it is taken down.
    Scene _scene;
};

}  // namespace engine
