#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

/// An error in data. The message begins with the position, if known: "content/panels/shop.json:12:5: ...".
class DataError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A JSON value that knows its position in the source. Members keep their order, and integers of up to 64
/// bits are exact.
class Json {
public:
    enum class Kind { Null, Bool, Integer, Float, Text, List, Object };
    struct Member;

    Json() noexcept;
    Json(std::nullptr_t) noexcept;
    Json(bool value) noexcept;
    Json(std::int64_t value) noexcept;
    Json(std::uint64_t value) noexcept;
    template <std::integral T>
    Json(T value) noexcept
        : Json(static_cast<std::conditional_t<std::signed_integral<T>, std::int64_t, std::uint64_t>>(value)) {
    }
    Json(double value) noexcept;
    Json(std::string value) noexcept;
    Json(std::string_view value);
    Json(const char* value);
    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();
    static Json List();
    static Json List(std::vector<Json> items);
    static Json Object();
    static Json Object(std::vector<Member> members);

    /// Accepts comments, a comma after the last item, and unpaired surrogates. `file` is the file name for
    /// positions. Throws DataError.
    static Json Parse(std::string_view text, std::string_view file = {});

    Kind GetKind() const;
    bool Is(Kind kind) const { return GetKind() == kind; }
    bool IsNull() const { return Is(Kind::Null); }
    bool IsNumber() const { return Is(Kind::Integer) || Is(Kind::Float); }

    /// These return nothing if the value is of another kind or out of range. `AsFloat` also accepts integers.
    std::optional<bool> AsBool() const;
    template <std::integral T>
    std::optional<T> AsInteger() const {
        if (const auto* value = std::get_if<std::int64_t>(&_value)) {
            if (std::in_range<T>(*value)) return static_cast<T>(*value);
        } else if (const auto* large = std::get_if<std::uint64_t>(&_value)) {
            if (std::in_range<T>(*large)) return static_cast<T>(*large);
        }
        return std::nullopt;
    }
    std::optional<double> AsFloat() const;
    const std::string* AsText() const { return std::get_if<std::string>(&_value); }

    /// `Items` is empty unless this is a list, `Members` unless it is an object.
    const std::vector<Json>& Items() const;
    const std::vector<Member>& Members() const;
    /// Null if there is no such member.
    const Json* Find(std::string_view name) const;

    void Add(Json item);
    /// Replaces a member where it is, or adds it at the end.
    void Set(std::string_view name, Json value);
    /// Returns false if there was no such member.
    bool Remove(std::string_view name);

    /// Compares kinds, values and the order of members, but not source positions.
    bool operator==(const Json& other) const;

    /// Uses `indent` spaces for each level, or puts everything on one line if it is 0.
    std::string Write(int indent = 0) const;

    /// The position in the source as "file:line:column", or as much of it as is known.
    std::string Place() const;

private:
    friend class JsonParser;

    void WriteTo(std::string& out, int indent, int depth) const;

    std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, std::vector<Json>,
                 std::vector<Member>>
        _value;
    /// File names are kept in memory for the whole run.
    const std::string* _file = nullptr;
    std::uint32_t _line = 0;
    std::uint32_t _column = 0;
};

struct Json::Member {
    std::string name;
    Json value;

    bool operator==(const Member&) const = default;
};

}  // namespace engine
