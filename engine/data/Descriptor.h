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

/// Descriptions reach an object by one address, so its described base must be the first one.
template <class T, class B>
void CheckFirstBase() {
    constexpr std::uintptr_t ANYWHERE = 0x10000;
    if (reinterpret_cast<std::uintptr_t>(static_cast<B*>(reinterpret_cast<T*>(ANYWHERE))) != ANYWHERE)
        throw std::logic_error(TypeName(typeid(T)) + " must name " + TypeName(typeid(B)) +
                               " first among its bases");
}

/// `_label` for `&Button::_label`, as the compiler spells it.
template <auto MEMBER>
constexpr std::string_view MemberName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("MEMBER = "));
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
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
        (Field(std::string(MemberName<MEMBERS>()), MEMBERS), ...);
    }
    template <auto... MEMBERS>
    void RequiredFields() {
        (Field(std::string(MemberName<MEMBERS>()), MEMBERS).Required(), ...);
    }
    template <auto... METHODS>
    void Methods() {
        (Method(std::string(MemberName<METHODS>()), METHODS), ...);
    }

    /// Any type that has a Codec.
    template <class V, class Owner>
    requires std::derived_from<T, Owner> FieldInfo& Field(std::string name, V Owner::*member) {
        static_assert(Readable<V>, "data can't state a value of this type: see Codec.h");
        return AddField<detail::MemberField<T, V>>(std::move(name), static_cast<V T::*>(member));
    }

    /// For what must have an effect when it is set. It is set while the object still sleeps, too.
    template <class Getter, class Setter>
    FieldInfo& Property(std::string name, Getter get, Setter set) {
        using V = std::remove_cvref_t<std::invoke_result_t<Getter, const T&>>;
        static_assert(Readable<V>, "data can't state a value of this type: see Codec.h");
        return AddField<detail::PropertyField<T, V, Getter, Setter>>(std::move(name), get, set);
    }

    /// Whose calls data may wire to methods.
    template <class Owner, class... Args>
    FieldInfo& Event(std::string name, engine::Event<Args...> Owner::*member) {
        return Field(std::move(name), member);
    }

    /// What data may wire to events. A constant argument may be of any type that has a Codec; an event's own
    /// arguments must be of just the method's types.
    template <class Owner, class R, class... Args>
    void Method(std::string name, R (Owner::*method)(Args...)) {
        AddMethod<Args...>(std::move(name), static_cast<R (T::*)(Args...)>(method));
    }
    template <class Owner, class R, class... Args>
    void Method(std::string name, R (Owner::*method)(Args...) const) {
        AddMethod<Args...>(std::move(name), static_cast<R (T::*)(Args...) const>(method));
    }

private:
    template <class F, class... Parts>
    FieldInfo& AddField(Parts&&... parts) {
        auto field = std::make_shared<F>(std::forward<Parts>(parts)...);
        _type.Add(field);
        return *field;
    }
    template <class... Args, class Function>
    void AddMethod(std::string name, Function method) {
        _type.Add(std::make_shared<detail::MemberMethod<T, Function, Args...>>(std::move(name), method));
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
