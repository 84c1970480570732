#pragma once

#include <functional>

#include "framework/localdata/ILocalDataStorage.h"

namespace framework {

/// The part of a setting that doesn't depend on its type, for `LocalDataGroup`.
class ILocalDataSetting {
public:
    virtual ~ILocalDataSetting() = default;

    virtual const std::string& Tag() const = 0;
    /// Drops the cached value, so that the next `Get` loads it from the storage again.
    virtual void Clear() = 0;
};

/// A typed value that is stored on the device and survives a restart. Use it on one thread at a time.
///
/// If the value may be missing, use an optional as `T`.
template <class T>
class LocalDataSetting final : public ILocalDataSetting {
public:
    /// Called after each `Set`, even if the value is still the same.
    using SetHandler = std::function<void(LocalDataSetting& setting)>;

    LocalDataSetting(ILocalDataStorage& storage, std::string tag, T defaultValue, SetHandler onSet = {})
        : _tag(std::move(tag)),
          _storage(storage),
          _defaultValue(std::move(defaultValue)),
          _onSet(std::move(onSet)) {}

    const std::string& Tag() const override { return _tag; }

    /// The returned reference stays valid and its value unchanged until the next `ServiceLocator::Tick`, even
    /// if `Set` is called.
    const T& Get() {
        if (!_value) {
            try {
                Replace(std::make_shared<const T>(_storage.Load(_tag, _defaultValue)));
            } catch (const std::exception&) {
                // Don't cache the default: the next attempt may find the stored value.
                return _defaultValue;
            }
        }
        return *_value;
    }

    void Set(T value) {
        _storage.Save(_tag, value);
        Replace(std::make_shared<const T>(std::move(value)));
        if (_onSet) _onSet(*this);
    }

    /// Passes a copy of the current value to `action`, and stores the value that `action` returns. If it
    /// returns nothing, stores the copy with its changes. A missing value is passed as an empty one.
    template <class Action>
    void Modify(Action&& action) {
        T value = Get();
        if constexpr (StoredValue::IS<T, std::optional>) {
            if (!value) value.emplace();
            Set(Modified(std::move(*value), action));
        } else {
            Set(Modified(std::move(value), action));
        }
    }

    void Clear() override { Replace(nullptr); }

private:
    void Replace(std::shared_ptr<const T> value) {
        if (_value) _storage.KeepForThisFrame(std::move(_value));
        _value = std::move(value);
    }

    template <class Value, class Action>
    static T Modified(Value value, Action& action) {
        if constexpr (std::is_void_v<std::invoke_result_t<Action&, Value&>>) {
            action(value);
            return value;
        } else {
            return action(value);
        }
    }

    const std::string _tag;
    ILocalDataStorage& _storage;
    const T _defaultValue;
    const SetHandler _onSet;
    std::shared_ptr<const T> _value;
};

}  // namespace framework
