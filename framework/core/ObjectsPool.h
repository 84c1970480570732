#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "framework/core/ConcurrentList.h"
#include "framework/core/Format.h"
#include "framework/core/ILogger.h"
#include "framework/core/LockedObject.h"

namespace framework {

/// Keeps objects for reuse instead of creating new ones each time. The last one returned is handed out first.
/// T is a handle that can be empty: `Ref`, `shared_ptr` or a pointer.
template <class T>
class ObjectsPool {
public:
    /// Without `validateFunction`, every object whose handle isn't empty counts as valid. `logger` may be
    /// null.
    ObjectsPool(ILogger* logger, std::function<T()> createFunction,
                std::function<void(const T&)> destroyFunction,
                std::function<bool(const T&)> validateFunction = nullptr,
                std::function<void(const T&)> beforeReturnFunction = nullptr)
        : _logger(logger),
          _createFunction(std::move(createFunction)),
          _destroyFunction(std::move(destroyFunction)),
          _validateFunction(std::move(validateFunction)),
          _beforeReturnFunction(std::move(beforeReturnFunction)) {
        if (!_createFunction) ReportMissing("createFunction");
    }

    std::size_t FreeItemsCount() const {
        return _objectsWaiting.Get([](const auto& waiting) { return waiting.size(); });
    }
    std::size_t DispatchedItemsCount() const { return _objectsDispatched.Count(); }
    /// Returns the objects in use, in the order in which they were handed out.
    std::vector<T> GetDispatchedObjects() const { return _objectsDispatched.CopyToArray(); }

    /// Returns a free object, or a new one if there is none. Drops free objects that are no longer valid. A
    /// new object that isn't valid is returned all the same, but doesn't count as handed out.
    T GetOrCreate() {
        for (T item{}; TryPop(item);) {
            if (!IsValid(item)) continue;
            _objectsDispatched.Add(item);
            return item;
        }
        if (!_createFunction) {
            ReportMissing("_createFunction");
            return T{};
        }
        T created = _createFunction();
        if (IsValid(created)) _objectsDispatched.Add(created);
        return created;
    }

    void Return(const T& item) {
        if (!IsValid(item)) return ReportError("Trying to return invalid object");
        const bool isWaiting = _objectsWaiting.Get([&](const auto& waiting) {
            return std::find(waiting.begin(), waiting.end(), item) != waiting.end();
        });
        if (isWaiting) return ReportError("Cannot return item to pool: already returned");
        if (!_objectsDispatched.Contains(item)) ReportError("Cannot find object in dispatched objects");

        const T returned = item;
        if (_beforeReturnFunction) _beforeReturnFunction(returned);
        _objectsDispatched.Remove(returned);
        Push(returned);
    }
    /// Returns all valid objects in use to the pool, starting with the last one handed out.
    void ReturnAll() {
        const std::vector<T> dispatched = GetDispatchedObjects();
        std::for_each(dispatched.rbegin(), dispatched.rend(), [this](const T& item) { Return(item); });
    }

    /// Creates objects in advance. Returns how many of them are valid.
    std::size_t WarmUp(std::size_t objectsToCreate) {
        if (!_createFunction) {
            ReportMissing("_createFunction");
            return 0;
        }
        std::size_t added = 0;
        for (std::size_t i = 0; i < objectsToCreate; ++i) {
            T created = _createFunction();
            if (!IsValid(created)) continue;
            Push(std::move(created));
            ++added;
        }
        return added;
    }

    /// Destroys all objects, including those in use.
    void ClearAll() {
        if (!_destroyFunction) ReportMissing("_destroyFunction");
        for (const T& item : GetDispatchedObjects()) DestroyIfValid(item);
        _objectsDispatched.Clear();
        for (T item{}; TryPop(item);) DestroyIfValid(item);
    }
    /// Destroys free objects until only `value` of them are left.
    void TrimFreeInstancesToValue(std::size_t value) {
        const std::size_t waiting = FreeItemsCount();
        std::string firstName;
        std::size_t trimmed = 0;
        T item{};
        for (std::size_t i = value; i < waiting && TryPop(item); ++i) {
            if (!IsValid(item)) continue;
            if (trimmed++ == 0) firstName = NameOf(item);
            DestroyIfValid(item);
        }
        if (trimmed > 0 && _logger)
            _logger->Info(
                SafeFormat("Trimmed object with name: {0}. Trimmed count: {1}", firstName, trimmed));
    }

private:
    static std::string NameOf(const T& item) {
        if constexpr (requires { item->Path(); })
            return item->Path();
        else
            return engine::TypeName(typeid(T));
    }

    bool IsValid(const T& item) const {
        return _validateFunction ? _validateFunction(item) : static_cast<bool>(item);
    }
    void DestroyIfValid(const T& item) {
        if (_destroyFunction && IsValid(item)) _destroyFunction(item);
    }

    void Push(T item) {
        _objectsWaiting.Invoke([&](auto& waiting) { waiting.push_back(std::move(item)); });
    }
    bool TryPop(T& item) {
        return _objectsWaiting.Get([&](auto& waiting) {
            if (waiting.empty()) return false;
            item = std::move(waiting.back());
            waiting.pop_back();
            return true;
        });
    }

    void ReportError(std::string_view text) const {
        if (_logger) _logger->Error(text);
    }
    void ReportMissing(const char* argument) const {
        if (_logger)
            _logger->Exception(std::make_exception_ptr(
                std::invalid_argument(std::string("the argument is missing: ") + argument)));
    }

    LockedObject<std::vector<T>> _objectsWaiting;
    ConcurrentList<T> _objectsDispatched;
    ILogger* _logger;
    std::function<T()> _createFunction;
    std::function<void(const T&)> _destroyFunction;
    std::function<bool(const T&)> _validateFunction;
    std::function<void(const T&)> _beforeReturnFunction;
};

}  // namespace framework
