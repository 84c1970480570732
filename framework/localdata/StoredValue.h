/*
 * Converts setting values by choosing a branch for their type at compile time. `Write` and `Read`
 * call themselves for the contents of containers and records until they reach single values, so
 * nested types work without extra code. The two must stay in step: a form that `Write` produces
 * has to be one that `Read` accepts for the same type.
 */
#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "framework/core/Converter.h"
#include "framework/core/Format.h"
#include "framework/core/Json.h"
#include "framework/core/OrderedMap.h"

/// Converts the values of settings to JSON and back: bools, numbers, enums (as numbers), strings, lists,
/// maps, optionals (null if empty), and records, which are structs that list their members:
///
///     static constexpr std::tuple MEMBERS{std::pair("id", &Purchase::id), std::pair("ts", &Purchase::ts)};
namespace framework::StoredValue {

template <class T>
concept Record = requires {
    T::MEMBERS;
};

// Tells whether `T` is made from the given template: true for `IS<std::vector<int>, std::vector>`,
// false for `IS<int, std::vector>`. A const type doesn't match, so pass it without const.
template <class T, template <class...> class TEMPLATE>
constexpr bool IS = false;
template <template <class...> class TEMPLATE, class... Args>
constexpr bool IS<TEMPLATE<Args...>, TEMPLATE> = true;

template <class T>
Json Write(const T& value) {
    if constexpr (std::is_enum_v<T>) {
        // Data on the device holds the number, so renumbering an enum changes the meaning of what
        // is already stored.
        return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (IS<T, std::optional>) {
        // A list of optionals with 1 and an empty one becomes [1, null]. An optional that holds an
        // empty optional is null as well, and is read back as empty itself.
        return value ? Write(*value) : Json();
    } else if constexpr (IS<T, std::vector>) {
        std::vector<Json> items;
        items.reserve(value.size());
        for (const auto& item : value) items.push_back(Write(item));
        return Json::List(std::move(items));
    } else if constexpr (IS<T, OrderedMap>) {
        std::vector<Json::Member> members;
        members.reserve(value.Count());
        // JSON names are text, so keys of other types are converted here and parsed again in
        // `Read`.
        for (const auto& [key, item] : value) members.push_back({ToText(key), Write(item)});
        return Json::Object(std::move(members));
    } else if constexpr (Record<T>) {
        Json record = Json::Object();
        std::apply(
            [&](const auto&... member) { (record.Set(member.first, Write(value.*member.second)), ...); },
            T::MEMBERS);
        return record;
    } else {
        return value;
    }
}

/// Throws engine::DataError if the JSON doesn't match the type. Null is read as an empty list, map or record.
template <class T>
void Read(const Json& json, T& value) {
    // A failed check may leave `value` partly filled, since items read before it are already in
    // place.
    const auto expect = [&](bool isMet, const char* what) {
        if (!isMet) throw engine::DataError(json.Place() + ": expected " + what);
    };
    if constexpr (std::same_as<T, Json>) {
        value = json;
    } else if constexpr (IS<T, std::optional>) {
        value.reset();
        if (!json.IsNull()) Read(json, value.emplace());
    } else if constexpr (IS<T, std::vector>) {
        expect(json.IsNull() || json.Is(Json::Kind::List), "a list");
        value.reserve(json.Items().size());
        for (const Json& item : json.Items()) Read(item, value.emplace_back());
    } else if constexpr (IS<T, OrderedMap>) {
        expect(json.IsNull() || json.Is(Json::Kind::Object), "a map");
        using Entry = typename T::Entry;
        for (const auto& [name, item] : json.Members()) {
            const auto key = Converter::TryConvert<std::remove_const_t<typename Entry::first_type>>(name);
            expect(key.has_value(), "keys of another type");
            // The entry is added with an empty value first, which is then filled in place.
            Read(item, value.Set(*key, typename Entry::second_type()));
        }
    } else if constexpr (Record<T>) {
        expect(json.IsNull() || json.Is(Json::Kind::Object), "a record");
        const auto read = [&](const auto& member) {
            // A member that the JSON lacks keeps the value it had, so data stored before the
            // member was added can still be read. Names that aren't in `MEMBERS` are ignored.
            if (const Json* const found = json.Find(member.first)) Read(*found, value.*member.second);
        };
        std::apply([&](const auto&... member) { (read(member), ...); }, T::MEMBERS);
    } else {
        // Enums come here too, as they have no branch of their own.
        const std::optional<T> converted = Converter::TryConvert<T>(json);
        expect(converted.has_value(), "a value of another type");
        value = *converted;
    }
}

}  // namespace framework::StoredValue
