#pragma once

#include <concepts>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "framework/localdata/StoredValue.h"

namespace framework {

/// Stores small values on the device, each under a tag, so that they survive a restart. Can be used on any
/// thread.
class ILocalDataStorage {
public:
    virtual ~ILocalDataStorage() = default;

    virtual void Delete(std::string_view tag) = 0;

    /// Stores a value, or deletes the stored one if `value` is an optional string without a value.
    template <class T>
    void Save(std::string_view tag, const T& value) {
        if constexpr (std::same_as<T, std::string>) {
            SaveText(tag, value);
        } else if constexpr (std::same_as<T, std::optional<std::string>>) {
            value ? SaveText(tag, *value) : Delete(tag);
        } else {
            SaveText(tag, StoredValue::Write(value).Write());
        }
    }

    /// Returns the default if nothing is stored, or if the stored string can't be read as a `T`. Throws as
    /// `LoadText` does.
    template <class T>
    T Load(std::string_view tag, const T& defaultValue) {
        const std::optional<std::string> stored = LoadText(tag);
        if (!stored) return defaultValue;
        if constexpr (std::same_as<T, std::string> || std::same_as<T, std::optional<std::string>>) {
            // Earlier versions stored missing strings as "null".
            return *stored == "null" ? defaultValue : T(*stored);
        } else {
            try {
                T value{};
                StoredValue::Read(Json::Parse(*stored), value);
                return value;
            } catch (const engine::DataError& failure) {
                ReportUnreadable(tag, typeid(T), *stored, failure);
                return defaultValue;
            }
        }
    }

    /// Stores a string without converting it. `Save` first converts values of other types to JSON.
    virtual void SaveText(std::string_view tag, std::string_view text) = 0;
    /// Returns nothing if no value is stored. Throws if there is a value that can't be read at the moment;
    /// the error has then already been logged.
    virtual std::optional<std::string> LoadText(std::string_view tag) = 0;

    /// Keeps a replaced value alive until the next `ServiceLocator::Tick`, since settings return references
    /// to their values.
    virtual void KeepForThisFrame(std::shared_ptr<const void> value) = 0;
    /// Deletes the backups of damaged files, except those that contain `mark`, once the latest changes have
    /// been written.
    virtual void RemoveBackupsWithout(std::string_view mark) = 0;

protected:
    virtual void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                                  const std::exception& failure) = 0;
};

}  // namespace framework
