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

/// Where an object might be, to see how it lies in memory.
constexpr std::uintptr_t ANYWHERE = 0x10000;

/// Descriptions reach an object by one address, so its described base must be the first one.
template <class T, class B>
void CheckFirstBase() {
    if (reinterpret_cast<std::uintptr_t>(static_cast<B*>(reinterpret_cast<T*>(ANYWHERE))) != ANYWHERE)
        throw std::logic_error(TypeName(typeid(T)) + " must name " + TypeName(typeid(B)) +
                               " first among its bases");
}

/// `_label` for `&Button::_label`, as the compiler spells it in the name of a function with that argument.
std::string_view MemberName(std::string_view function);

template <auto MEMBER>
std::string_view MemberName() {
    return MemberName(__PRETTY_FUNCTION__);
}

/// Takes down what data may set and call in a class. A class has, public and static, even for private
/// members:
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

    /// Inherits what a base class describes.
    template <Described B>
    requires std::derived_from<T, B>
    void Base() {
        CheckFirstBase<T, B>();
        _type.Inherit(TypeOf<B>());
    }

    /// Fields, events and methods under the names that they have in the code. Below are those for others.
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

    /// Any type that has a Codec.
    template <class V, class Owner>
    requires std::derived_from<T, Owner> FieldInfo& Field(std::string_view name, V Owner::*member) {
        static_assert(Readable<V>, "data can't state a value of this type: see Codec.h");
        const auto address = reinterpret_cast<std::uintptr_t>(&(reinterpret_cast<T*>(ANYWHERE)->*member));
        return _type.Add(NewField(new detail::MemberField<V>(name, address - ANYWHERE)));
    }

    /// For what must have an effect when it is set. It is set while the object still sleeps, too.
    template <class Getter, class Setter>
    FieldInfo& Property(std::string_view name, Getter get, Setter set) {
        using V = std::remove_cvref_t<std::invoke_result_t<Getter, const T&>>;
        static_assert(Readable<V>, "data can't state a value of this type: see Codec.h");
        return _type.Add(NewField(new detail::PropertyField<T, V, Getter, Setter>(name, get, set)));
    }

    /// Whose calls data may wire to methods.
    template <class Owner, class... Args>
    FieldInfo& Event(std::string_view name, engine::Event<Args...> Owner::*member) {
        return Field(name, member);
    }

    /// What data may wire to events. A constant argument may be of any type that has a Codec; an event's own
    /// arguments must be of just the method's types.
    template <auto METHOD>
    void Method(std::string_view name) {
        AddMethod<METHOD>(name, METHOD);
    }

private:
    // Pointers to each type of field and method would be as many types for the compiler as those.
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
