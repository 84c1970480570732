/*
 * Keeps the lists of fields and methods through which data reaches an object known only by its
 * address. Own and inherited members pass through the same replace-or-append helper, so a list
 * holds one field per name and one method per name and parameter list. Inheriting shares the
 * member objects between types instead of copying them. CopyFields walks the finished list in
 * order to copy one object into another.
 */
#include "engine/data/TypeInfo.h"

#include <algorithm>

#include "engine/data/Descriptor.h"

namespace engine {

namespace {

bool Takes(const MethodInfo& method, std::span<const std::type_info* const> parameters) {
    // Compares the type_info objects by value, since one type can have several of them at
    // different addresses.
    return std::ranges::equal(method.Parameters(), parameters,
                              [](const std::type_info* a, const std::type_info* b) { return *a == *b; });
}

bool IsSame(const FieldInfo& one, const FieldInfo& other) {
    return one.Name() == other.Name();
}

bool IsSame(const MethodInfo& one, const MethodInfo& other) {
    return one.Name() == other.Name() && Takes(one, other.Parameters());
}

template <class T>
void AddOrReplace(std::vector<std::shared_ptr<const T>>& all, std::shared_ptr<const T> added) {
    // A replacement takes the old member's place, so overriding doesn't change the order. Only
    // this list's pointer changes; a base type that shares the old member keeps it.
    const auto same = std::ranges::find_if(all, [&](const auto& one) { return IsSame(*one, *added); });
    if (same == all.end()) {
        all.push_back(std::move(added));
    } else {
        *same = std::move(added);
    }
}

}  // namespace

std::string ShortName(const std::type_info& type) {
    std::string name = TypeName(type);
    // Without a colon, rfind gives npos, and npos + 1 wraps to 0, so nothing is erased.
    name.erase(0, name.rfind(':') + 1);
    return name;
}

std::string_view MemberName(std::string_view function) {
    // From "[MEMBER = &Label::text]" this leaves "MEMBER = &Label::text" and finally "text". The
    // result is a view into the caller's characters.
    function.remove_prefix(function.find("MEMBER = "));
    function = function.substr(0, function.find_first_of(";]"));
    return function.substr(function.rfind(':') + 1);
}

std::shared_ptr<const void> AnyValue::Share(std::unique_ptr<AnyValue> holder, const void* value) {
    // The pointer shares ownership of the holder but points to the value inside it. The holder is
    // deleted through AnyValue's virtual destructor.
    return {std::shared_ptr<AnyValue>(std::move(holder)), value};
}

FieldInfo::FieldInfo(std::string_view name) : _name(name) {}

MethodInfo::MethodInfo(std::string_view name, std::initializer_list<const std::type_info*> parameters)
    : _name(name), _parameters(parameters) {}

TypeInfo::TypeInfo(const std::type_info& type) : _name(ShortName(type)) {}

const FieldInfo* TypeInfo::FindField(std::string_view name) const {
    const auto found = std::ranges::find_if(_fields, [&](const auto& one) { return one->Name() == name; });
    return found == _fields.end() ? nullptr : found->get();
}

const MethodInfo* TypeInfo::FindMethod(std::string_view name,
                                       std::span<const std::type_info* const> parameters) const {
    const MethodInfo* last = nullptr;
    for (const auto& method : _methods) {
        if (method->Name() != name) continue;
        if (Takes(*method, parameters)) return method.get();
        // With f(int) and f(float) described in this order, a search for f without parameters ends
        // with f(float).
        last = method.get();
    }
    return last;
}

void TypeInfo::Inherit(const TypeInfo& base) {
    // Base members replace own members that are already here, so a class must inherit first and
    // add its overrides afterwards.
    for (const auto& field : base._fields) AddOrReplace(_fields, field);
    for (const auto& method : base._methods) AddOrReplace(_methods, method);
}

FieldInfo& TypeInfo::Add(std::unique_ptr<FieldInfo> field) {
    // Taken before the move, which hands over ownership but leaves the object where it is, so the
    // caller can still change it, for example with Required().
    FieldInfo& added = *field;
    AddOrReplace<FieldInfo>(_fields, std::move(field));
    return added;
}

void TypeInfo::Add(std::unique_ptr<MethodInfo> method) {
    AddOrReplace<MethodInfo>(_methods, std::move(method));
}

void CopyFields(void* object, const void* original, const TypeInfo& type, const Copier& copier) {
    for (const auto& field : type.Fields()) field->Copy(object, original, copier);
}

template class FieldOf<bool>;
template class detail::MemberField<bool>;
template class FieldOf<int>;
template class detail::MemberField<int>;
template class FieldOf<float>;
template class detail::MemberField<float>;
template class FieldOf<std::string>;
template class detail::MemberField<std::string>;
template class FieldOf<Ref<Node>>;
template class detail::MemberField<Ref<Node>>;

}  // namespace engine
