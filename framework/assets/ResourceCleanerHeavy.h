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

/// Frees the memory of what isn't shown any more.
class IResourceCleaner {
public:
    virtual ~IResourceCleaner() = default;

    /// Calls `onFinished` once: at the end of the cleaning, or at once when neither is forced, for then
    /// nothing is cleaned.
    virtual void Clean(std::function<void()> onFinished, bool force, bool forceResourcesUnload) = 0;
    /// For some seconds, or until `ResumeCleaning`. Who asks meanwhile needn't wait for the cleaning.
    virtual void PauseCleaning() = 0;
    virtual void ResumeCleaning() = 0;
    /// Gives what is being loaded more time.
    virtual void ResetWaitTime() = 0;
    virtual bool IsCleaning() const = 0;
};

/// Waits for what is being loaded, and lets nothing else load while it cleans. Each cleaning forgets the
/// handles that nobody uses; some of them empty the cache of pictures too. All else frees itself when its
/// last user goes.
class ResourceCleanerHeavy final : public IResourceCleaner, public WeakTarget {
public:
    struct Parts {
        ICoroutineRunner& runner;
        IDispatcher& dispatcher;
        AssetsLoader& assetsLoader;
        ITimestampGenerator& timestamps;
        IApplicationController& application;
    };

    /// Every so many cleanings the pictures go as well; 0 and 1 for all.
    ResourceCleanerHeavy(Parts parts, std::unique_ptr<ILogger> logger, std::uint32_t unloadAssetsFrequency);
    ~ResourceCleanerHeavy() override;

    void Clean(std::function<void()> onFinished, bool force, bool forceResourcesUnload) override;
    void PauseCleaning() override;
    void ResumeCleaning() override { _isSuppressed = false; }
    void ResetWaitTime() override { _hasMoreTime = true; }
    bool IsCleaning() const override { return _isCleaning; }

private:
    void CleanInternal(std::function<void()> onFinished, bool force, bool forceResourcesUnload);
    engine::Routine CleanStepByStep(bool forceResourcesUnload);
    bool HasToWaitForAssets(double& since);
    void Unload(bool isForced);
    bool IsCleaningSuppressed();
    void TellFinished();
    void OnAppPause(bool isPaused);
    double Now() const { return _parts.timestamps.GetSecondsFromStartup(); }

    const Parts _parts;
    const std::unique_ptr<ILogger> _logger;
    const std::uint32_t _unloadAssetsFrequency;
    std::uint32_t _cleanings = 1;
    bool _isCleaning = false;
    bool _hasMoreTime = false;
    bool _isSuppressed = false;
    double _suppressedSince = 0;
    std::vector<std::function<void()>> _onFinishedOnce;
    engine::RoutineHandle _routine;
};

}  // namespace framework
