/*
 * Stores the words that each widget understands, together with the changes they stand for, and
 * relates them to nodes of the widget. A word can be resolved forwards, to the node that receives
 * its value, or backwards, from a node or a set of changes to the first word that fits. Say turns
 * a meaning and a value into the actual changes. The stored JSON objects are shared between copied
 * trees and never edited in place.
 */
#include "engine/data/Words.h"

#include <algorithm>

namespace engine {

namespace {

// Recursion ends at the root of the tree, where original and copy correspond. On the way back,
// each level picks the child with the same sibling index, so the copy must not have been
// rearranged yet.
const Node& FindCopy(const Node& original, const Node& tree, const Node& copy) {
    if (&original == &tree) return copy;
    return FindCopy(*original.Parent(), tree, copy).Child(original.SiblingIndex());
}

bool HasValue(const Json& json) {
    // Looks at any depth, including inside lists, so that FindValue can pass over members that
    // hold only constants.
    return Words::IsValue(json) || std::ranges::any_of(json.Items(), HasValue) ||
           std::ranges::any_of(json.Members(), [](const Json::Member& m) { return HasValue(m.value); });
}

/// Whether `changes` sets a value that the parameter sets, too.
bool Overlap(const Json& meaning, const Json& changes) {
    return std::ranges::any_of(meaning.Members(), [&](const Json::Member& member) {
        const Json* const other = changes.Find(member.name);
        // Only a "$" that is itself a member's value counts; constants and a "$" in a list don't.
        // Once the meaning has "$" at a name, any change to that name overlaps, whatever its
        // value.
        return other && (Words::IsValue(member.value) || Overlap(member.value, *other));
    });
}

bool Overlap(const Json& meaning, const Node& node, const Node& part, const Json& changes) {
    if (&node == &part) return Overlap(meaning, changes);
    const Json* const parts = meaning.Find("parts");
    return parts && std::ranges::any_of(parts->Members(), [&](const Json::Member& member) {
               const Node* const inner = node.Find(member.name);
               // A path that leads to no node is passed over, and the other paths are still tried.
               return inner && Overlap(member.value, *inner, part, changes);
           });
}

}  // namespace

void Words::Add(const Node& widget, const Json& words) {
    // This creates an empty entry for a new widget, which is why the pointer is tested for null
    // below.
    std::shared_ptr<const Json>& all = _words[&widget];
    Json joined = all ? *all : Json::Object();
    for (const auto& [word, meaning] : words.Members())
        if (!meaning.Find(word)) joined.Set(word, meaning);
    all = std::make_shared<const Json>(std::move(joined));
}

void Words::Add(const Words& others, const Node& tree, const Node& copy) {
    // Only the pointer is copied, so both widgets use one JSON object until Add gives one of them
    // a new one.
    for (const auto& [widget, words] : others._words) _words[&FindCopy(*widget, tree, copy)] = words;
}

const Json* Words::Find(const Node& widget, std::string_view word) const {
    const auto words = _words.find(&widget);
    return words == _words.end() ? nullptr : words->second->Find(word);
}

std::string Words::List(const Node& widget) const {
    std::string list;
    if (const auto words = _words.find(&widget); words != _words.end())
        for (const auto& [word, meaning] : words->second->Members())
            list.append(list.empty() ? "" : ", ").append(word);
    return list;
}

Node* Words::FindPart(const Node& widget, std::string_view word) const {
    const Json* const meaning = Find(widget, word);
    return meaning ? FindValue(widget, *meaning) : nullptr;
}

Node* Words::FindValue(const Node& widget, const Json& meaning) const {
    for (const auto& [name, value] : meaning.Members()) {
        if (name == "parts") {
            for (const auto& [path, changes] : value.Members())
                if (const Node* const part = widget.Find(path))
                    if (Node* const found = FindValue(*part, changes)) return found;
        } else if (HasValue(value)) {
            return Find(widget, name) ? FindPart(widget, name) : widget.Find(".");
        }
    }
    return nullptr;
}

std::string_view Words::FindWord(const Node& widget, const Node& part) const {
    const auto words = _words.find(&widget);
    if (words == _words.end()) return {};
    for (const auto& [word, meaning] : words->second->Members())
        if (FindValue(widget, meaning) == &part) return word;
    return {};
}

std::string_view Words::FindWord(const Node& widget, const Node& part, const Json& changes) const {
    const auto words = _words.find(&widget);
    if (words == _words.end()) return {};
    for (const auto& [word, meaning] : words->second->Members())
        if (Overlap(meaning, widget, part, changes)) return word;
    return {};
}

bool Words::IsValue(const Json& json) {
    return json.AsText() && *json.AsText() == "$";
}

Json Words::Say(const Json& meaning, const Json& value) {
    // Tested first, so the value replaces the placeholder whole and can be of any kind, such as a
    // list or an object.
    if (IsValue(meaning)) return value;
    if (meaning.Is(Json::Kind::List)) {
        std::vector<Json> items;
        for (const Json& item : meaning.Items()) items.push_back(Say(item, value));
        return Json::List(std::move(items));
    }
    Json said = meaning;
    // Reads from the meaning while it writes to the copy. With the value "Hi", {"text": "$",
    // "size": 12} becomes {"text": "Hi", "size": 12}.
    for (const auto& [name, part] : meaning.Members()) said.Set(name, Say(part, value));
    return said;
}

}  // namespace engine
