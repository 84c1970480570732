#pragma once

#include <memory>
#include <vector>

#include "framework/core/ILogger.h"
#include "framework/localdata/LocalDataSetting.h"

namespace framework {

/// Settings that can be deleted together, such as all settings of one player. The group owns them.
class LocalDataGroup {
public:
    LocalDataGroup(ILogger& logger, std::string identifier, ILocalDataStorage& storage)
        : _logger(logger), _id(std::move(identifier)), _storage(storage) {}

    template <class T>
    LocalDataSetting<T>& Create(std::string_view tag, std::type_identity_t<T> defaultValue = {},
                                typename LocalDataSetting<T>::SetHandler onSet = {}) {
        return CreateIn<T>(_storage, tag, std::move(defaultValue), std::move(onSet));
    }
    /// Creates a setting in another view of the group's storage, such as the one that encrypts secrets.
    template <class T>
    LocalDataSetting<T>& CreateIn(ILocalDataStorage& view, std::string_view tag,
                                  std::type_identity_t<T> defaultValue = {},
                                  typename LocalDataSetting<T>::SetHandler onSet = {}) {
        auto setting = std::make_unique<LocalDataSetting<T>>(view, _id + "__" + std::string(tag),
                                                             std::move(defaultValue), std::move(onSet));
        LocalDataSetting<T>& created = *setting;
        Add(std::move(setting));
        return created;
    }

    /// Deletes the stored values, which resets all settings to their defaults.
    void DeleteAll();

private:
    void Add(std::unique_ptr<ILocalDataSetting> setting);

    ILogger& _logger;
    const std::string _id;
    ILocalDataStorage& _storage;
    std::vector<std::unique_ptr<ILocalDataSetting>> _settings;
};

}  // namespace framework
