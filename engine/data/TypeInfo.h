#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/data/Codec.h"

namespace engine {

/// Returns the name of a class without its namespaces, as data and messages use it.
std::string ShortName(const std::type_info& type);

/// Owns a value of any type, for code that doesn't know the type. `Share` is used instead of
/// `std::make_shared`, which would have to be compiled separately for every type.
class AnyValue {
public:
    virtual ~AnyValue() = default;

    /// Returns a pointer to `value` that keeps its `holder` alive.
    static std::shared_ptr<const void> Share(std::unique_ptr<AnyValue> holder, const void* value);
};

template <class T>
class HeldValue final : public AnyValue {
public:
    template <class Function>
    static std::shared_ptr<const void> Make(const Function& write) {
        auto* const held = new HeldValue;
        std::unique_ptr<AnyValue> holder(held);
        write(held->_value);
        return Share(std::move(holder), &held->_value);
    }

private:
    T _value{};
};

/// A field or property of a described class. `object` must be the address of the described object itself, not
/// of a secondary base.
class FieldInfo {
public:
    virtual ~FieldInfo() = default;

    const std::string& Name() const { return _name; }

    /// Makes it an error if data leaves this field empty, for example with a null reference, an empty string
    /// or an empty list.
    FieldInfo& Required() {
        _isRequired = true;
        return *this;
    }
    bool IsRequired() const { return _isRequired; }

    virtual void Read(void* object, const Json& json, DataReader& reader) const = 0;
    virtual void Copy(void* object, const void* original, const Copier& copier) const = 0;
    virtual bool IsMissing(const void* object) const = 0;

    /// For code that doesn't know the field's type. `ReadValue` reads a value from data and logs an error if
    /// it can't; `GetValue` returns the field's value in an object.
    virtual std::shared_ptr<const void> ReadValue(const Json& json, DataReader& reader) const = 0;
    virtual std::shared_ptr<const void> GetValue(const void* object) const = 0;
    virtual void SetValue(void* object, const void* value) const = 0;

protected:
    explicit FieldInfo(std::string_view name);

private:
    std::string _name;
    bool _isRequired = false;
};

/// A field of type T. Code that finds fields by name at run time can change them through this class, with
/// `dynamic_cast<const FieldOf<float>*>(field)`.
template <class T>
class FieldOf : public FieldInfo {
public:
    virtual T Get(const void* object) const = 0;
    virtual void Set(void* object, const T& value) const = 0;

    std::shared_ptr<const void> ReadValue(const Json& json, DataReader& reader) const final {
        return HeldValue<T>::Make([&](T& value) { Codec<T>::Read(value, json, reader); });
    }
    std::shared_ptr<const void> GetValue(const void* object) const final {
        return HeldValue<T>::Make([&](T& value) { value = Get(object); });
    }
    void SetValue(void* object, const void* value) const final { Set(object, *static_cast<const T*>(value)); }

protected:
    using FieldInfo::FieldInfo;
};

/// A method that data can call.
class MethodInfo {
public:
    virtual ~MethodInfo() = default;

    const std::string& Name() const { return _name; }
    const std::vector<const std::type_info*>& Parameters() const { return _parameters; }

    /// Each argument points to a value of the parameter's type, without const or reference.
    virtual void Call(void* object, const void* const* arguments) const = 0;

    /// Reads the constant argument for a method with one parameter. Logs an error and returns null if the
    /// method can't take an argument from data.
    virtual std::shared_ptr<const void> ReadArgument(const Json& json, DataReader& reader) const = 0;
    virtual std::shared_ptr<const void> CopyArgument(const std::shared_ptr<const void>& original,
                                                     const Copier& copier) const = 0;

protected:
    MethodInfo(std::string_view name, std::initializer_list<const std::type_info*> parameters);

private:
    std::string _name;
    std::vector<const std::type_info*> _parameters;
};

/// The members of a class that data can set and call, in the order in which `Describe` adds them.
class TypeInfo {
public:
    explicit TypeInfo(const std::type_info& type);

    /// The name in the code, without the namespace.
    const std::string& Name() const { return _name; }
    const std::vector<std::shared_ptr<const FieldInfo>>& Fields() const { return _fields; }
    /// Null if there is none.
    const FieldInfo* FindField(std::string_view name) const;
    /// Returns the overload with these parameters or, if none matches, the last one described. Null if there
    /// is no method of this name.
    const MethodInfo* FindMethod(std::string_view name,
                                 std::span<const std::type_info* const> parameters = {}) const;

