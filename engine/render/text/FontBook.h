#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/text/Font.h"

namespace engine {

/// Finds the font for each character: the label's own face, then the ones that cover other scripts. Files are
/// opened when first needed; one that is missing is reported once and the next best takes its place.
class FontBook {
public:
    /// A named face and the fonts that fill its gaps.
    struct Face {
        std::string_view name;
        std::string_view file;
        /// What <b> makes of it.
        std::string_view bolder;
        bool heavy;
    };

    /// Where the system keeps its fonts.
    static std::vector<std::filesystem::path> SystemFolders();

    explicit FontBook(std::vector<std::filesystem::path> folders = SystemFolders());
    ~FontBook();

    /// An unknown name gives the regular face.
    const Face& Find(std::string_view name, bool bold);
    /// The font that most of a text in this face has. Null only when no font can be read at all.
    const Font* Main(const Face& face);
    /// The font for one character, which may be several code points.
    const Font* For(const Face& face, std::u16string_view character);

private:
    struct CloseLibrary {
        void operator()(FT_LibraryRec_* library) const;
    };

    /// Opens a file by its name; null when it is missing or damaged.
    const Font* Open(std::string_view file, bool report = true);
    /// Opens a family's bold or regular file, whichever comes closest.
    const Font* OpenFamily(std::string_view family, bool heavy);

    std::vector<std::filesystem::path> _folders;
    std::unique_ptr<FT_LibraryRec_, CloseLibrary> _library;
    std::map<std::string, std::unique_ptr<Font>, std::less<>> _fonts;
};

}  // namespace engine
