#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

/// Small values that are stored on the player's device between runs: whole numbers and strings by key. Each
/// change is saved immediately. Only for the main thread.
class Preferences {
public:
    /// If the file is damaged, logs an error, renames the file and starts with no values. If `folder` is
    /// empty, values are never saved.
    explicit Preferences(const std::filesystem::path& folder);

    bool Has(std::string_view key) const { return _values.Find(key) != nullptr; }
    /// Returns the default if the value is missing or of the other type.
    int GetInt(std::string_view key, int defaultValue = 0) const;
    std::string GetText(std::string_view key, std::string_view defaultValue = {}) const;
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, value); }
    void Delete(std::string_view key);

private:
    void Set(std::string_view key, Json value);
    void Save() const;

    std::filesystem::path _file;
    Json _values;
};

}  // namespace engine