    void Inherit(const TypeInfo& base);
    /// Adds a field or a method. Replaces an existing field of the same name, or an existing method with the
    /// same name and parameters.
    FieldInfo& Add(std::unique_ptr<FieldInfo> field);
    void Add(std::unique_ptr<MethodInfo> method);

private:
    std::string _name;
    std::vector<std::shared_ptr<const FieldInfo>> _fields;
    std::vector<std::shared_ptr<const MethodInfo>> _methods;
};

namespace detail {

// Described classes use these templates. They depend on the class as little as possible, so that the compiler
// can share them between classes.

template <class T>
class MemberField final : public FieldOf<T> {
public:
    /// `offset` is the member's position in its object, in bytes.
    MemberField(std::string_view name, std::ptrdiff_t offset) : FieldOf<T>(name), _offset(offset) {}

    T Get(const void* object) const override { return In(object); }
    void Set(void* object, const T& value) const override { In(object) = value; }
    void Read(void* object, const Json& json, DataReader& reader) const override {
        Codec<T>::Read(In(object), json, reader);
    }
    void Copy(void* object, const void* original, const Copier& copier) const override {
        CopyValue(In(object), In(original), copier);
    }
    bool IsMissing(const void* object) const override { return IsMissingValue(In(object)); }

private:
    T& In(void* object) const { return *reinterpret_cast<T*>(static_cast<char*>(object) + _offset); }
    const T& In(const void* object) const {
        return *reinterpret_cast<const T*>(static_cast<const char*>(object) + _offset);
    }

    std::ptrdiff_t _offset;
};

template <class Owner, class T, class Getter, class Setter>
class PropertyField final : public FieldOf<T> {
public:
    PropertyField(std::string_view name, Getter get, Setter set) : FieldOf<T>(name), _get(get), _set(set) {}

    T Get(const void* object) const override { return std::invoke(_get, *static_cast<const Owner*>(object)); }
    void Set(void* object, const T& value) const override {
        std::invoke(_set, *static_cast<Owner*>(object), value);
    }
    void Read(void* object, const Json& json, DataReader& reader) const override {
        T value = Get(object);
        const int errors = reader.ErrorCount();
        Codec<T>::Read(value, json, reader);
        if (reader.ErrorCount() == errors) Set(object, value);
    }
    void Copy(void* object, const void* original, const Copier& copier) const override {
        T value{};
        CopyValue(value, Get(original), copier);
        Set(object, value);
    }
    bool IsMissing(const void* object) const override { return IsMissingValue(Get(object)); }

private:
    Getter _get;
    Setter _set;
};

template <class Owner, auto METHOD, class... Args>
void CallMethod(void* object, [[maybe_unused]] const void* const* arguments) {
    [&]<std::size_t... I>(std::index_sequence<I...>) {
        (static_cast<Owner*>(object)->*METHOD)(
            *static_cast<const std::remove_cvref_t<Args>*>(arguments[I])...);
    }
    (std::index_sequence_for<Args...>());
}

template <class... Args>
class MemberMethod final : public MethodInfo {
public:
    static_assert((std::convertible_to<const std::remove_cvref_t<Args>&, Args> && ...),
                  "a method that data can call must take values or const references");
    using Caller = void (*)(void* object, const void* const* arguments);

    MemberMethod(std::string_view name, Caller caller)
        : MethodInfo(name, {&typeid(Args)...}), _caller(caller) {}

    void Call(void* object, const void* const* arguments) const override { _caller(object, arguments); }

    std::shared_ptr<const void> ReadArgument(const Json& json, DataReader& reader) const override {
        if constexpr (sizeof...(Args) == 1 && Readable<First>) {
            return HeldValue<First>::Make([&](First& value) { Codec<First>::Read(value, json, reader); });
        } else {
            reader.Error(json, Name() + " takes no argument from data");
            return nullptr;
        }
    }
    std::shared_ptr<const void> CopyArgument(const std::shared_ptr<const void>& original,
                                             const Copier& copier) const override {
        if constexpr (CopiedByCodec<First>) {
            return HeldValue<First>::Make([&](First& value) {
                Codec<First>::Copy(value, *static_cast<const First*>(original.get()), copier);
            });
        } else {
            return original;
        }
    }

private:
    /// The type of the first parameter; void if there is none.
    using First = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Args..., void>>>;

    Caller _caller;
};

}  // namespace detail

// Many classes have fields of these types, so these templates are compiled only once, in TypeInfo.cpp.
extern template class FieldOf<bool>;
extern template class detail::MemberField<bool>;
extern template class FieldOf<int>;
extern template class detail::MemberField<int>;
extern template class FieldOf<float>;
extern template class detail::MemberField<float>;
extern template class FieldOf<std::string>;
extern template class detail::MemberField<std::string>;
extern template class FieldOf<Ref<Node>>;
extern template class detail::MemberField<Ref<Node>>;

}  // namespace engine
