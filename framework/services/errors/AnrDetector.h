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

/// Detects from another thread when the main thread hangs (ANR, "application not responding"). It then writes
/// a record, and removes it if the main thread continues. So any record that remains is of a hang that ended
/// the app. Only the first hang in each run is recorded.
class AnrDetector final : public ICustomService,
                          public IMainThreadTicker,
                          public WeakTarget,
                          public std::enable_shared_from_this<AnrDetector> {
public:
    static constexpr const char* DIR = "vorlith/anr";

    AnrDetector(ServiceLocator& services, int millisecondsToLogAnr, std::shared_ptr<IAnrSaver> saver);
    /// From now on `Tick` must be called regularly on the main thread.
    void Start();

    void Tick() override { Reset(); }
    /// Ignores hangs until `Resume`, since a sleeping app has no ticks. After `Start`, both functions are
    /// called automatically.
    void Pause();
    void Resume();
    void ChangeActivity(bool isActive) { isActive ? Resume() : Pause(); }

private:
    void OnPaused(bool isPaused) { ChangeActivity(!isPaused); }
    void Stop();
    void Watch(IThreadRun& run);
    void Save();
    /// Called in every frame, so it uses no locks or files unless there is a record.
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
