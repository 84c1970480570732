#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Node.h"
#include "engine/data/Json.h"

namespace engine {

/// The words that the widgets of one tree take, with their meanings: what to change in the widget, where "$"
/// stands for the value that was said.
///
///     "text": {"parts": {"Content/Label": {"Label": {"text": "$"}}}}
class Words {
public:
    /// Words with their meanings. A later one replaces an earlier one of the same name. What means itself is
    /// left out.
    void Add(const Node& widget, const Json& words);
    /// Those of all widgets in a tree, for a copy of it.
    void Add(const Words& others, const Node& tree, const Node& copy);

    /// Null when the widget doesn't take this word.
    const Json* Find(const Node& widget, std::string_view word) const;
    /// "icon, text", empty where nothing is taken.
    std::string List(const Node& widget) const;

    /// The part that gets the value. Null when there is none.
    Node* FindPart(const Node& widget, std::string_view word) const;
    /// Which word of the widget leads to this part, or is empty.
    std::string_view FindWord(const Node& widget, const Node& part) const;
    /// Which word of the widget would say one of these changes to a part of it, or is empty.
    std::string_view FindWord(const Node& widget, const Node& part, const Json& changes) const;

    static bool IsValue(const Json& json);
    /// The changes that a meaning becomes with this value.
    static Json Say(const Json& meaning, const Json& value);

private:
    Node* FindValue(const Node& widget, const Json& meaning) const;

    std::map<const Node*, std::shared_ptr<const Json>> _words;
};

}  // namespace engine
