#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// The drawings in content/art/flags.txt, which explains how they are written.
class FlagDesigns {
public:
    static constexpr int WIDTH = 60;
    static constexpr int HEIGHT = 44;

    /// Throws where a line says nothing.
    explicit FlagDesigns(const std::string& text);

    /// As SVG elements. Throws when there is no such flag or its drawing has a mistake.
    std::string Draw(const std::string& code) const;

private:
    using Words = std::vector<std::string>;

    std::string DrawStep(const Words& step) const;
    std::string DrawStripes(const Words& step) const;
    std::string DrawShape(const Words& step) const;
    /// Colours by name stay as they are when they are no name.
    const std::string& Color(const std::string& name) const;

    /// Colours and shapes.
    std::map<std::string, std::string, std::less<>> _names;
    std::map<std::string, std::string, std::less<>> _flags;
};
