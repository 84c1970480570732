/*
 * Runs one cleanup at a time, spread over several frames. `Clean` hands the request to the main
 * thread, where `CleanInternal` queues its callback and starts `CleanStepByStep` unless that is
 * already running. The routine waits until cleaning isn't suppressed and loading has finished or
 * taken too long, then pauses the loader for the actual unloading. Requests made in the meantime
 * share the running cleanup and its queue of callbacks.
 */
#include "framework/assets/ResourceCleanerHeavy.h"

#include <cmath>
#include <utility>

#include "framework/core/Format.h"

namespace framework {
namespace {

constexpr double MAX_RESOURCE_CLEAN_WAIT_TIME_SEC = 5;
constexpr double SUPPRESS_CLEANING_TIMEOUT = 5;

}  // namespace

ResourceCleanerHeavy::ResourceCleanerHeavy(Parts parts, std::unique_ptr<ILogger> logger,
                                           std::uint32_t unloadAssetsFrequency)
    : _parts(parts), _logger(std::move(logger)), _unloadAssetsFrequency(unloadAssetsFrequency) {
    _parts.application.AddOnApplicationPause(Bind<&ResourceCleanerHeavy::OnAppPause>(this));
}

ResourceCleanerHeavy::~ResourceCleanerHeavy() {
    _parts.runner.Stop(_routine);
    // The routine may have been stopped between `PauseLoading` and `ResumeLoading`, which would
    // leave the loader paused.
    if (_isCleaning) _parts.assetsLoader.ResumeLoading();
}

void ResourceCleanerHeavy::Clean(std::function<void()> onFinished, bool force, bool forceResourcesUnload) {
    _logger->Info("clean request");
    // The dispatcher refuses this only while the app is shutting down, when cleaning is no longer needed.
    _parts.dispatcher.TryExecuteOnMainThreadAsync(
        WhileAlive([this, onFinished = std::move(onFinished), force, forceResourcesUnload] {
            CleanInternal(onFinished, force, forceResourcesUnload);
        }));
}

void ResourceCleanerHeavy::PauseCleaning() {
    // Another call while the flag is set keeps the first start time, so repeated calls don't
    // prolong the pause.
    if (std::exchange(_isSuppressed, true)) return;
    _suppressedSince = Now();
}

void ResourceCleanerHeavy::CleanInternal(std::function<void()> onFinished, bool force,
                                         bool forceResourcesUnload) {
    const bool isAsked = force || forceResourcesUnload;
    if (onFinished) {
        if (isAsked)
            _onFinishedOnce.push_back(std::move(onFinished));
        else
            onFinished();
    }
    if (!isAsked) return;
    if (std::exchange(_isCleaning, true)) return _logger->Info("in progress... not starting again");
    _logger->Info("cleaning resources");
    _routine = _parts.runner.Run(CleanStepByStep(forceResourcesUnload));
}

engine::Routine ResourceCleanerHeavy::CleanStepByStep(bool forceResourcesUnload) {
    if (IsCleaningSuppressed()) {
        _logger->Info("Cleaning suppressed, calling 'finished' and waiting...");
        NotifyFinished();
    }
    // Lets at least one frame pass, even if cleaning isn't suppressed.
    do co_await engine::NextFrame();
    while (IsCleaningSuppressed());

    // Only a `ResetWaitTime` during the wait below lifts its limit. Earlier calls are forgotten
    // here.
    _waitsWithoutLimit = false;
    double since = Now();
    while (HasToWaitForAssets(since)) co_await engine::NextFrame();
    _parts.assetsLoader.PauseLoading();
    co_await engine::NextFrame();
    Unload(forceResourcesUnload);
    _parts.assetsLoader.ResumeLoading();
    // Cleared before the callbacks run, so that they see the cleanup as finished.
    _isCleaning = false;
    NotifyFinished();
    _logger->Info("clean finished");
}

bool ResourceCleanerHeavy::HasToWaitForAssets(double& since) {
    if (!_parts.assetsLoader.IsCurrentlyLoadingAsset()) return false;
    // Moving the start along keeps `waited` near 0, so the limit isn't reached however long the
    // loading takes.
    if (_waitsWithoutLimit) since = Now();
    const double waited = Now() - since;
    if (waited <= MAX_RESOURCE_CLEAN_WAIT_TIME_SEC) return true;
    _logger->Info(SafeFormat("waiting too long for bundle load...\nwait time: {0}", waited));
    return false;
}

void ResourceCleanerHeavy::Unload(bool isForced) {
    ++_cleanings;
    // The count starts at 1 but is later reset to 0. With a frequency of 3, the second cleanup is
    // due (count 3), then every third one after it. A forced unload restarts the count too. The
    // check for 0 prevents a division by zero.
    const bool isDue = _unloadAssetsFrequency == 0 || _cleanings % _unloadAssetsFrequency == 0;
    if (!isDue && !isForced) return _parts.assetsLoader.CleanReleased();
    _logger->Info(isForced ? "unloading unused assets (forced)" : "unloading unused assets");
    _parts.assetsLoader.UnloadUnused();
    _cleanings = 0;
}

bool ResourceCleanerHeavy::IsCleaningSuppressed() {
    // No timer ends the pause: the flag is cleared when a cleanup asks after the timeout.
    if (_isSuppressed && std::abs(Now() - _suppressedSince) > SUPPRESS_CLEANING_TIMEOUT)
        _isSuppressed = false;
    return _isSuppressed;
}

void ResourceCleanerHeavy::NotifyFinished() {
    // The queue is emptied first, so a callback added during the loop can't disturb it and waits
    // for the next round.
    for (const auto& onFinished : std::exchange(_onFinishedOnce, {})) {
        // An exception must not skip the other callbacks or break off the routine that called
        // this.
        try {
            onFinished();
        } catch (...) {
            _logger->Exception(std::current_exception());
        }
    }
}

void ResourceCleanerHeavy::OnAppPause(bool isPaused) {
    if (!isPaused) ResetWaitTime();
}

}  // namespace framework
