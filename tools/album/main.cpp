// Packs pictures that were drawn from SVG at one scale into an album: one file with all PNGs, and a JSON
// listing next to it.

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iostream>
#include <stdexcept>

#include "engine/core/Files.h"
#include "engine/data/Json.h"
#include "engine/render/AlbumListing.h"
#include "engine/render/Pixels.h"

namespace {

using namespace engine;
namespace fs = std::filesystem;

// Turns a list of names into an album. For each name, Load takes size and border from the SVG,
// decodes the PNG of the same name, checks that the two fit at the given scale and repairs partial
// edges. Build encodes the pixels again and appends them to one string, noting offset and length
// in the entry. Failures travel as exceptions up to main, and output is written only after the
// last picture has loaded.
struct Picture {
    AlbumEntry entry;
    Pixels pixels;
};

// The message is taken by reference, so text that the inner call stores while the value is
// computed is seen here, whichever argument is evaluated first.
template <typename T>
T Need(std::optional<T> value, const std::string& why) {
    if (!value) throw std::runtime_error(why);
    return *std::move(value);
}

// The leading space keeps "width" from matching inside "stroke-width". A missing attribute and an
// empty one both give an empty string.
std::string Attribute(const std::string& tag, const std::string& name) {
    const std::string start = " " + name + "=\"";
    const std::size_t found = tag.find(start);
    if (found == std::string::npos) return "";
    const std::size_t begin = found + start.size();
    return tag.substr(begin, tag.find('"', begin) - begin);
}

/// Reads size and border from the attributes of the <svg> element.
AlbumEntry Describe(std::string name, const std::string& svg) {
    const std::size_t begin = svg.find("<svg");
    if (begin == std::string::npos) throw std::runtime_error("no <svg> element");
    std::string tag = svg.substr(begin, svg.find('>', begin) - begin);
    // Attribute expects a space before the name, so attributes on a new line would be missed
    // without this.
    std::ranges::replace_if(
        tag, [](unsigned char c) { return std::isspace(c); }, ' ');

    AlbumEntry entry{.name = std::move(name)};
    char rest = 0;
    for (const auto& [attribute, value] : {std::pair("width", &entry.size.x), {"height", &entry.size.y}}) {
        const std::string text = Attribute(tag, attribute);
        // The extra %c catches whatever follows the number: "24" converts one value and passes,
        // "24px" converts two and an empty text none, so both throw.
        if (std::sscanf(text.c_str(), "%f%c", value, &rest) != 1 || *value <= 0) {
            throw std::runtime_error(std::string(attribute) + " must be a plain number, not \"" + text +
                                     "\"");
        }
    }
    Border& b = entry.border;
    const std::string border = Attribute(tag, "data-border");
    // Without the attribute the border keeps its defaults. Three numbers give 3 and a fifth value
    // gives 5, so both are rejected.
    if (!border.empty() &&
        std::sscanf(border.c_str(), "%f %f %f %f %c", &b.left, &b.top, &b.right, &b.bottom, &rest) != 4) {
        throw std::runtime_error("data-border must be \"left top right bottom\"");
    }
    return entry;
}

/// If a picture's width or height isn't a whole number of pixels, its last column or row is partly
/// transparent. Replaces it with a copy of its neighbour, so that frames look equally solid on all sides.
void FillPartialEdges(Pixels& pixels, Vec2 exact) {
    // The tolerance absorbs rounding. A width of 25.25 at scale 2 is 50.5 pixels; in a PNG 51
    // wide, column 50 is replaced by column 49.
    const auto isPartial = [](float size, int whole) { return static_cast<float>(whole) - size > 0.001f; };
    if (isPartial(exact.x, pixels.width) && pixels.width > 1) {
        for (int y = 0; y < pixels.height; ++y)
            pixels.At(pixels.width - 1, y) = pixels.At(pixels.width - 2, y);
    }
    if (isPartial(exact.y, pixels.height) && pixels.height > 1) {
        std::copy_n(&pixels.At(0, pixels.height - 2), pixels.width, &pixels.At(0, pixels.height - 1));
    }
}

Picture Load(const std::string& name, float scale, const fs::path& svgFolder, const fs::path& pngFolder) {
    const fs::path svg = svgFolder / (name + ".svg");
    std::string why;
    try {
        Picture picture{.entry = Describe(name, Need(ReadFile(svg, &why), why)), .pixels = {}};
        const std::string png = Need(ReadFile(pngFolder / (name + ".png"), &why), why);
        picture.pixels = Need(DecodePicture(std::as_bytes(std::span(png)), &why), why);
        const Vec2 exact = picture.entry.size * scale;
        // A difference of up to one pixel is accepted, because a fractional size can't be met
        // exactly: 50.5 may come as 50 or 51.
        if (std::abs(exact.x - static_cast<float>(picture.pixels.width)) > 1 ||
            std::abs(exact.y - static_cast<float>(picture.pixels.height)) > 1) {
            throw std::runtime_error("its PNG has the wrong size");
        }
        FillPartialEdges(picture.pixels, exact);
        return picture;
    } catch (const std::runtime_error& failure) {
        throw std::runtime_error(svg.string() + ": " + failure.what());
    }
}

void Build(const fs::path& output, float scale, const fs::path& svgFolder, const fs::path& pngFolder,
           std::span<char*> names) {
    std::string album;
    std::vector<AlbumEntry> entries;
    for (const char* name : names) {
        auto [entry, pixels] = Load(name, scale, svgFolder, pngFolder);
        const std::vector<std::byte> png = EncodePng(pixels);
        // Taken before the append, so it is where this PNG starts: PNGs of 300 and 200 bytes get
        // the offsets 0 and 300.
        entry.offset = album.size();
        entry.length = png.size();
        album.append(reinterpret_cast<const char*>(png.data()), png.size());
        entries.push_back(std::move(entry));
    }
    std::string why;
    if (!WriteFile(output, album, &why) ||
        !WriteFile(fs::path(output).replace_extension(".json"), WriteListing(entries).Write(), &why)) {
        throw std::runtime_error(why);
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6) {
        std::cerr << "album <output> <scale> <folder of SVGs> <folder of their PNGs> <name>...\n";
        return 2;
    }
    try {
        Build(arguments[1], std::strtof(arguments[2], nullptr), arguments[3], arguments[4],
              std::span(arguments + 5, arguments + count));
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
