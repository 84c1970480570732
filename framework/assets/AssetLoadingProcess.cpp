/*
 * Moves requests from a queue into a limited set of running ones. Adding a request, resuming, or
 * finishing one schedules `LoadNext`, which starts whatever has room; the provider then completes
 * the request, which frees its place and schedules the next run. Requests whose handles were
 * released while they waited are dropped without being loaded.
 */
#include "framework/assets/AssetLoadingProcess.h"

#include <algorithm>

namespace framework {

// A limit of 0 is raised to 1, as otherwise nothing would ever start.
AssetLoadingProcess::AssetLoadingProcess(IDispatcher& dispatcher, IAssetProvider& provider,
                                         std::uint32_t maxConcurrentAssets, ILogger* logger,
                                         OnLoaded onLoaded)
    : _dispatcher(dispatcher),
      _provider(provider),
      _maxConcurrentAssets(std::max(1u, maxConcurrentAssets)),
      _logger(logger),
      _onLoaded(std::move(onLoaded)) {}

// An existing handle is returned without raising its reference count; a new one starts with a
// count of 1.
AssetHandlePtr AssetLoadingProcess::AddAssetRequest(const AssetInfo& info) {
    const auto isSame = [&info](const AssetRequestPtr& request) {
        return request->Info().id == info.id && !request->handle->IsReleased();
    };
    if (const auto queued = std::ranges::find_if(_queue, isSame); queued != _queue.end())
        return (*queued)->handle;
    if (const auto current = _inProgress.find(info.id); current != _inProgress.end()) {
        if (isSame(current->second)) return current->second->handle;
        // The request in progress has no users left. Forget it, so that its end isn't taken for the end of
        // the new one.
        _inProgress.erase(current);
    }

    auto request = std::make_shared<AssetRequest>(std::make_shared<AssetHandle>(info, _logger),
                                                  _provider.IsCachedLocally(info));
    // Files on the device go behind the others of their kind but before the first download, so
    // each kind keeps its order of arrival.
    const auto place =
        request->isCachedLocally
            ? std::ranges::find(_queue, false, [](const auto& r) { return r->isCachedLocally; })
            : _queue.end();
    _queue.insert(place, request);
    GetNextAsset();
    return request->handle;
}

void AssetLoadingProcess::Resume() {
    _isPaused = false;
    GetNextAsset();
}

void AssetLoadingProcess::GetNextAsset() {
    // One scheduled run is enough for many requests, because it goes through the whole queue.
    if (_isLoadScheduled) return;
    // Don't start loading right away: assets that a screen requests and releases in the same frame should
    // never be loaded.
    _isLoadScheduled = _dispatcher.TryExecuteOnMainThreadAsync(WhileAlive([this] { LoadNext(); }));
}

void AssetLoadingProcess::LoadNext() {
    // Reset this first: a request may complete inside `Start`, and must then be able to schedule
    // another run.
    _isLoadScheduled = false;
    const auto canStart = [this](const AssetRequestPtr& request) { return HasRoomFor(request); };
    while (!_isPaused) {
        // Search beyond the front, so that downloads can start while the places for files on the
        // device are taken, and the other way round.
        const auto next = std::ranges::find_if(_queue, canStart);
        if (next == _queue.end()) return;
        AssetRequestPtr request = std::move(*next);
        _queue.erase(next);
        if (!request->handle->IsReleased()) Start(std::move(request));
    }
}

bool AssetLoadingProcess::HasRoomFor(const AssetRequestPtr& request) const {
    const auto isAlike = [&](const auto& entry) {
        return entry.second->isCachedLocally == request->isCachedLocally;
    };
    return std::ranges::count_if(_inProgress, isAlike) < static_cast<std::ptrdiff_t>(_maxConcurrentAssets);
}

void AssetLoadingProcess::Start(AssetRequestPtr request) {
    const std::uint64_t id = request->Info().id;
    // The callback holds a plain pointer, because a shared one would make the request own itself.
    request->onCompleted = WhileAlive([this, id, key = request.get()](const AssetResource& resource) {
        if (resource) _onLoaded(key->Info(), resource);
        // A newer request may have taken this id by now, so erase the entry only if it is still
        // this request.
        const auto current = _inProgress.find(id);
        if (current != _inProgress.end() && current->second.get() == key) _inProgress.erase(current);
        GetNextAsset();
    });
    // Register the request before loading. The provider may complete it before `Load` returns, and
    // an entry added afterwards would keep its place occupied.
    _inProgress[id] = request;
    _provider.Load(std::move(request));
}

}  // namespace framework
