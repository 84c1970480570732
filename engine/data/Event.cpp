/*
 * Turns the calls written in data into targets with methods, and makes them when an event is
 * raised. Read replaces the list, using ReadCall for each entry and ReadTarget for the part before
 * the method's name. Only calls read without errors are stored, which is why Raise can use
 * `method` unchecked. Copy then points a copied list at the copied objects.
 */
#include "engine/data/Event.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

// A count and not a flag, because several Silence objects may exist at once. It is shared by all
// events, and calls raised meanwhile are dropped, not delayed.
int WiredCalls::_silences = 0;

void WiredCalls::Raise(const void* const* arguments) const {
    if (_silences > 0) return;
    for (const Call& call : _calls) {
        // The search begins at the parent, so "^Type" never finds a component on the node itself.
        Component* const target =
            call.below ? FindAbove(call.below->Parent(), *call.above) : call.target.Get();
        if (target) {
            const void* const constant = call.constant.get();
            // A method takes an array of pointers to its arguments, so the address of the single
            // constant pointer serves as an array of one.
            call.method->Call(target, constant ? &constant : arguments);
        } else if (call.below) {
            log::Error("there is no " + call.above->name + " above this node to call", call.below.Get());
        }
    }
}

void WiredCalls::Read(const Json& json, DataReader& reader, Arguments eventArguments) {
    // Data replaces the calls that were there, such as those taken over by Copy, and doesn't add
    // to them.
    _calls.clear();
    if (!json.Is(Json::Kind::List)) return ReadCall(json, reader, eventArguments);
    for (const Json& call : json.Items()) ReadCall(call, reader, eventArguments);
}

void WiredCalls::Copy(const WiredCalls& original, const Copier& copier) {
    // `above` and `method` describe types, so they stay valid in the copy. The references and the
    // constant belong to the original's objects and go through the copier.
    _calls = original._calls;
    for (Call& call : _calls) {
        call.target = copier.CopyOf(call.target);
        call.below = copier.CopyOf(call.below);
        if (call.constant) call.constant = call.method->CopyArgument(call.constant, copier);
    }
}

void WiredCalls::ReadCall(const Json& json, DataReader& reader, Arguments eventArguments) {
    const Json* const named = json.Is(Json::Kind::Object) ? json.Find("call") : &json;
    const std::string* const text = named ? named->AsText() : nullptr;
    // The last dot counts, since paths may contain others: "../Buy:Button.Press" splits into
    // "../Buy:Button" and "Press".
    const std::size_t dot = text ? text->rfind('.') : std::string::npos;
    // A missing "call", a value that isn't text and a text without a dot all end up here.
    if (dot == std::string::npos)
        return reader.Error(json, "expected a call such as \"ShopPanel.Close\" or \"path:ShopPanel.Close\"");

    Call call;
    const ComponentType* const type =
        ReadTarget(call, *named, std::string_view(*text).substr(0, dot), reader);
    if (!type) return;
    const Json* const constant = json.Find("with");
    // With a constant, the event's arguments play no part in finding the method, as they won't be
    // passed.
    call.method = type->info.FindMethod(std::string_view(*text).substr(dot + 1),
                                        constant ? Arguments() : eventArguments);
    if (!call.method) return reader.Error(*named, type->name + " has no method " + text->substr(dot + 1));

    const int errors = reader.ErrorCount();
    const auto& parameters = call.method->Parameters();
    // Compares the objects and not their addresses, because one type may have more than one
    // type_info.
    const auto isSame = [](const std::type_info* a, const std::type_info* b) { return *a == *b; };
    if (constant) {
        call.constant = call.method->ReadArgument(*constant, reader);
    } else if (!parameters.empty() && !std::ranges::equal(parameters, eventArguments, isSame)) {
        reader.Error(json,
                     type->name + "." + call.method->Name() + " doesn't take the arguments of this event");
    }
    if (reader.ErrorCount() == errors) _calls.push_back(std::move(call));
}

const ComponentType* WiredCalls::ReadTarget(Call& call, const Json& at, std::string_view target,
                                            DataReader& reader) {
    if (target.starts_with('^')) {
        call.below = reader.GetNode();
        // Only the type is checked now; whether such a component exists above is known when the
        // event is raised.
        return call.above = reader.FindType(at, target.substr(1));
    }
    if (target.find(':') == std::string_view::npos) {
        const ComponentType* const type = reader.FindType(at, target);
        if (!type) return nullptr;
        // Unlike the search in Raise, this one includes the node itself.
        call.target = FindAbove(reader.GetNode(), *type);
        if (!call.target) reader.Error(at, "there is no " + type->name + " on this node or above it");
    } else {
        call.target =
            reader.FindComponent(at, target, {typeid(Component), [](const Component&) { return true; }});
    }
    // Uses the type of the component that was found, which need not be the one named in the data.
    return call.target ? reader.Types().Of(*call.target) : nullptr;
}

}  // namespace engine
