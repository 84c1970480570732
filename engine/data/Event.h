#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/core/Signal.h"
#include "engine/data/Codec.h"

namespace engine {

class MethodInfo;
struct ComponentType;

/// The method calls that data has wired to an event. Each has a component, one of its methods and optionally
/// a constant argument.
class WiredCalls {
public:
    using Arguments = std::span<const std::type_info* const>;

    /// Suppresses all wired calls as long as an instance exists, because their targets may be only half set
    /// up.
    class Silence {
    public:
        Silence() { ++_silences; }
        ~Silence() { --_silences; }
        Silence(const Silence&) = delete;
        Silence& operator=(const Silence&) = delete;
    };

    bool IsEmpty() const { return _calls.empty(); }
    void Raise(const void* const* arguments) const;

    void Read(const Json& json, DataReader& reader, Arguments eventArguments);
    void Copy(const WiredCalls& original, const Copier& copier);

private:
    struct Call {
        Ref<Component> target;
        /// Used instead of `target` for "^Type.Method": each call goes to the nearest component of type
        /// `above` on an ancestor of the node `below`.
        const ComponentType* above = nullptr;
        Ref<Node> below;
        const MethodInfo* method = nullptr;
        /// If set, passed instead of the event's own arguments.
        std::shared_ptr<const void> constant;
    };

    void ReadCall(const Json& json, DataReader& reader, Arguments eventArguments);
    /// Sets the target of `call` and returns its type, or logs an error and returns null.
    const ComponentType* ReadTarget(Call& call, const Json& at, std::string_view target, DataReader& reader);

    static int _silences;

    std::vector<Call> _calls;
};

/// A signal that data can wire calls to. Raising it makes those calls first, in their order, then notifies
/// the listeners added by code. `Clear` removes only the listeners.
template <class... Args>
class Event : public Signal<Args...> {
public:
    void Raise(Args... args) {
        if (!_wired.IsEmpty()) {
            const void* const arguments[] = {std::addressof(args)..., nullptr};
            _wired.Raise(arguments);
        }
        Signal<Args...>::Raise(args...);
    }

private:
    friend struct Codec<Event>;

    WiredCalls _wired;
};

/// A call, an object {"call": ..., "with": constant}, or a list of these. The call "Type.Method" goes to the
/// nearest component of the type, on this node or above it, and "path:Type.Method" to the one on the node at
/// that path. "^Type.Method" can also reach components outside the template: it goes to the nearest one above
/// this node, looked up at each call.
template <class... Args>
struct Codec<Event<Args...>> {
    static void Read(Event<Args...>& value, const Json& json, DataReader& reader) {
        static const std::vector<const std::type_info*> ARGUMENTS{&typeid(Args)...};
        value._wired.Read(json, reader, ARGUMENTS);
    }
    static void Copy(Event<Args...>& value, const Event<Args...>& original, const Copier& copier) {
        value._wired.Copy(original._wired, copier);
    }
    static bool IsMissing(const Event<Args...>& value) { return value._wired.IsEmpty(); }
};

}  // namespace engine
