#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/data/Codec.h"
#include "engine/data/Event.h"
#include "engine/data/TypeInfo.h"

namespace engine {

/// An imaginary object address, used to compute the offsets of members and bases.
constexpr std::uintptr_t ANYWHERE = 0x10000;

/// Throws unless B is the first base class of T, directly or indirectly. Descriptions use the same address
/// for an object and its described base.
template <class T, class B>
void CheckFirstBase() {
    if (reinterpret_cast<std::uintptr_t>(static_cast<B*>(reinterpret_cast<T*>(ANYWHERE))) != ANYWHERE)
        throw std::logic_error(TypeName(typeid(B)) + " must be the first base class of " +
                               TypeName(typeid(T)));
}

/// Extracts `_label` from the `__PRETTY_FUNCTION__` of a function with the template argument
/// `&Button::_label`.
std::string_view MemberName(std::string_view function);

template <auto MEMBER>
std::string_view MemberName() {
    return MemberName(__PRETTY_FUNCTION__);
}

/// Records the members of a class that data can set and call. Each described class has a public static
/// function for this, which can also list private members:
///
///     void Button::Describe(Descriptor<Button>& d) {
///         d.Base<Selectable>();
///         d.RequiredFields<&Button::_label, &Button::_icon>();
///         d.Fields<&Button::_delay, &Button::_onClick>();
///         d.Property("color", &Button::GetColor, &Button::SetColor);
///         d.Methods<&Button::Press>();
///     }
template <class T>
class Descriptor {
public:
    explicit Descriptor(TypeInfo& type) : _type(type) {}

    /// Includes everything that the base class B describes.
    template <Described B>
    requires std::derived_from<T, B>
    void Base() {
        CheckFirstBase<T, B>();
        _type.Inherit(TypeOf<B>());
    }

    /// Add fields, events and methods under their names in the code. To give them other names in data, use
    /// the functions below.
    template <auto... MEMBERS>
    void Fields() {
        (Field(MemberName<MEMBERS>(), MEMBERS), ...);
    }
    template <auto... MEMBERS>
    void RequiredFields() {
        (Field(MemberName<MEMBERS>(), MEMBERS).Required(), ...);
    }
    template <auto... METHODS>
    void Methods() {
        (Method<METHODS>(MemberName<METHODS>()), ...);
    }

    /// The field can be of any type that has a Codec.
    template <class V, class Owner>
    requires std::derived_from<T, Owner> FieldInfo& Field(std::string_view name, V Owner::*member) {
        static_assert(Readable<V>, "data can't set a value of this type without a Codec: see Codec.h");
        const auto address = reinterpret_cast<std::uintptr_t>(&(reinterpret_cast<T*>(ANYWHERE)->*member));
        return _type.Add(NewField(new detail::MemberField<V>(name, address - ANYWHERE)));
    }

    /// Adds a value with a getter and a setter, for values that take effect when they are set. The setter is
    /// also called while the object is still inactive.
    template <class Getter, class Setter>
    FieldInfo& Property(std::string_view name, Getter get, Setter set) {
        using V = std::remove_cvref_t<std::invoke_result_t<Getter, const T&>>;
        static_assert(Readable<V>, "data can't set a value of this type without a Codec: see Codec.h");
        return _type.Add(NewField(new detail::PropertyField<T, V, Getter, Setter>(name, get, set)));
    }

    /// Adds an event, which data can wire to methods.
    template <class Owner, class... Args>
    FieldInfo& Event(std::string_view name, engine::Event<Args...> Owner::*member) {
        return Field(name, member);
    }

    /// Adds a method, which data can wire to events. A method without parameters can be wired to any event.
    /// Otherwise, the event's arguments must have exactly the types of the parameters. Data may instead give
    /// a constant for a single parameter of any type that has a Codec.
    template <auto METHOD>
    void Method(std::string_view name) {
        AddMethod<METHOD>(name, METHOD);
    }

private:
    // Pointers to the base classes: a separate pointer type for each kind of field and method would slow down
    // the compiler.
    using NewField = std::unique_ptr<FieldInfo>;
    using NewMethod = std::unique_ptr<MethodInfo>;

    template <auto METHOD, class Owner, class R, class... Args>
    void AddMethod(std::string_view name, R (Owner::*)(Args...)) {
        _type.Add(
            NewMethod(new detail::MemberMethod<Args...>(name, &detail::CallMethod<T, METHOD, Args...>)));
    }
    template <auto METHOD, class Owner, class R, class... Args>
    void AddMethod(std::string_view name, R (Owner::*)(Args...) const) {
        _type.Add(
            NewMethod(new detail::MemberMethod<Args...>(name, &detail::CallMethod<T, METHOD, Args...>)));
    }

    TypeInfo& _type;
};

template <Described T>
const TypeInfo& TypeOf() {
    static const TypeInfo TYPE = [] {
        TypeInfo type(typeid(T));
        Descriptor<T> descriptor(type);
        T::Describe(descriptor);
        return type;
    }();
    return TYPE;
}

}  // namespace engine
