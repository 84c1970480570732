/*
 * Holds JSON values and turns text into them and back. Parsing goes through a JsonParser, which
 * takes one piece after another from a JsonReader, calls itself for nested lists and objects, and
 * gives each value its file, line and column. The value is a variant whose index decides the kind,
 * and the reading accessors return nothing, null or an empty list if the kind doesn't fit. Writing
 * walks the same tree and chooses escapes and number formats that the parser can read again.
 */
#include "engine/data/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <mutex>
#include <set>

#include "engine/data/JsonReader.h"

namespace engine {

namespace {

// Values from the same file share one pointer to its name. A set never moves its elements, and
// this one is never destroyed, so the pointers stay valid until the program ends. An empty name
// gives null, which Place leaves out.
const std::string* KeepFileName(std::string_view file) {
    if (file.empty()) return nullptr;
    static std::mutex mutex;
    static std::set<std::string, std::less<>>& names = *new std::set<std::string, std::less<>>;
    const std::scoped_lock lock(mutex);
    const auto known = names.find(file);
    return &*(known != names.end() ? known : names.emplace(file).first);
}

}  // namespace

// Defined here, because creating or destroying a value requires the complete definition of `Member`.
Json::Json() noexcept = default;
Json::Json(std::nullptr_t) noexcept {}
Json::Json(bool value) noexcept : _value(value) {}
Json::Json(std::int64_t value) noexcept : _value(value) {}
// A number that fits is stored as signed, so an unsigned 5 equals a signed 5. Otherwise the
// variants would differ in their index and compare as different. The unsigned form is left for
// numbers above 9223372036854775807.
Json::Json(std::uint64_t value) noexcept {
    if (std::in_range<std::int64_t>(value)) {
        _value = static_cast<std::int64_t>(value);
    } else {
        _value = value;
    }
}
Json::Json(double value) noexcept : _value(value) {}
Json::Json(std::string value) noexcept : _value(std::move(value)) {}
Json::Json(std::string_view value) : _value(std::string(value)) {}
Json::Json(const char* value) : _value(std::string(value)) {}
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

bool Json::operator==(const Json& other) const {
    return _value == other._value;
}

class JsonParser {
public:
    JsonParser(std::string_view text, std::string_view file)
        : _reader(text, file), _file(KeepFileName(file)) {}

    Json ParseAll() {
        Json value = ParseValue();
        _reader.Finish();
        return value;
    }

private:
    Json ParseValue() {
        // Peek skips blanks and comments, so the line and column taken next are those of the
        // value's first character. They must be taken before reading the value moves the reader
        // on.
        const Json::Kind kind = _reader.Peek();
        const std::uint32_t line = _reader.Line();
        const std::uint32_t column = _reader.Column();
        Json value;
        if (kind == Json::Kind::Object) {
            value._value = ParseMembers();
        } else if (kind == Json::Kind::List) {
            value._value = ParseItems();
        } else {
            value = _reader.ReadScalar();
        }
        // The result of ReadScalar replaces the whole value, including its position, so the
        // position is set last.
        value._file = _file;
        value._line = line;
        value._column = column;
        return value;
    }

    std::vector<Json> ParseItems() {
        std::vector<Json> items;
        _reader.EnterList();
        while (_reader.NextItem()) items.push_back(ParseValue());
        return items;
    }

    std::vector<Json::Member> ParseMembers() {
        std::vector<Json::Member> members;
        _reader.EnterObject();
        while (const auto name = _reader.NextMember()) {
            // The name is copied at once, because the reader's view of it is only valid until the
            // value is read. A repeated name gives a second member: Find and Set use the first,
            // and Remove erases all of them.
            members.push_back({std::string(*name), {}});
            members.back().value = ParseValue();
        }
        return members;
    }

