#pragma once

#include <memory>
#include <optional>
#include <string>

#include "framework/core/ConcurrentValues.h"
#include "framework/core/ICustomService.h"
#include "framework/core/IMainThreadTicker.h"
#include "framework/core/LockedObject.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/errors/IAnrSaver.h"

namespace framework {

class IFileStorage;
class IThreadRun;
class ServiceLocator;

/// Watches from another thread whether the main thread still gets on. A hang leaves a record that goes again
/// when the main thread does: what stays are hangs that have ended the app.
class AnrDetector final : public ICustomService,
                          public IMainThreadTicker,
                          public WeakTarget,
                          public std::enable_shared_from_this<AnrDetector> {
public:
    static constexpr const char* DIR = "vorlith/anr";

    AnrDetector(ServiceLocator& services, int millisecondsToLogAnr, std::shared_ptr<IAnrSaver> saver);
    /// From now on the main thread has to tick.
    void Start();

    void Tick() override { Reset(); }
    /// While the app sleeps nobody ticks.
    void Pause();
    void Resume();
    void ChangeActivity(bool isActive) { isActive ? Resume() : Pause(); }

private:
    void OnPaused(bool isPaused) { ChangeActivity(!isPaused); }
    void Stop();
    void Watch(IThreadRun& run);
    void Save();
    /// Free of locks and files unless there is a record.
    void Reset();
    void RemoveRecord();

    ServiceLocator& _services;
    IFileStorage& _fileStorage;
    const std::shared_ptr<IAnrSaver> _saver;
    const int _anrDelay;
    ConcurrentBool _running{true};
    ConcurrentBool _isMainThreadAlive{true};
    ConcurrentBool _isAnr;
    ConcurrentBool _isPaused;
    ConcurrentLong _counter;
    ConcurrentBool _hasSavedFile;
    LockedObject<std::string> _lastSavedFileName;
};

}  // namespace framework
