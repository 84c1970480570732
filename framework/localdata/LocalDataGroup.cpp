/*
 * Deletes the stored values of a group and takes in its new settings.
 */
#include "framework/localdata/LocalDataGroup.h"

#include <algorithm>

namespace framework {

void LocalDataGroup::DeleteAll() {
    for (const auto& setting : _settings) {
        _storage.Delete(setting->Tag());
        setting->Clear();
    }
}

void LocalDataGroup::Add(std::unique_ptr<ILocalDataSetting> setting) {
    if (std::ranges::any_of(_settings, [&](const auto& other) { return other->Tag() == setting->Tag(); }))
        _logger.Error("creating local data setting with same tag " + setting->Tag());
    // A duplicate is only logged and still added, because `CreateIn` returns a reference to it.
    _settings.push_back(std::move(setting));
}

}  // namespace framework
