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

    /// Stays as it is until the next frame, whatever is set meanwhile.
    const T& Get() {
        if (!_value) {
            try {
                Replace(std::make_shared<const T>(_storage.Load(_tag, _defaultValue)));
            } catch (const std::exception&) {
                // Not to be remembered: the next try may find it.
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
