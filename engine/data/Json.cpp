#include "engine/data/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <mutex>
#include <set>

namespace engine {

namespace {

/// Deeper data comes from a mistake or an attack, and would exhaust the stack.
constexpr int MAX_DEPTH = 512;

const std::string* KeepFileName(std::string_view file) {
    if (file.empty()) return nullptr;
    static std::mutex mutex;
    static std::set<std::string, std::less<>>& names = *new std::set<std::string, std::less<>>;
    const std::scoped_lock lock(mutex);
    const auto known = names.find(file);
    return &*(known != names.end() ? known : names.emplace(file).first);
}

void AppendUtf8(std::string& out, std::uint32_t c) {
    const auto put = [&](std::uint32_t byte) { out += static_cast<char>(byte); };
    if (c < 0x80) {
        put(c);
    } else if (c < 0x800) {
        put(0xC0 | c >> 6);
        put(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        put(0xE0 | c >> 12);
        put(0x80 | (c >> 6 & 0x3F));
        put(0x80 | (c & 0x3F));
    } else {
        put(0xF0 | c >> 18);
        put(0x80 | (c >> 12 & 0x3F));
        put(0x80 | (c >> 6 & 0x3F));
        put(0x80 | (c & 0x3F));
    }
}

constexpr bool IsHighSurrogate(std::uint32_t c) {
    return c >= 0xD800 && c < 0xDC00;
}
constexpr bool IsLowSurrogate(std::uint32_t c) {
    return c >= 0xDC00 && c < 0xE000;
}

}  // namespace

class JsonParser {
public:
    JsonParser(std::string_view text, std::string_view file)
        : _at(text.data()), _end(text.data() + text.size()), _lineStart(_at), _file(KeepFileName(file)) {
        if (text.starts_with("\xEF\xBB\xBF")) _lineStart = _at += 3;
    }

    Json ParseAll() {
        Json value = ParseValue(0);
        SkipBlanks();
        if (_at != _end) Fail("expected nothing more");
        return value;
    }

private:
    [[noreturn]] void Fail(const std::string& what) {
        Json here;
        Mark(here);
        throw DataError(here.Place() + ": " + what);
    }

    void Mark(Json& value) const {
        value._file = _file;
        value._line = _line;
        value._column = static_cast<std::uint32_t>(_at - _lineStart) + 1;
    }

    char Peek() const { return _at == _end ? '\0' : *_at; }

    bool Take(std::string_view expected) {
        if (!std::string_view(_at, _end).starts_with(expected)) return false;
        _at += expected.size();
        return true;
    }

    void SkipBlanks() {
        while (_at != _end) {
            if (*_at == '\n') {
                ++_line;
                _lineStart = ++_at;
            } else if (*_at == ' ' || *_at == '\t' || *_at == '\r') {
                ++_at;
            } else if (Take("//")) {
                while (_at != _end && *_at != '\n') ++_at;
            } else if (std::string_view(_at, _end).starts_with("/*")) {
                SkipBlockComment();
            } else {
                return;
            }
        }
    }

    void SkipBlockComment() {
        const std::size_t length = std::string_view(_at, _end).find("*/", 2);
        if (length == std::string_view::npos) Fail("this comment has no end");
        for (const char* const end = _at + length + 2; _at != end;) {
            if (*_at++ != '\n') continue;
            ++_line;
            _lineStart = _at;
        }
    }

    Json ParseValue(int depth) {
        SkipBlanks();
        if (depth > MAX_DEPTH) Fail("nested too deeply");
        Json value;
        Mark(value);
        const char c = Peek();
        if (c == '{') {
            value._value = ParseMembers(depth);
        } else if (c == '[') {
            value._value = ParseItems(depth);
        } else if (c == '"') {
            value._value = ParseText();
        } else if (c == '-' || (c >= '0' && c <= '9')) {
            ParseNumber(value);
        } else if (Take("true")) {
            value._value = true;
        } else if (Take("false")) {
            value._value = false;
        } else if (!Take("null")) {
            Fail("expected a value");
        }
        return value;
    }

