#include "engine/data/TypeInfo.h"

#include <algorithm>

namespace engine {

namespace {

template <class T>
const T* FindByName(const std::vector<std::shared_ptr<const T>>& all, std::string_view name) {
    const auto found = std::ranges::find_if(all, [&](const auto& one) { return one->Name() == name; });
    return found == all.end() ? nullptr : found->get();
}

template <class T>
void AddOrReplace(std::vector<std::shared_ptr<const T>>& all, std::shared_ptr<const T> added) {
    const auto same =
        std::ranges::find_if(all, [&](const auto& one) { return one->Name() == added->Name(); });
    if (same == all.end()) {
        all.push_back(std::move(added));
    } else {
        *same = std::move(added);
    }
}

}  // namespace

std::string ShortName(const std::type_info& type) {
    std::string name = TypeName(type);
    name.erase(0, name.rfind(':') + 1);
    return name;
}

TypeInfo::TypeInfo(const std::type_info& type) : _name(ShortName(type)) {}

const FieldInfo* TypeInfo::FindField(std::string_view name) const {
    return FindByName(_fields, name);
}

const MethodInfo* TypeInfo::FindMethod(std::string_view name) const {
    return FindByName(_methods, name);
}

void TypeInfo::Inherit(const TypeInfo& base) {
    for (const auto& field : base._fields) Add(field);
    for (const auto& method : base._methods) Add(method);
}

void TypeInfo::Add(std::shared_ptr<const FieldInfo> field) {
    AddOrReplace(_fields, std::move(field));
}

void TypeInfo::Add(std::shared_ptr<const MethodInfo> method) {
    AddOrReplace(_methods, std::move(method));
}

void CopyFields(void* object, const void* original, const TypeInfo& type, const Copier& copier) {
    for (const auto& field : type.Fields()) field->Copy(object, original, copier);
}

}  // namespace engine
