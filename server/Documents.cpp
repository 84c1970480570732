/*
 * Reads, merges and compares the server's JSON trees. Paths lead to nested values, and a missing
 * or oddly typed value reads as null, 0 or empty text instead of an error. `Merge` applies an
 * update to a tree, while `ChangesOf` reduces an update to what such a merge would alter. Both
 * walk objects by member name and match list elements by "id", so they have to agree on which
 * lists are treated that way.
 */
#include "server/Documents.h"

#include <unicode/unistr.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace server {

namespace {

/// This key reports an event, so it counts as a change even if its value is the same as before.
constexpr std::string_view CRITICAL_ATTACK = "critrel";

/// Like `Json::Find`, but returns a member that can be changed.
Json* Find(Json& object, std::string_view name) {
    return const_cast<Json*>(object.Find(name));
}

bool IsListOfThings(const Json& value) {
    // Only the first element is checked. An empty list doesn't qualify, so an update replaces it
    // whole.
    return value.Is(Json::Kind::List) && !value.Items().empty() && value.Items().front().Find("id");
}

bool IsDeleted(const Json& value) {
    return value.Find("del") != nullptr;
}

void MergeThings(Json& list, const Json& update, bool isGathering) {
    std::vector<Json> things = list.Items();
    for (const Json& item : update.Items()) {
        // The search includes elements added by this same update, so two new items with the same
        // id end up as one.
        const auto known = std::ranges::find_if(
            things, [&](const Json& thing) { return Value(thing, "id") == Value(item, "id"); });
        if (known == things.end()) {
            things.push_back(item);
        } else {
            Merge(*known, item, isGathering);
        }
    }
    list = Json::List(std::move(things));
}

}  // namespace

const Json& At(const Json& tree, Path path) {
    static const Json MISSING;
    const Json* found = &tree;
    for (const std::string_view name : path) {
        found = found->Find(name);
        if (!found) return MISSING;
    }
    return *found;
}

Json& MutableAt(Json& tree, Path path) {
    Json* found = &tree;
    for (const std::string_view name : path) {
        // A number, text or list in the middle of the path is lost here, because only an object
        // can hold the next name.
        if (!found->Is(Json::Kind::Object)) *found = Json::Object();
        if (!found->Find(name)) found->Set(name, Json::Object());
        found = Find(*found, name);
    }
    return *found;
}

std::int64_t Number(const Json& value) {
    if (const auto number = value.AsInteger<std::int64_t>()) return *number;
    if (const auto number = value.AsFloat()) return std::llround(*number);
    if (const auto flag = value.AsBool()) return *flag;
    std::int64_t number = 0;
    if (const std::string* text = value.AsText()) {
        // Reads leading digits only: "12ab" gives 12, while "ab" or a number that is too large
        // leaves 0.
        std::from_chars(text->data(), text->data() + text->size(), number);
    }
    return number;
}

std::string Text(const Json& value) {
    const std::string* text = value.AsText();
    return text ? *text : std::string();
}

std::string Folded(std::string_view name) {
    std::string folded;
    return icu::UnicodeString::fromUTF8(name).trim().foldCase().toUTF8String(folded);
}

void Copy(const Json& from, Path names, Json& to) {
    for (const std::string_view name : names)
        if (const Json* value = from.Find(name)) to.Set(name, *value);
}

const Json* FindThing(const Json& list, std::int64_t id) {
    for (const Json& thing : list.Items()) {
        // An element without an "id" counts as 0 here.
        if (Value(thing, "id") == id) return &thing;
    }
    return nullptr;
}

Json Nested(Path path, Json value) {
    for (auto name = std::rbegin(path); name != std::rend(path); ++name) {
        value = Json::Object({{std::string(*name), std::move(value)}});
    }
    return value;
}

void Merge(Json& tree, const Json& update, bool isGathering) {
    if (update.Is(Json::Kind::List) && IsListOfThings(tree)) return MergeThings(tree, update, isGathering);
    // A tree marked with "del" is replaced whole, so that members from before the deletion don't
    // mix with the new ones.
    if (!update.Is(Json::Kind::Object) || !tree.Is(Json::Kind::Object) || IsDeleted(tree)) {
        tree = update;
        return;
    }
    for (const auto& [name, value] : update.Members()) {
        Json* known = Find(tree, name);
        if (IsDeleted(value) && !isGathering) {
            tree.Remove(name);
        } else if (known && !IsDeleted(value)) {
            Merge(*known, value, isGathering);
        } else {
            // While gathering, a "del" value also lands here and overwrites what was collected, so
            // the deletion itself is passed on.
            tree.Set(name, value);
        }
    }
}

Json ChangesOf(const Json& tree, const Json& update) {
    if (update.Is(Json::Kind::List) && IsListOfThings(tree)) {
        Json things = Json::List();
        for (const Json& item : update.Items()) {
            const Json* const known = FindThing(tree, Value(item, "id"));
            Json changes = known ? ChangesOf(*known, item) : item;
            if (changes.IsNull()) continue;
            // An equal id was dropped as unchanged, but the receiver needs it to find the element:
            // {"id": 7, "a": 1, "b": 2} updated with {"id": 7, "a": 1, "b": 3} gives {"id": 7,
            // "b": 3}.
            changes.Set("id", At(item, {"id"}));
            things.Add(std::move(changes));
        }
        return things.Items().empty() ? Json() : things;
    }
    if (!update.Is(Json::Kind::Object) || !tree.Is(Json::Kind::Object) || IsDeleted(update))
        return update == tree ? Json() : update;
    Json changes = Json::Object();
    for (const auto& [name, value] : update.Members()) {
        const Json* const known = tree.Find(name);
        // Members that the tree lacks are passed on whole.
        Json change = known && name != CRITICAL_ATTACK ? ChangesOf(*known, value) : value;
        if (!change.IsNull()) changes.Set(name, std::move(change));
    }
    return changes.Members().empty() ? Json() : changes;
}

}  // namespace server
