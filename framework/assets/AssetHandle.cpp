/*
 * Counts the users of an asset separately from the pointers to its handle, and tells listeners
 * when the asset arrives or improves. The count starts at 1; once it is 0, the content is dropped
 * and the handle can't be revived. Completion happens once, while updates can follow repeatedly.
 */
#include "framework/assets/AssetHandle.h"

#include "engine/core/Log.h"
#include "framework/core/Format.h"

namespace framework {

void AssetHandle::OnCompleted(Listener listener) {
    if (_isCompleted) return listener(*this);
    _onCompleted.Subscribe(Guard(std::move(listener)));
}

void AssetHandle::OnUpdated(Listener listener) {
    _onUpdated.Subscribe(Guard(std::move(listener)));
}

bool AssetHandle::Retain() {
    if (IsReleased()) return false;
    ++_referenceCount;
    return true;
}

void AssetHandle::Release() {
    // Checking for a released handle first keeps the count from going below 0. With two users, the
    // first call leaves 1, the second drops the asset, and a third does nothing.
    if (IsReleased() || --_referenceCount > 0) return;
    _resource = {};
}

void AssetHandle::ForceRelease() {
    _referenceCount = 0;
    _resource = {};
}

void AssetHandle::SetResource(AssetResource resource, AssetSource source) {
    if (_isCompleted) {
        if (_logger) _logger->Error(SafeFormat("cannot set resource more than once: {0}", _info.ToText()));
        return;
    }
    _source = source;
    // Set this before the listeners run, so that one that subscribes during the notification is
    // called right away instead of being cleared unheard.
    _isCompleted = true;
    if (IsReleased()) return Log("asset already released, releasing resource: {0}", _info.ToText());
    _resource = std::move(resource);
    Log("asset handle resource set: {0}", _info.ToText());
    // A listener may drop the last pointer to this handle.
    const auto keepAlive = shared_from_this();
    _onCompleted.Raise(*this);
    _onCompleted.Clear();
}

void AssetHandle::UpdateResource(AssetHandle& updated) {
    Log("asset updated\n{0}", updated._info.ToText());
    const auto keepAlive = shared_from_this();
    // The resource is copied, not moved, because `updated` may have other users.
    if (!IsReleased() && updated._resource) {
        _resource = updated._resource;
        _info = updated._info;
        _source = updated._source;
        _onUpdated.Raise(*this);
    }
    // This gives up one use of `updated` even if nothing was taken from it.
    updated.Release();
}

void AssetHandle::ChangeAssetToLoad(AssetInfo info) {
    if (info.id != _info.id) {
        if (_logger)
            _logger->Error(
                SafeFormat("cannot change asset to load from:\n{0}\nto\n{1}", _info.ToText(), info.ToText()));
        return;
    }
    Log("changing asset to load\nto:{0}", info.ToText());
    _info = std::move(info);
}

void AssetHandle::Notify(const Listener& listener, AssetHandle& handle) {
    try {
        listener(handle);
    } catch (...) {
        engine::log::Exception(std::current_exception(), "Listener of the asset " + handle._info.ToText());
    }
}

// Wraps the listener so that an exception ends in `Notify` and doesn't interrupt the signal.
AssetHandle::Listener AssetHandle::Guard(Listener listener) {
    return [listener = std::move(listener)](AssetHandle& handle) { Notify(listener, handle); };
}

void AssetHandle::Log(std::string_view format, const std::string& text) const {
    if (_logger) _logger->Info(SafeFormat(format, text));
}

}  // namespace framework