    JsonReader _reader;
    const std::string* _file;
};

Json Json::List() {
    return List({});
}

Json Json::List(std::vector<Json> items) {
    Json list;
    list._value = std::move(items);
    return list;
}

Json Json::Object() {
    return Object({});
}

Json Json::Object(std::vector<Member> members) {
    Json object;
    object._value = std::move(members);
    return object;
}

Json Json::Parse(std::string_view text, std::string_view file) {
    return JsonParser(text, file).ParseAll();
}

Json::Kind Json::GetKind() const {
    // Indexed by the position of the type in the variant, so both must keep the same order.
    // Integer appears twice, for signed and unsigned numbers.
    constexpr Kind KINDS[] = {Kind::Null,  Kind::Bool, Kind::Integer, Kind::Integer,
                              Kind::Float, Kind::Text, Kind::List,    Kind::Object};
    return KINDS[_value.index()];
}

std::optional<bool> Json::AsBool() const {
    const bool* const value = std::get_if<bool>(&_value);
    return value ? std::optional(*value) : std::nullopt;
}

std::optional<double> Json::AsFloat() const {
    if (const auto* value = std::get_if<double>(&_value)) return *value;
    // Integers beyond 2^53 may be rounded: 9007199254740993 becomes 9007199254740992.
    if (const auto* value = std::get_if<std::int64_t>(&_value)) return static_cast<double>(*value);
    if (const auto* value = std::get_if<std::uint64_t>(&_value)) return static_cast<double>(*value);
    return std::nullopt;
}

const std::vector<Json>& Json::Items() const {
    static const std::vector<Json> NONE;
    const auto* const items = std::get_if<std::vector<Json>>(&_value);
    return items ? *items : NONE;
}

const std::vector<Json::Member>& Json::Members() const {
    static const std::vector<Member> NONE;
    const auto* const members = std::get_if<std::vector<Member>>(&_value);
    return members ? *members : NONE;
}

const Json* Json::Find(std::string_view name) const {
    const auto& members = Members();
    const auto member = std::ranges::find(members, name, &Member::name);
    return member == members.end() ? nullptr : &member->value;
}

// A null value becomes a list first. For any other kind except a list, std::get throws
// std::bad_variant_access. Set does the same for anything but null or an object.
void Json::Add(Json item) {
    if (IsNull()) _value = std::vector<Json>();
    std::get<std::vector<Json>>(_value).push_back(std::move(item));
}

void Json::Set(std::string_view name, Json value) {
    if (IsNull()) _value = std::vector<Member>();
    auto& members = std::get<std::vector<Member>>(_value);
    const auto member = std::ranges::find(members, name, &Member::name);
    if (member == members.end()) {
        members.push_back({std::string(name), std::move(value)});
    } else {
        member->value = std::move(value);
    }
}

bool Json::Remove(std::string_view name) {
    auto* const members = std::get_if<std::vector<Member>>(&_value);
    return members && std::erase_if(*members, [&](const Member& member) { return member.name == name; }) > 0;
}

std::string Json::Write(int indent) const {
    std::string out;
    WriteTo(out, indent, 0);
    return out;
}

std::string Json::Place() const {
    std::string place = _file ? *_file : "";
    for (const std::uint32_t part : {_line, _column}) {
        if (part == 0) break;
        if (!place.empty()) place += ':';
        place += std::to_string(part);
    }
    return place;
}

namespace {

void WriteText(std::string& out, std::string_view text) {
    out += '"';
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto c = static_cast<unsigned char>(text[i]);
        // Both strings must keep the same order: the line break is at index 4 here, and `n` is at
        // index 4 of LETTERS.
        constexpr std::string_view SHORT = "\"\\\b\f\n\r\t";
        constexpr std::string_view LETTERS = "\"\\bfnrt";
        const auto escape = [&](unsigned unit) {
            char escaped[8];
            std::snprintf(escaped, sizeof escaped, "\\u%04x", unit);
            out += escaped;
        };
        if (const std::size_t index = SHORT.find(text[i]); index != std::string_view::npos) {
            out += '\\';
            out += LETTERS[index];
        } else if (c < 0x20) {
            escape(c);
        } else if (c == 0xED && i + 2 < text.size() && static_cast<unsigned char>(text[i + 1]) >= 0xA0) {
            // Escape an unpaired surrogate, because its bytes wouldn't be valid UTF-8.
            escape(0xD000u | (text[i + 1] & 0x3Fu) << 6 | (text[i + 2] & 0x3Fu));
            // The bytes ED A0 80, for example, gave 0xD000 | 0x20 << 6 | 0 = 0xD800. Two bytes are
            // skipped here and the third by the loop.
            i += 2;
        } else {
            out += text[i];
        }
    }
    out += '"';
}

// Without a precision, to_chars writes the shortest digits that give the same number again. For
// 5.0 that is `5`, so `.0` is added, or it would be read back as an Integer. Infinity and NaN have
// no form in JSON and become null.
void WriteFloat(std::string& out, double number) {
    if (!std::isfinite(number)) {
        out += "null";
        return;
    }
    char digits[32];
    const std::string_view written(digits, std::to_chars(digits, std::end(digits), number).ptr);
    out += written;
    if (written.find_first_of(".e") == std::string_view::npos) out += ".0";
}

}  // namespace

void Json::WriteTo(std::string& out, int indent, int depth) const {
    const auto breakLine = [&](int level) {
        if (indent > 0) out.append(1, '\n').append(static_cast<std::size_t>(indent * level), ' ');
    };
    // Puts a comma before each part but the first. The closing bracket goes one level further out
    // than the parts, and an empty list stays `[]`.
    const auto writeAll = [&](const auto& parts, char open, char close, const auto& write) {
        out += open;
        for (const auto& part : parts) {
            if (&part != &parts.front()) out += ',';
            breakLine(depth + 1);
            write(part);
        }
        if (!parts.empty()) breakLine(depth);
        out += close;
    };
    switch (GetKind()) {
        case Kind::Null:
            out += "null";
            break;
        case Kind::Bool:
            out += std::get<bool>(_value) ? "true" : "false";
            break;
        case Kind::Integer:
            out += _value.index() == 2 ? std::to_string(std::get<std::int64_t>(_value))
                                       : std::to_string(std::get<std::uint64_t>(_value));
            break;
        case Kind::Float:
            WriteFloat(out, std::get<double>(_value));
            break;
        case Kind::Text:
            WriteText(out, std::get<std::string>(_value));
            break;
        case Kind::List:
            writeAll(Items(), '[', ']', [&](const Json& item) { item.WriteTo(out, indent, depth + 1); });
            break;
        case Kind::Object:
            writeAll(Members(), '{', '}', [&](const Member& member) {
                WriteText(out, member.name);
                out += indent > 0 ? ": " : ":";
                member.value.WriteTo(out, indent, depth + 1);
            });
            break;
    }
}

}  // namespace engine
