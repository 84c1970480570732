#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/text/Font.h"

namespace engine {

/// Finds the font for each character: the emoji font for emoji, otherwise the label's own face or, if that
/// lacks the character, a font for its script. Files are opened when they are first needed. If one is
/// missing, the next best font is used instead, and this is logged at most once.
class FontBook {
public:
    /// A font that styles refer to by its name.
    struct Face {
        std::string_view name;
        std::string_view file;
        /// The name of the face that <b> switches to.
        std::string_view bolder;
        bool heavy;
    };

    /// The system's folders with the fonts that the game uses.
    static std::vector<std::filesystem::path> SystemFolders();

    explicit FontBook(std::vector<std::filesystem::path> folders = SystemFolders());
    ~FontBook();

    /// Returns the face with this name, or the regular face if the name is unknown. With `bold`, returns the
    /// bolder version of that face, if there is one.
    const Face& Find(std::string_view name, bool bold);
    /// The font for most characters of this face. Null only if no Latin font can be read.
    const Font* Main(const Face& face);
    /// The font for one character, which may consist of several code points. Null only if no font can be read
    /// for it.
    const Font* For(const Face& face, std::u16string_view character);

private:
    struct CloseLibrary {
        void operator()(FT_LibraryRec_* library) const;
    };

    /// Returns the font in this file, which is opened only once. Null if the file is missing or damaged.
    const Font* Open(std::string_view file, bool report = true);
    /// Returns a family's bold font if `heavy` is set and there is one, otherwise the regular font. Null if
    /// that is missing or damaged.
    const Font* OpenFamily(std::string_view family, bool heavy);

    std::vector<std::filesystem::path> _folders;
    std::unique_ptr<FT_LibraryRec_, CloseLibrary> _library;
    std::map<std::string, std::unique_ptr<Font>, std::less<>> _fonts;
};

}  // namespace engine
