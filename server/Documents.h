#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace server {

using engine::Json;
using Path = std::initializer_list<std::string_view>;

/// Returns the value at this path; null if there is none.
const Json& At(const Json& tree, Path path);
/// Returns the value at this path for writing. Creates missing objects, including the last one.
Json& MutableAt(Json& tree, Path path);

/// Converts a number, a boolean or a string to an integer, because requests send some numbers as strings.
/// Returns 0 for any other value.
std::int64_t Number(const Json& value);
std::string Text(const Json& value);
/// Returns a name in the form in which names are compared: in lower case and without spaces around it.
std::string Folded(std::string_view name);
/// Returns a number from an object; 0 if it is missing.
inline std::int64_t Value(const Json& object, std::string_view name) {
    return Number(At(object, {name}));
}

/// Copies the named members, if they exist.
void Copy(const Json& from, Path names, Json& to);

/// Returns the element with this "id" from a list; null if there is none.
const Json* FindThing(const Json& list, std::int64_t id);

/// Returns {"a": {"b": value}} for the path a, b.
Json Nested(Path path, Json value);

/// Merges an update into one of this server's own trees. Objects are merged member by member, and lists whose
/// elements have an "id" element by element; other values are replaced. Members with "del" are removed,
/// unless `isGathering` is set, which is for trees that collect updates. The game merges differently: see
/// server/README.md.
void Merge(Json& tree, const Json& update, bool isGathering = false);

/// Returns the part of an update that would change the tree; null if nothing would.
Json ChangesOf(const Json& tree, const Json& update);

}  // namespace server
