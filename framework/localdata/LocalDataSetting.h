#pragma once

#include <functional>

#include "framework/localdata/ILocalDataStorage.h"

namespace framework {

/// What a group knows of its settings.
class ILocalDataSetting {
public:
    virtual ~ILocalDataSetting() = default;

    virtual const std::string& Tag() const = 0;
    /// Forgets what was read; the storage keeps it.
    virtual void Clear() = 0;
};

/// A value that this device keeps between runs. For one thread at a time.
///
/// One that may be absent is an optional.
template <class T>
class LocalDataSetting final : public ILocalDataSetting {
public:
    /// Called after each writing, also of the same value.
    using SetHandler = std::function<void(LocalDataSetting& setting)>;

    LocalDataSetting(ILocalDataStorage& storage, std::string tag, T defaultValue, SetHandler onSet = {})
        : _tag(std::move(tag)),
          _storage(storage),
          _defaultValue(std::move(defaultValue)),
          _onSet(std::move(onSet)) {}

    const std::string& Tag() const override { return _tag; }

    const T& Get() {
        if (!_cachedValue) _cachedValue.emplace(_storage.Load(_tag, _defaultValue));
        return *_cachedValue;
    }

    void Set(T value) {
        _storage.Save(_tag, value);
        _cachedValue.emplace(std::move(value));
        if (_onSet) _onSet(*this);
    }

    /// Stores what `action` answers for the current value or, when it answers nothing, makes of it. An absent
    /// value is an empty one here.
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

    void Clear() override { _cachedValue.reset(); }

private:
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
    std::optional<T> _cachedValue;
};

}  // namespace framework
