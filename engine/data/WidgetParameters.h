#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Node.h"
#include "engine/data/Json.h"

namespace engine {

/// The parameters that the widgets in a tree take. The meaning of a parameter is a set of changes to the
/// widget, in which "$" stands for the parameter's value.
///
///     "text": {"parts": {"Content/Label": {"Label": {"text": "$"}}}}
class WidgetParameters {
public:
    /// Adds parameters with their meanings to a widget. An existing parameter gets the new meaning. Skips a
    /// parameter whose meaning uses the parameter itself, such as "text": {"text": "$"}.
    void Add(const Node& widget, const Json& parameters);
    /// Adds `others`, the parameters of all widgets in `tree`, to the same widgets in a copy of the tree.
    void Add(const WidgetParameters& others, const Node& tree, const Node& copy);

    /// Returns the meaning of a parameter; null if the widget doesn't take it.
    const Json* Find(const Node& widget, std::string_view parameter) const;
    /// Lists the parameters of a widget, such as "icon, text". Empty if it takes none.
    std::string List(const Node& widget) const;

    /// Returns the first part of the widget that gets the parameter's value. Null if there is none.
    Node* FindPart(const Node& widget, std::string_view parameter) const;
    /// Returns a parameter for which `FindPart` returns this part; empty if there is none.
    std::string_view FindParameter(const Node& widget, const Node& part) const;
    /// Returns a parameter whose value goes directly into a member of `part` that `changes` also sets; empty
    /// if there is none. Constants in the parameter's meaning and a "$" inside a list don't count.
    std::string_view FindParameter(const Node& widget, const Node& part, const Json& changes) const;

    /// Whether `json` is the placeholder "$".
    static bool IsValue(const Json& json);
    /// Returns the changes in a parameter's meaning, with "$" replaced by the value.
    static Json Substitute(const Json& meaning, const Json& value);
    /// Throws a DataError with the position of `meaning` if parameters are nested so deeply that they must
    /// refer to each other.
    static void CheckDepth(int depth, const Json& meaning);

private:
    Node* FindValue(const Node& widget, const Json& meaning, int depth = 0) const;

    std::map<const Node*, std::shared_ptr<const Json>> _parameters;
};

}  // namespace engine
