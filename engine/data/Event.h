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

/// The calls that data has wired to an event: a component, its method and perhaps a constant argument.
class WiredCalls {
public:
    using Arguments = std::span<const std::type_info* const>;

    /// While one lives no wired calls are made: the objects they lead to may be half set up.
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
        /// Instead of a target: the nearest of this type above the node, looked for at each call.
        const ComponentType* above = nullptr;
        Ref<Node> below;
        const MethodInfo* method = nullptr;
        /// Takes the place of the event's own arguments.
        std::shared_ptr<const void> constant;
    };

    void ReadCall(const Json& json, DataReader& reader, Arguments eventArguments);
    /// Null when there is none, which is reported.
    const ComponentType* ReadTarget(Call& call, const Json& at, std::string_view target, DataReader& reader);

    static int _silences;

    std::vector<Call> _calls;
};

/// Something that others react to: first the calls wired by data in their order, then the listeners added by
/// code. Clear drops only the latter.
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

/// A call, {"call": ..., "with": constant} or a list of these. A call is "Type.Method" for the nearest
/// component of the type here or above, "path:Type.Method" for that of another node, or "^Type.Method" for
/// the nearest above the place where the template is put, looked for when the call is made.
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
