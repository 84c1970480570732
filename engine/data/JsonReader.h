#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

/// Reads JSON text value by value, for code that builds its own objects from it. `ReadText`, `ReadScalar` and
/// `Skip` consume a whole value. Errors throw a DataError with the position. The text must outlive the
/// reader.
///
///     reader.EnterObject();
///     while (const auto name = reader.NextMember())
///         if (*name == "id") id = reader.ReadScalar(); else reader.Skip();
class JsonReader {
public:
    /// `file` is the file name for positions in errors.
    explicit JsonReader(std::string_view text, std::string_view file = {});

    /// Returns the kind of the next value. Every number counts as an Integer here, even with a fraction.
    Json::Kind Peek();

    /// Afterwards, call NextMember or NextItem until there are no more.
    void EnterObject();
    void EnterList();
    /// Returns nothing at the end of the object. The name is only valid until something else is read.
    std::optional<std::string_view> NextMember();
    bool NextItem();

    /// Reads a string. The result is only valid until something else is read.
    std::string_view ReadText();
    /// Reads a whole number of up to 18 digits, without the overhead of `ReadScalar`. Returns nothing and
    /// consumes nothing if the next value is anything else.
    std::optional<std::int64_t> TakeInteger();
    /// Reads any value except a list or an object.
    Json ReadScalar();
    void Skip();
    /// Throws if there is anything left to read.
    void Finish();

    /// Throws a DataError that begins with the current position.
    [[noreturn]] void Fail(const std::string& what) const;
    /// Like `Fail`, but with the position of the string, number or other scalar that has just been read.
    [[noreturn]] void FailAtLast(const std::string& what);

    std::uint32_t Line() const { return _line; }
    std::uint32_t Column() const { return static_cast<std::uint32_t>(_at - _lineStart) + 1; }

private:
    char Current() const { return _at == _end ? '\0' : *_at; }
    bool Take(std::string_view expected);
    void SkipBlanks() {
        if (_at != _end && (*_at <= ' ' || *_at == '/')) SkipBlanksAndComments();
    }
    void SkipBlanksAndComments();
    void SkipBlockComment();
    void Enter(char open, const char* expected);
    bool TakeEnd(char end);
    void ReadEscape();
    std::uint32_t ReadUnit();
    Json ReadNumber();

    const char* _at;
    const char* _end;
    const char* _lineStart;
    const char* _last;
    std::string _file;
    /// The last string that had escapes, with the escapes replaced.
    std::string _unescaped;
    std::uint32_t _line = 1;
    int _depth = 0;
    bool _isFirst = false;
};

}  // namespace engine
