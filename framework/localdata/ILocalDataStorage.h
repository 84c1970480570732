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

/// Small values that this device keeps between runs, by tag. For any thread.
class ILocalDataStorage {
public:
    virtual ~ILocalDataStorage() = default;

    virtual void Delete(std::string_view tag) = 0;

    /// An absent text is deleted.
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

    /// The default also for what can't be read as a T. Throws as LoadText does.
    template <class T>
    T Load(std::string_view tag, const T& defaultValue) {
        const std::optional<std::string> stored = LoadText(tag);
        if (!stored) return defaultValue;
        if constexpr (std::same_as<T, std::string> || std::same_as<T, std::optional<std::string>>) {
            // Earlier versions wrote absent texts as this word.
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

    /// Texts are stored as they are, all else as JSON.
    virtual void SaveText(std::string_view tag, std::string_view text) = 0;
    /// Throws, after logging it, when there is a value that can't be had at the moment.
    virtual std::optional<std::string> LoadText(std::string_view tag) = 0;

    /// Settings hand out references; what was replaced stays alive until the next frame.
    virtual void KeepForThisFrame(std::shared_ptr<const void> value) = 0;
    /// Once the latest changes are written, copies of damaged files go, except those that contain `mark`.
    virtual void RemoveBackupsWithout(std::string_view mark) = 0;

protected:
    virtual void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                                  const std::exception& failure) = 0;
};

}  // namespace framework
