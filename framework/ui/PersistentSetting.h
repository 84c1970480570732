#pragma once

#include <string>
#include <utility>

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/localdata/StoredValue.h"

namespace framework {

/// A value that is stored on the device between runs, for code whose settings aren't part of the game's local
/// data. Needs the services.
template <class T>
class PersistentSetting {
public:
    PersistentSetting(const std::string& name, T defaultValue)
        : _key("vorlith_utils_" + name), _defaultValue(std::move(defaultValue)) {
        Load();
    }

    const T& Value() const { return _cached; }
    void SetValue(T value) { Save(std::move(value)); }

    /// A stored value that can't be read counts as missing. It isn't overwritten until the setting changes.
    void Load() {
        _cached = _defaultValue;
        const engine::Preferences& preferences = Services::Core()->Preferences();
        if (!preferences.Has(_key)) return;
        try {
            const Json stored = Json::Parse(preferences.GetText(_key), _key);
            const Json* const value = stored.Find("Value");
            if (!value) throw engine::DataError(_key + ": \"Value\" is missing");
            T read{};
            StoredValue::Read(*value, read);
            _cached = std::move(read);
        } catch (const engine::DataError&) {
            Services::Log()->Exception(std::current_exception());
        }
    }

    void Save(T value) {
        if (_cached == value) return;
        _cached = std::move(value);
        const Json stored = Json::Object({{"Value", StoredValue::Write(_cached)}});
        Services::Core()->Preferences().SetText(_key, stored.Write());
    }

private:
    const std::string _key;
    const T _defaultValue;
    T _cached{};
};

}  // namespace framework
