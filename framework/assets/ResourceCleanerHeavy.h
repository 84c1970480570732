#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/assets/AssetsLoader.h"
#include "framework/core/IApplicationController.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ITimestampGenerator.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// Frees the memory of assets that are no longer in use.
class IResourceCleaner {
public:
    virtual ~IResourceCleaner() = default;

    /// Starts a cleanup if one of the flags is set, unless one is already running. With
    /// `forceResourcesUnload`, the new cleanup also empties the cache of pictures. Calls `onFinished` after
    /// the cleanup or, if neither flag is set, by the next frame.
    virtual void Clean(std::function<void()> onFinished, bool force, bool forceResourcesUnload) = 0;
    /// Postpones cleanups for a few seconds, or until `ResumeCleaning`. A cleanup that would start in the
    /// meantime calls `onFinished` right away and runs later.
    virtual void PauseCleaning() = 0;
    virtual void ResumeCleaning() = 0;
    /// Lets the current cleanup wait as long as assets are loading, without the usual time limit.
    virtual void ResetWaitTime() = 0;
    virtual bool IsCleaning() const = 0;
};

/// Waits until no assets are loading, but only a few seconds, then pauses loading and cleans: it forgets the
/// released handles, and sometimes also empties the cache of pictures. Assets outside the cache need no
/// cleanup, since they are freed when their last user releases them. Only pictures that were taken from the
/// cache stay in memory until `AssetsLoader` shuts down.
class ResourceCleanerHeavy final : public IResourceCleaner, public WeakTarget {
public:
    struct Parts {
        ICoroutineRunner& runner;
        IDispatcher& dispatcher;
        AssetsLoader& assetsLoader;
        ITimestampGenerator& timestamps;
        IApplicationController& application;
    };

    /// Every `unloadAssetsFrequency`-th cleanup also empties the cache of pictures, the first time one
    /// cleanup earlier. With 0 or 1, every cleanup does.
    ResourceCleanerHeavy(Parts parts, std::unique_ptr<ILogger> logger, std::uint32_t unloadAssetsFrequency);
    ~ResourceCleanerHeavy() override;

    void Clean(std::function<void()> onFinished, bool force, bool forceResourcesUnload) override;
    void PauseCleaning() override;
    void ResumeCleaning() override { _isSuppressed = false; }
    void ResetWaitTime() override { _waitsWithoutLimit = true; }
    bool IsCleaning() const override { return _isCleaning; }

private:
    void CleanInternal(std::function<void()> onFinished, bool force, bool forceResourcesUnload);
    engine::Routine CleanStepByStep(bool forceResourcesUnload);
    bool HasToWaitForAssets(double& since);
    void Unload(bool isForced);
    bool IsCleaningSuppressed();
    void NotifyFinished();
    void OnAppPause(bool isPaused);
    double Now() const { return _parts.timestamps.GetSecondsFromStartup(); }

    const Parts _parts;
    const std::unique_ptr<ILogger> _logger;
    const std::uint32_t _unloadAssetsFrequency;
    std::uint32_t _cleanings = 1;
    bool _isCleaning = false;
    bool _waitsWithoutLimit = false;
    bool _isSuppressed = false;
    double _suppressedSince = 0;
    std::vector<std::function<void()>> _onFinishedOnce;
    engine::RoutineHandle _routine;
};

}  // namespace framework
