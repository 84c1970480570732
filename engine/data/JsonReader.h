#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

/// Steps through JSON text value by value, for those who build their own objects from it. Every reading call
/// takes the whole value that comes next. Throws DataError with the place. The text has to outlive the
/// reader.
///
///     reader.EnterObject();
///     while (const auto name = reader.NextMember()) *name == "id" ? Take(reader.ReadScalar()) :
///     reader.Skip();
class JsonReader {
public:
    /// `file` is the name that places begin with.
    explicit JsonReader(std::string_view text, std::string_view file = {});

    /// What comes next. A number is an Integer here, also one with a fraction.
    Json::Kind Peek();

    /// Followed by NextMember or NextItem until there is no more.
    void EnterObject();
    void EnterList();
    /// The name is good until the next call.
    std::optional<std::string_view> NextMember();
    bool NextItem();

    /// A text, good until the next call.
    std::string_view ReadText();
    /// A whole number that is written as one and has up to 18 digits, without a detour. Takes nothing
    /// and answers nothing when something else comes.
    std::optional<std::int64_t> TakeInteger();
    /// Anything but a list or an object.
    Json ReadScalar();
    void Skip();
    /// Fails when something is left.
    void Finish();

    /// Names the place of what comes next.
    [[noreturn]] void Fail(const std::string& what) const;
    /// Names the place of the text, number or other scalar that was taken last.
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
    /// Holds a text that had escapes.
    std::string _unescaped;
    std::uint32_t _line = 1;
    int _depth = 0;
    bool _isFirst = false;
};

}  // namespace engine
