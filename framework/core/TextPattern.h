#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace framework {

/// A regular expression that comes from data or runs over outside text; for any thread. Time and memory are
/// limited whatever it meets.
class TextPattern {
public:
    /// Throws std::invalid_argument for what is no regular expression.
    explicit TextPattern(const std::string& pattern);

    /// With the replacement, in which $1 stands for the first group, in place of every match. A text that
    /// takes too much stays as it is.
    std::string Replace(std::string text, std::string_view replacement) const;

private:
    std::shared_ptr<const void> _compiled;
};

}  // namespace framework
