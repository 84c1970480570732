#pragma once

#include <string>
#include <vector>

namespace engine {

/// The calls that led to a point in the code. Taking it is cheap; the names are looked up for the text.
class CallStack {
public:
    /// Of nowhere.
    CallStack() = default;
    static CallStack Capture();

    bool IsEmpty() const { return _addresses.empty(); }
    /// Innermost call first, one a line.
    std::string ToText() const;

private:
    std::vector<void*> _addresses;
};

}  // namespace engine
