/*
 * Keeps the preferences as a JSON object in memory. The constructor fills it from the file, the
 * getters read only from memory, and a change that makes a difference writes the whole file again.
 * Damaged content and failed writes are logged, and the values in memory stay usable.
 */
#include "engine/data/Preferences.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace engine {

Preferences::Preferences(const std::filesystem::path& folder)
    : _file(folder.empty() ? folder : folder / "preferences.json"), _values(Json::Object()) {
    std::error_code ignored;
    if (!std::filesystem::exists(_file, ignored)) return;
    try {
        std::string error;
        const auto text = ReadFile(_file, &error);
        if (!text) throw DataError(error);
        // Parsed into a local first: if anything below throws, `_values` is still the empty
        // object.
        Json values = Json::Parse(*text, _file.string());
        if (!values.Is(Json::Kind::Object))
            throw DataError(values.Place() + ": expected values by their keys");
        _values = std::move(values);
    } catch (const DataError& failure) {
        // Moved out of the way, because the next `Save` would overwrite the damaged text.
        std::filesystem::path aside = _file;
        aside += ".damaged";
        std::filesystem::rename(_file, aside, ignored);
        log::Error("the preferences are lost: " + std::string(failure.what()));
    }
}

int Preferences::GetInt(std::string_view key, int defaultValue) const {
    const Json* const value = _values.Find(key);
    return value ? value->AsInteger<int>().value_or(defaultValue) : defaultValue;
}

std::string Preferences::GetText(std::string_view key, std::string_view defaultValue) const {
    const Json* const value = _values.Find(key);
    return std::string(value && value->AsText() ? *value->AsText() : defaultValue);
}

void Preferences::Delete(std::string_view key) {
    if (_values.Remove(key)) Save();
}

void Preferences::Set(std::string_view key, Json value) {
    const Json* const present = _values.Find(key);
    // Setting an equal value again doesn't write the file.
    if (present && *present == value) return;
    _values.Set(key, std::move(value));
    Save();
}

void Preferences::Save() const {
    // The path stays empty if the constructor got no folder.
    if (_file.empty()) return;
    std::string error;
    if (!WriteFile(_file, _values.Write(2), &error)) log::Error("the preferences can't be saved: " + error);
}

}  // namespace engine
