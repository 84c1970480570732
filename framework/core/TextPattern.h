#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace framework {

/// A regular expression that comes from data or is applied to external text. It limits the time and memory
/// that a search can take. Can be used on any thread.
class TextPattern {
public:
    /// Throws std::invalid_argument if `pattern` isn't a valid regular expression.
    explicit TextPattern(const std::string& pattern);

    /// Replaces every match; $1 in `replacement` stands for the first group. Returns the text unchanged if
    /// that takes too much time or memory.
    std::string Replace(std::string text, std::string_view replacement) const;

private:
    std::shared_ptr<const void> _compiled;
};

}  // namespace framework
