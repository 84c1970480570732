/*
 * Turns lines of text into SVG markup for flags. The constructor sorts the lines into two maps
 * without checking their values, so a mistake in a description surfaces only when Draw reaches it.
 * Draw joins the markup of a flag's steps in order, so later steps are painted over earlier ones.
 * A step can call Draw again to reuse another flag.
 */
#include "tools/flags/FlagDesigns.h"

#include <iterator>
#include <sstream>
#include <stdexcept>

namespace {

std::string Trimmed(std::string_view text) {
    const std::size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return "";
    return std::string(text.substr(first, text.find_last_not_of(' ') - first + 1));
}

/// Returns an SVG element. The attributes are pairs of a name and a value.
template <class... T>
std::string Element(std::string_view type, const std::string& fill, const T&... attributes) {
    std::ostringstream svg;
    svg << '<' << type << " fill=\"" << fill << '"';
    ((svg << ' ' << attributes.first << "=\"" << attributes.second << '"'), ...);
    svg << "/>";
    return svg.str();
}

std::string Area(const std::string& fill, double x, double y, double width, double height) {
    return Element("rect", fill, std::pair("x", x), std::pair("y", y), std::pair("width", width),
                   std::pair("height", height));
}

}  // namespace

FlagDesigns::FlagDesigns(const std::string& text) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.front() == '#') continue;
        const std::size_t sign = line.find_first_of("=:");
        if (sign == std::string::npos) throw std::runtime_error("neither a definition nor a flag: " + line);
        auto& list = line[sign] == '=' ? _names : _flags;
        // An existing entry stays as it is and emplace returns false, which reveals a repeated
        // name. Colours and shapes share one map, so they can't share a name.
        if (!list.emplace(Trimmed(line.substr(0, sign)), Trimmed(line.substr(sign + 1))).second)
            throw std::runtime_error("defined twice: " + line);
    }
}

std::string FlagDesigns::Draw(const std::string& code) const {
    const auto flag = _flags.find(code);
    if (flag == _flags.end()) throw std::runtime_error("there is no flag for " + code);
    std::string svg;
    std::istringstream steps(flag->second);
    for (std::string step; std::getline(steps, step, ';');) {
        std::istringstream words(step);
        // Both at() and std::stod fail with a logic_error. The runtime_error of a nested Draw
        // isn't one, so it passes through and still names the inner flag.
        try {
            svg += DrawStep({std::istream_iterator<std::string>(words), {}});
        } catch (const std::logic_error&) {
            // A parameter is missing or isn't a number, or a colour or shape isn't defined.
            throw std::runtime_error(code + " has a mistake in \"" + step + "\"");
        }
    }
    return svg;
}

std::string FlagDesigns::DrawStep(const Words& step) const {
    const std::string& kind = step.at(0);
    if (kind == "h" || kind == "v") return DrawStripes(step);
    if (kind == "same") return Draw(step.at(1));
    // The nested flag is shown whole, at half size, in the top left quarter.
    if (kind == "canton")
        return R"(<svg width="30" height="22" viewBox="0 0 60 44">)" + Draw(step.at(1)) + "</svg>";

    const std::string& color = Color(step.at(1));
    const auto number = [&](std::size_t index) { return std::stod(step.at(index)); };
    if (kind == "fill") return Area(color, 0, 0, WIDTH, HEIGHT);
    if (kind == "rect") return Area(color, number(2), number(3), number(4), number(5));
    // With a width of 8 and an x of 22, the upright bar spans 22 - 4 = 18 to 26, and the level one
    // (44 - 8) / 2 = 18 to 26.
    if (kind == "cross") {
        const double width = number(2);
        const double x = step.size() > 3 ? number(3) : WIDTH / 2.0;
        return Area(color, x - width / 2, 0, width, HEIGHT) +
               Area(color, 0, (HEIGHT - width) / 2, WIDTH, width);
    }
    if (kind == "disc")
        return Element("circle", color, std::pair("cx", number(2)), std::pair("cy", number(3)),
                       std::pair("r", number(4)));
    if (kind == "ring")
        return Element("circle", "none", std::pair("cx", number(2)), std::pair("cy", number(3)),
                       std::pair("r", number(4)), std::pair("stroke", color),
                       std::pair("stroke-width", number(5)));
    if (kind == "line")
        return Element("line", "none", std::pair("x1", number(2)), std::pair("y1", number(3)),
                       std::pair("x2", number(4)), std::pair("y2", number(5)), std::pair("stroke", color),
                       std::pair("stroke-width", number(6)));
    // A stroke is centred on the edge, so half of it falls outside the flag. Doubling the width
    // leaves the requested width visible.
    if (kind == "frame")
        return Element("rect", "none", std::pair("width", WIDTH), std::pair("height", HEIGHT),
                       std::pair("stroke", color), std::pair("stroke-width", 2 * number(2)));
    if (kind == "path") {
        std::string path;
        for (std::size_t i = 2; i < step.size(); ++i) path += step[i] + ' ';
        return Element("path", color, std::pair("d", path));
    }
    // Any other word has to be the name of a shape.
    return DrawShape(step);
}

// Widths are shares of their sum, which has to be known before drawing. For "h red*2 white", the
// sum is 3 and white starts at 2 / 3 * 44 = 29.3.
std::string FlagDesigns::DrawStripes(const Words& step) const {
    std::vector<std::pair<std::string, double>> stripes;
    double all = 0;
    for (std::size_t i = 1; i < step.size(); ++i) {
        const std::size_t sign = step[i].find('*');
        const double width = sign == std::string::npos ? 1 : std::stod(step[i].substr(sign + 1));
        // Color may return a reference to the temporary substring, so the list has to copy it
        // within this statement.
        stripes.emplace_back(Color(step[i].substr(0, sign)), width);
        all += width;
    }
    std::string svg;
    double start = 0;
    // Each stripe extends underneath the next one, so that no gap is visible between them.
    for (const auto& [color, width] : stripes) {
        svg += step[0] == "h" ? Area(color, 0, start / all * HEIGHT, WIDTH, HEIGHT)
                              : Area(color, start / all * WIDTH, 0, WIDTH, HEIGHT);
        start += width;
    }
    return svg;
}

std::string FlagDesigns::DrawShape(const Words& step) const {
    std::ostringstream place;
    // SVG applies these from right to left: the shape is scaled and turned around its own origin,
    // then moved. A size of 10 gives a scale of 0.2, so a point 50 from the origin ends up 10
    // away.
    place << "translate(" << std::stod(step.at(2)) << ' ' << std::stod(step.at(3)) << ") rotate("
          << (step.size() > 5 ? std::stod(step[5]) : 0) << ") scale(" << std::stod(step.at(4)) / 50 << ')';
    // The calls of at() above have already proved that the first two words exist.
    return Element("path", Color(step[1]), std::pair("d", _names.at(step[0])),
                   std::pair("transform", place.str()));
}

const std::string& FlagDesigns::Color(const std::string& name) const {
    return name.starts_with('#') ? name : _names.at(name);
}
