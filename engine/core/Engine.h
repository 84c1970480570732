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

/// The phases of a frame in which the steps of other engine parts run. Between Input and Motion, components
/// are started and updated, then routines are stepped. Layout runs twice, before and after LateUpdate.
enum class Phase { Input, Motion, Layout, Draw };

struct EngineConfig {
    std::string productName = "Tarnwick";
    std::string version;
    /// The folder in which the game may keep files between runs.
    std::filesystem::path dataFolder;
    const TimeSource* time = nullptr;
};

/// The frame loop and the objects that exist as long as it does. Only one engine can exist at a time, on the
/// main thread.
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

    /// The name of the graphics device. Empty in programs without an `App`.
    const std::string& GraphicsDeviceName() const { return _graphicsDeviceName; }
    void SetGraphicsDeviceName(std::string name) { _graphicsDeviceName = std::move(name); }

    /// Runs one frame.
    void Step();
    /// Runs frames until the game has quit, but not more per second than the target rate. If that is 0, there
    /// is no limit.
    void Run();
    void SetTargetFrameRate(int framesPerSecond) { _targetFrameRate = framesPerSecond; }

    /// Calls `step` in this phase of every frame, after the steps that were added earlier. An exception is
    /// logged and ends only that step.
    void AddStep(Phase phase, std::function<void()> step);
    /// Runs `action` on the main thread at the beginning of the next frame. Can be called on any thread.
    void Post(std::function<void()> action);

    /// Informs the game, in the next frame, that it was paused or resumed, or that it gained or lost the
    /// focus. After a pause, the time since the last frame doesn't count as game time. A repeated pause is
    /// ignored, and so is a resume without a pause, which some systems report when a window is no longer
    /// maximised.
    void NotifyPause(bool isPaused);
    void NotifyFocus(bool hasFocus);
    /// Raises Quitting in the next frame, which is the last one.
    void Quit();
    bool HasQuit() const { return _hasQuit; }
    Signal<>& Quitting() { return _quitting; }
    /// Raised with true when the game is paused and with false when it is resumed.
    Signal<bool>& Pausing() { return _pausing; }

    /// Registers a part of the program, such as the display, so that `Find` and `Get` return it by its type.
    template <class T>
    void Provide(T& part) {
        _parts[typeid(T)] = &part;
    }
    template <class T>
    void Withdraw() {
        _parts.erase(typeid(T));
    }
    /// Null if there is no such part.
    template <class T>
    T* Find() const {
        const auto part = _parts.find(typeid(T));
        return part == _parts.end() ? nullptr : static_cast<T*>(part->second);
    }
    template <class T>
    T& Get() const {
        if (T* part = Find<T>()) return *part;
        throw std::logic_error("the engine has no " + TypeName(typeid(T)));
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
    /// Declared last and so destroyed first, while all other members still exist.
    Scene _scene;
};

}  // namespace engine
