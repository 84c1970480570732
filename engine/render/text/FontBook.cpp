#include "engine/render/text/FontBook.h"

#include <ft2build.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>

#include <array>

#include "engine/core/Log.h"
#include FT_FREETYPE_H

namespace engine {
namespace {

constexpr FontBook::Face FACES[] = {
    {"regular", "Lato-Regular.ttf", "bold", false},
    {"bold", "Lato-Bold.ttf", "black", true},
    {"black", "Lato-Black.ttf", "black", true},
    {"headline", "CherryBomb-Regular.otf", "headline", true},
};

constexpr std::string_view EMOJI = "NotoColorEmoji";
constexpr std::string_view CJK = "NotoSansCJK";
constexpr std::string_view LETTERS = "NotoSans";
/// The fonts to try, in this order, for characters that `LETTERS` should contain but doesn't. Most are signs
/// that belong to no script.
constexpr std::string_view SIGNS[] = {
    "NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", "NotoMusic", CJK, EMOJI};

constexpr UChar32 EMOJI_SELECTOR = 0xFE0F;

std::string FamilyOf(UScriptCode script) {
    std::string name = uscript_getName(script);
    std::erase(name, '_');
    switch (script) {
        case USCRIPT_COMMON:
        case USCRIPT_INHERITED:
        case USCRIPT_UNKNOWN:
        case USCRIPT_BRAILLE:
        case USCRIPT_LATIN:
        case USCRIPT_GREEK:
        case USCRIPT_CYRILLIC:
            return std::string(LETTERS);
        case USCRIPT_HAN:
        case USCRIPT_HIRAGANA:
        case USCRIPT_KATAKANA:
        case USCRIPT_HANGUL:
        case USCRIPT_BOPOMOFO:
            return std::string(CJK);
        case USCRIPT_NKO:
            return "NotoSansNKo";
        case USCRIPT_MEROITIC_CURSIVE:
        case USCRIPT_MEROITIC_HIEROGLYPHS:
            return "NotoSansMeroitic";
        // Noto has only a serif font for these scripts.
        case USCRIPT_AHOM:
        case USCRIPT_DOGRA:
        case USCRIPT_NYIAKENG_PUACHUE_HMONG:
        case USCRIPT_TANGUT:
        case USCRIPT_TIBETAN:
        case USCRIPT_YEZIDI:
            return "NotoSerif" + name;
        default:
            return std::string(LETTERS) + name;
    }
}

/// Returns the code points that need a glyph. Sets `emoji` to whether the character should be shown as an
/// emoji.
std::u32string VisibleParts(std::u16string_view character, bool& emoji) {
    std::u32string parts;
    emoji = false;
    for (std::size_t at = 0; at < character.size();) {
        UChar32 c = 0;
        U16_NEXT(character.data(), at, character.size(), c);
        emoji = emoji || c == EMOJI_SELECTOR || u_hasBinaryProperty(c, UCHAR_EMOJI_PRESENTATION);
        if (!u_hasBinaryProperty(c, UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
            parts.push_back(static_cast<char32_t>(c));
    }
    return parts;
}

}  // namespace

std::vector<std::filesystem::path> FontBook::SystemFolders() {
    return {"/usr/share/fonts/truetype/lato", "/usr/share/fonts/truetype/noto",
            "/usr/share/fonts/opentype/noto", "/usr/share/fonts/opentype/cherrybomb"};
}

FontBook::FontBook(std::vector<std::filesystem::path> folders) : _folders(std::move(folders)) {
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library) != 0) log::Error("The font library can't be initialised");
    _library.reset(library);
}

FontBook::~FontBook() = default;

void FontBook::CloseLibrary::operator()(FT_LibraryRec_* library) const {
    FT_Done_FreeType(library);
}

const FontBook::Face& FontBook::Find(std::string_view name, bool bold) {
    const auto find = [](std::string_view wanted) { return std::ranges::find(FACES, wanted, &Face::name); };
    const Face* face = find(name);
    if (face == std::end(FACES)) face = FACES;
    return bold ? *find(face->bolder) : *face;
}

const Font* FontBook::Main(const Face& face) {
    if (const Font* own = Open(face.file)) return own;
    if (const Font* letters = OpenFamily(LETTERS, face.heavy)) return letters;
    for (const Face& other : FACES)
        if (const Font* font = Open(other.file, false)) return font;
    return nullptr;
}

const Font* FontBook::For(const Face& face, std::u16string_view character) {
    const Font* const main = Main(face);
    constexpr char16_t AFTER_ASCII = 0x80;
    if (character.size() == 1 && character[0] < AFTER_ASCII) return main;

    bool emoji = false;
    const std::u32string parts = VisibleParts(character, emoji);
    if (parts.empty()) return main;
    const auto covers = [&](const Font* font) {
        return font && std::ranges::all_of(parts, [&](char32_t part) { return font->Has(part); });
    };
    if (emoji) {
        const Font* const colored = OpenFamily(EMOJI, false);
        if (covers(colored)) return colored;
    }
    if (covers(main)) return main;

    // Several scripts can share a sign, such as the Arabic question mark. The first script's font is used.
    std::array<UScriptCode, 32> scripts{USCRIPT_COMMON};
    UErrorCode status = U_ZERO_ERROR;
    uscript_getScriptExtensions(static_cast<UChar32>(parts[0]), scripts.data(), scripts.size(), &status);
    const std::string family = FamilyOf(scripts.front());
    const Font* const own = OpenFamily(family, face.heavy);
    if (covers(own)) return own;
    const bool isSign = family == LETTERS;
    for (const std::string_view signs : SIGNS) {
        if (!isSign) break;
        const Font* const font = OpenFamily(signs, face.heavy);
        if (covers(font)) return font;
    }
    return own && own->Has(parts[0]) ? own : main;
}

const Font* FontBook::Open(std::string_view file, bool report) {
    if (const auto known = _fonts.find(file); known != _fonts.end()) return known->second.get();
    std::unique_ptr<Font> font;
    std::string problem = "is missing";
    for (const std::filesystem::path& folder : _folders) {
        std::error_code error;
        if (!std::filesystem::exists(folder / file, error)) continue;
        font = Font::Open(_library.get(), folder / file);
        problem = "cannot be read";
        break;
    }
    if (!font && report)
        log::Error("The font file " + std::string(file) + " " + problem + "; another font is used instead");
    return _fonts.emplace(file, std::move(font)).first->second.get();
}

const Font* FontBook::OpenFamily(std::string_view family, bool heavy) {
    if (family == EMOJI) return Open(std::string(EMOJI) + ".ttf");
    const std::string_view ending = family == CJK ? ".ttc" : ".ttf";
    const auto file = [&](std::string_view weight) {
        return std::string(family).append(weight).append(ending);
    };
    const Font* const bold = heavy ? Open(file("-Bold"), false) : nullptr;
    return bold ? bold : Open(file("-Regular"));
}

}  // namespace engine
