#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Draws flags from the descriptions in content/art/flags.txt, which also explains their format.
class FlagDesigns {
public:
    static constexpr int WIDTH = 60;
    static constexpr int HEIGHT = 44;

    /// Throws if a line is neither a definition nor a flag, or if it repeats a name.
    explicit FlagDesigns(const std::string& text);

    /// Returns the flag as SVG elements. Throws if there is no such flag or its description has a mistake.
    std::string Draw(const std::string& code) const;

private:
    using Words = std::vector<std::string>;

    std::string DrawStep(const Words& step) const;
    std::string DrawStripes(const Words& step) const;
    std::string DrawShape(const Words& step) const;
    /// Looks up a colour by name. Returns colours such as "#ffffff" unchanged.
    const std::string& Color(const std::string& name) const;

    /// The definitions of colours and shapes.
    std::map<std::string, std::string, std::less<>> _names;
    std::map<std::string, std::string, std::less<>> _flags;
};
