// Draws the flags of all countries. `sheet` draws them into one SVG, which takes a tenth of the time of
// separate files; `album` cuts the rendered sheet into an album.

#include <iostream>
#include <stdexcept>

#include "engine/core/Files.h"
#include "engine/data/Json.h"
#include "engine/render/AlbumListing.h"
#include "engine/render/Pixels.h"
#include "tools/flags/FlagDesigns.h"

namespace {

using namespace engine;

/// The size of a flag with its outline. Multiples of 16 are whole pixels at every scale.
constexpr int CELL_WIDTH = 64;
// The flag is 60 by 44, which leaves a margin of 2 on each side. The outline needs 1.8 of it: an
// offset of 0.3 and half its stroke of 3.
constexpr int CELL_HEIGHT = 48;
// Drawing and cutting both derive a flag's cell from this, so a sheet has to be drawn anew when it
// changes.
constexpr int COLUMNS = 16;

// Defined once per sheet, since every flag refers to these ids.
constexpr char SHARED[] = R"svg(
<clipPath id="cloth"><rect width="60" height="44" rx="6"/></clipPath>
<linearGradient id="light" x2="0" y2="1">
  <stop stop-color="#fff" stop-opacity=".22"/>
  <stop offset=".45" stop-color="#fff" stop-opacity="0"/>
  <stop offset=".8" stop-color="#231b4b" stop-opacity="0"/>
  <stop offset="1" stop-color="#231b4b" stop-opacity=".25"/>
</linearGradient>
)svg";
/// Drawn over each flag: light from above, and the outline.
constexpr char FRAME[] = R"svg(<rect width="60" height="44" fill="url(#light)"/></g>
<rect x="-.3" y="-.3" width="60.6" height="44.6" rx="6.3" fill="none" stroke="#231b4b" stroke-width="3"/></g>
)svg";

template <typename T>
T Need(std::optional<T> value, const std::string& why) {
    if (!value) throw std::runtime_error(why);
    return *std::move(value);
}

std::string Read(const char* path) {
    std::string why;
    // `why` is passed on by reference, so Need sees the text that ReadFile puts there, whichever
    // argument is evaluated first.
    return Need(ReadFile(path, &why), why);
}

void Write(const std::filesystem::path& path, std::string_view bytes) {
    std::string why;
    if (!WriteFile(path, bytes, &why)) throw std::runtime_error(why);
}

struct Country {
    std::string region;
    std::string code;
};

// A country's position in the result decides its cell. A code that isn't text still takes up a
// place, so the later ones don't shift.
std::vector<Country> ReadCountries(const char* path) {
    std::vector<Country> countries;
    const Json regions = Json::Parse(Read(path));
    for (const auto& [region, codes] : regions.Members())
        for (const Json& code : codes.Items())
            countries.push_back({region, code.AsText() ? *code.AsText() : ""});
    return countries;
}

void DrawSheet(const char* codes, const char* designs, const char* output) {
    const std::vector<Country> countries = ReadCountries(codes);
    const FlagDesigns flags(Read(designs));
    // Rounds up: 16 countries need one row, 17 need two.
    const int rows = (static_cast<int>(countries.size()) + COLUMNS - 1) / COLUMNS;
    std::string svg = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" +
                      std::to_string(COLUMNS * CELL_WIDTH) + "\" height=\"" +
                      std::to_string(rows * CELL_HEIGHT) + "\">" + SHARED;
    for (int i = 0; i < std::ssize(countries); ++i) {
        // Country 17 is in column 1 of row 1, so it moves to 64 + 2 = 66 and 48 + 2 = 50. Of the
        // two groups opened here, FRAME closes the clipped one before it draws the outline, which
        // would otherwise be cut off.
        svg += "<g transform=\"translate(" + std::to_string(i % COLUMNS * CELL_WIDTH + 2) + ' ' +
               std::to_string(i / COLUMNS * CELL_HEIGHT + 2) + ")\"><g clip-path=\"url(#cloth)\">" +
               flags.Draw(countries[static_cast<std::size_t>(i)].code) + FRAME;
    }
    Write(output, svg + "</svg>\n");
}

Pixels Cut(const Pixels& sheet, int left, int top, int width, int height) {
    Pixels cut(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) cut.At(x, y) = sheet.At(left + x, top + y);
    return cut;
}

// Finds flags by position alone, so the country codes have to be in the same order as when the
// sheet was drawn, and `scale` has to be the one it was rendered at.
void MakeAlbum(const char* codes, const char* picture, float scale, const std::filesystem::path& output) {
    const std::string png = Read(picture);
    std::string why;
    const Pixels sheet = Need(DecodePicture(std::as_bytes(std::span(png)), &why), why);
    const int width = static_cast<int>(CELL_WIDTH * scale);
    const int height = static_cast<int>(CELL_HEIGHT * scale);
    std::string album;
    std::vector<AlbumEntry> entries;
    for (const Country& country : ReadCountries(codes)) {
        // One entry is added per country, so their number so far is the index of this one.
        const int i = static_cast<int>(entries.size());
        const std::vector<std::byte> flag =
            EncodePng(Cut(sheet, i % COLUMNS * width, i / COLUMNS * height, width, height));
        // The offset is the album's size before this flag, so the entry has to be made before its
        // bytes are appended.
        entries.push_back({.name = "Sprites/Flags/" + country.region + "/" + country.code,
                           .offset = album.size(),
                           .length = flag.size(),
                           .size = {CELL_WIDTH, CELL_HEIGHT},
                           .border = {}});
        album.append(reinterpret_cast<const char*>(flag.data()), flag.size());
    }
    // The album is just PNG files placed end to end. The listing next to it, with the extension
    // .json, tells where each begins and how long it is.
    Write(output, album);
    Write(std::filesystem::path(output).replace_extension(".json"), WriteListing(entries).Write());
}

}  // namespace

int main(int count, char** arguments) {
    const std::string_view task = count > 1 ? arguments[1] : "";
    try {
        // The count includes the program's name and the task.
        if (task == "sheet" && count == 5) {
            DrawSheet(arguments[2], arguments[3], arguments[4]);
        } else if (task == "album" && count == 6) {
            MakeAlbum(arguments[2], arguments[3], std::stof(arguments[4]), arguments[5]);
        } else {
            std::cerr << "flags sheet <country codes> <designs> <output.svg>\n"
                         "flags album <country codes> <sheet.png> <scale> <output.album>\n";
            return 2;
        }
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
