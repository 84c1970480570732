/*
 * Loads the JSON files of the sample world and fills in their placeholders, so that times are
 * relative to the given moment and addresses use the given prefix. SamplePart reads and parses one
 * file, then Filled walks the tree recursively and builds a new one. SampleWorld merges the
 * top-level keys of five such parts into one object.
 */
#include "server/SampleWorld.h"

#include <charconv>
#include <optional>
#include <string>

#include "engine/core/Files.h"

namespace server {

using engine::Json;

namespace {

constexpr std::string_view NOW = "@now";
constexpr std::string_view HTTP = "@http";

/// Returns the time for a string such as "@now" or "@now-3600"; nothing for any other string.
std::optional<std::int64_t> TimeOf(std::string_view text, std::int64_t now) {
    if (!text.starts_with(NOW)) return std::nullopt;
    text.remove_prefix(NOW.size());
    // from_chars accepts a minus sign but no plus sign. With nothing to parse, the offset stays 0,
    // so "@now" is the time itself.
    if (text.starts_with('+')) text.remove_prefix(1);
    std::int64_t offset = 0;
    std::from_chars(text.data(), text.data() + text.size(), offset);
    return now + offset;
}

/// Fills in the time in the key of a chat message, which is "_" and the time in nanoseconds.
std::string NameOf(const std::string& name, std::int64_t now) {
    // At time 1000, "_@now-60" becomes "_940" followed by nine zeros. Other names stay as they
    // are.
    if (!name.starts_with("_")) return name;
    const auto time = TimeOf(std::string_view(name).substr(1), now);
    return time ? "_" + std::to_string(*time) + "000000000" : name;
}

Json Filled(const Json& value, std::int64_t now, std::string_view http) {
    if (const std::string* text = value.AsText()) {
        // The whole string turns into a number, so code that reads the tree finds an ordinary
        // time.
        if (const auto time = TimeOf(*text, now)) return *time;
        if (text->starts_with(HTTP)) return std::string(http) + text->substr(HTTP.size());
    }
    if (value.Is(Json::Kind::List)) {
        std::vector<Json> items;
        for (const Json& item : value.Items()) items.push_back(Filled(item, now, http));
        return Json::List(std::move(items));
    }
    if (value.Is(Json::Kind::Object)) {
        std::vector<Json::Member> members;
        for (const auto& [name, member] : value.Members()) {
            members.push_back({NameOf(name, now), Filled(member, now, http)});
        }
        return Json::Object(std::move(members));
    }
    return value;
}

}  // namespace

Json SampleWorld(std::int64_t now, std::string_view http) {
    Json world = Json::Object();
    for (const char* name : {"settings", "catalogue", "guilds", "battles", "player"}) {
        const Json part = SamplePart(name, now, http);
        // If two parts have the same top-level key, the later part replaces the value as a whole.
        for (const auto& [key, value] : part.Members()) world.Set(key, value);
    }
    return world;
}

Json SamplePart(std::string_view name, std::int64_t now, std::string_view http) {
    const std::string path = std::string(WORLD_FOLDER) + "/" + std::string(name) + ".json";
    std::string error;
    const auto text = engine::ReadFile(path, &error);
    // A file that can't be read throws DataError instead of giving an empty tree.
    if (!text) throw engine::DataError(error);
    return Filled(Json::Parse(*text, path), now, http);
}

}  // namespace server
