#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

/// Small values that the player's device keeps between runs: whole numbers and texts by key. Each change is
/// saved at once. For the main thread.
class Preferences {
public:
    /// A damaged file is set aside and reported; all values have their defaults then. Without a folder values
    /// last as long as this.
    explicit Preferences(const std::filesystem::path& folder);

    bool Has(std::string_view key) const { return _values.Find(key) != nullptr; }
    /// The default also where the value is of the other kind.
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
