#pragma once

#include <string>
#include <vector>

namespace engine {

/// The function calls that led to a point in the code. Capturing them is cheap; their names are only looked
/// up in `ToText`.
class CallStack {
public:
    CallStack() = default;
    static CallStack Capture();

    bool IsEmpty() const { return _addresses.empty(); }
    /// One call per line, innermost first.
    std::string ToText() const;

private:
    std::vector<void*> _addresses;
};

}  // namespace engine