    /// Steps over the comma, if any, and then the end of the list. False when more is to come.
    bool TakeEnd(char end, bool isFirst) {
        SkipBlanks();
        if (!isFirst && Peek() != end) {
            if (!Take(",")) Fail(std::string("expected a comma or ") + end);
            SkipBlanks();
        }
        if (Peek() != end) return false;
        ++_at;
        return true;
    }

    std::vector<Json> ParseItems(int depth) {
        std::vector<Json> items;
        ++_at;
        while (!TakeEnd(']', items.empty())) items.push_back(ParseValue(depth + 1));
        return items;
    }

    std::vector<Json::Member> ParseMembers(int depth) {
        std::vector<Json::Member> members;
        ++_at;
        while (!TakeEnd('}', members.empty())) {
            if (Peek() != '"') Fail("expected a name in quotes");
            std::string name = ParseText();
            SkipBlanks();
            if (!Take(":")) Fail("expected a colon");
            members.push_back({std::move(name), ParseValue(depth + 1)});
        }
        return members;
    }

    std::string ParseText() {
        const char* const start = _at++;
        std::string text;
        while (true) {
            const char* const plain = _at;
            while (_at != _end && *_at != '"' && *_at != '\\' && *_at != '\n') ++_at;
            text.append(plain, _at);
            if (_at == _end || *_at == '\n') {
                _at = start;
                Fail("this text has no end");
            }
            if (*_at++ == '"') return text;
            ParseEscape(text);
        }
    }

    void ParseEscape(std::string& text) {
        constexpr std::string_view ESCAPES = "\"\\/bfnrt";
        constexpr std::string_view MEANINGS = "\"\\/\b\f\n\r\t";
        const char c = Peek();
        if (c == 'u') {
            ++_at;
            std::uint32_t unit = ParseUnit();
            // A surrogate without a partner is kept alone.
            if (IsHighSurrogate(unit) && std::string_view(_at, _end).starts_with("\\u")) {
                const char* const second = _at;
                _at += 2;
                const std::uint32_t low = ParseUnit();
                if (IsLowSurrogate(low)) {
                    unit = 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
                } else {
                    _at = second;
                }
            }
            AppendUtf8(text, unit);
            return;
        }
        const std::size_t index = c ? ESCAPES.find(c) : std::string_view::npos;
        if (index == std::string_view::npos) Fail("unknown escape");
        text += MEANINGS[index];
        ++_at;
    }

    std::uint32_t ParseUnit() {
        std::uint32_t unit = 0;
        if (_end - _at < 4 || std::from_chars(_at, _at + 4, unit, 16).ptr != _at + 4)
            Fail("expected four digits");
        _at += 4;
        return unit;
    }

    void ParseNumber(Json& value) {
        const char* end = _at + 1;
        while (end != _end &&
               (std::isalnum(static_cast<unsigned char>(*end)) || *end == '.' || *end == '-' || *end == '+'))
            ++end;
        std::int64_t integer = 0;
        std::uint64_t large = 0;
        double number = 0;
        const auto is = [&](auto& result) {
            const auto [stop, error] = std::from_chars(_at, end, result);
            return stop == end && error == std::errc();
        };
        if (is(integer)) {
            value._value = integer;
        } else if (is(large)) {
            value._value = large;
        } else if (is(number)) {
            value._value = number;
        } else {
            Fail("this is no number, or too large a one");
        }
        _at = end;
    }

    const char* _at;
    const char* _end;
    const char* _lineStart;
    std::uint32_t _line = 1;
    const std::string* _file;
};

Json Json::List(std::vector<Json> items) {
    Json list;
    list._value = std::move(items);
    return list;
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
            // A surrogate without a partner: its bytes would be no valid UTF-8.
            escape(0xD000u | (text[i + 1] & 0x3Fu) << 6 | (text[i + 2] & 0x3Fu));
            i += 2;
        } else {
            out += text[i];
        }
    }
    out += '"';
}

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
