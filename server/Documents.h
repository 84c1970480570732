#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace server {

using engine::Json;
using Path = std::initializer_list<std::string_view>;

/// Null where the path leads nowhere.
const Json& At(const Json& tree, Path path);
/// The same to be written; makes the objects on its way.
Json& Place(Json& tree, Path path);

/// Requests write some of their numbers as texts. 0 where there is none.
std::int64_t Number(const Json& value);
std::string Text(const Json& value);
/// A name as it is compared with others: capital and small letters are the same, blanks around it don't
/// count.
std::string Folded(std::string_view name);
/// A number of an object.
inline std::int64_t Value(const Json& object, std::string_view name) {
    return Number(At(object, {name}));
}

/// Those of these members that there are.
void Copy(const Json& from, Path names, Json& to);

/// The one with this "id" in a list; null when there is none.
const Json* FindThing(const Json& list, std::int64_t id);

/// {"a": {"b": value}} for the path a, b.
Json Nested(Path path, Json value);

/// Merges an update into one of this server's own trees. Objects are merged member by member, and lists whose
/// elements have an "id" element by element; other values are replaced. Members with "del" are removed.
/// `isGathering` keeps them, for trees that collect updates. The game merges differently: see
/// server/README.md.
void Merge(Json& tree, const Json& update, bool isGathering = false);

/// What of an update would change the tree; null when nothing would.
Json ChangesOf(const Json& tree, const Json& update);

}  // namespace server
