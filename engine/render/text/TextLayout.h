#pragma once

#include <list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// A text arranged in its area, ready to be drawn any number of times. All places are in the space of the
/// area it was made for; characters are counted as readers do, without tags.
class TextLayout {
public:
    struct Line {
        Rect rect;
        int firstCharacter = 0;
        int endCharacter = 0;
        /// Whether it begins at the right, whatever runs the other way in it.
        bool rightToLeft = false;
    };

    /// Neighbouring letters that share a texture.
    struct Run {
        TexturePtr texture;
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    /// What all lines take together.
    Vec2 Size() const { return _size; }
    /// The size of untagged letters, smaller than the style's when the text was shrunk to fit.
    float FontSize() const { return _fontSize; }
    /// Whether a part of the text is left out.
    bool IsCut() const { return _cut; }
    int CharacterCount() const { return static_cast<int>(_characters.size()); }
    /// At least one, even without text.
    const std::vector<Line>& Lines() const { return _lines; }
    /// The line at this height, or the nearest one.
    const Line& LineAt(float y) const;

    /// To be drawn in this order.
    const std::vector<Run>& Runs() const { return _runs; }
    /// Appends four corners for each rectangle of a run: upper left, upper right, lower right, lower left.
    /// `toPixels` leads from the area's space to the screen.
    void Emit(const Run& run, const Matrix& toPixels, const TextPaint& paint, std::vector<Vertex>& out) const;

    /// The id of the link at a point, or null.
    const std::string* LinkAt(Vec2 point) const;
    std::vector<Rect> LinkRects(std::string_view id) const;
    /// One rectangle for each stretch of text between two characters, as a selection shows them.
    std::vector<Rect> RangeRects(int firstCharacter, int endCharacter) const;

    /// The place of the insertion mark before a character, or after the last one; it has no width.
    Rect Caret(int character) const;
    /// Where an insertion mark goes that is set at a point.
    int CaretAt(Vec2 point) const;

private:
    friend class TextPlacer;

    /// Where a colour comes from.
    struct Ink {
        enum class Source : std::uint8_t { Shadow, Outline, Letters, Own };

        Source source = Source::Letters;
        /// Its alpha counts for every source.
        Color own;

        Color32 Resolve(const TextPaint& paint) const;
    };

    /// Corners in pixels from the area's upper-left corner, y down.
    struct Quad {
        Vec2 min;
        Vec2 max;
        Vec2 uvMin;
        Vec2 uvMax;
        int character;
        std::uint32_t ink;
    };

    struct Character {
        float left = 0;
        float right = 0;
        int line = 0;
        int link = -1;
        bool rightToLeft = false;
    };

    template <typename Predicate>
    std::vector<Rect> RectsOf(int first, int end, Predicate belongs) const;

    Vec2 _upperLeft;
    Vec2 _size;
    float _pixelsPerUnit = 1;
    float _fontSize = 0;
    bool _cut = false;
    std::vector<Line> _lines;
    std::vector<Run> _runs;
    std::vector<Quad> _quads;
    /// Keeps pictures between the letters on the graphics device.
    std::list<TexturePtr> _pictures;
    std::vector<Ink> _inks;
    std::vector<Character> _characters;
    std::vector<std::string> _links;
};

}  // namespace engine
