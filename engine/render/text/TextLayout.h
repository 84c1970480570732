#pragma once

#include <list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/text/TextStyle.h"

namespace engine {

/// A text arranged in its area, which can be drawn any number of times. All positions use the same
/// coordinates as this area. Characters are counted as a reader sees them, without tags.
class TextLayout {
public:
    struct Line {
        Rect rect;
        int firstCharacter = 0;
        int endCharacter = 0;
        /// Whether the line begins at the right, even if parts of it run from left to right.
        bool rightToLeft = false;
    };

    /// Rectangles that are drawn together, because they share a texture.
    struct Run {
        TexturePtr texture;
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    /// The size of all lines together.
    Vec2 Size() const { return _size; }
    /// The font size of text without size tags. It is smaller than the style's if the text was shrunk to fit.
    float FontSize() const { return _fontSize; }
    /// Whether a part of the text was cut off.
    bool IsCut() const { return _cut; }
    int CharacterCount() const { return static_cast<int>(_characters.size()); }
    /// Contains at least one line, even if the text is empty.
    const std::vector<Line>& Lines() const { return _lines; }
    /// The line at this height, or the next one below it. Below the text, this is the last line.
    const Line& LineAt(float y) const;

    /// The runs, in the order in which they have to be drawn.
    const std::vector<Run>& Runs() const { return _runs; }
    /// Appends the four corners of each visible rectangle in a run: upper left, upper right, lower right,
    /// lower left. `toPixels` converts positions of the layout to positions of vertices.
    void Emit(const Run& run, const Matrix& toPixels, const TextPaint& paint, std::vector<Vertex>& out) const;

    /// The id of the link at a point, or null.
    const std::string* LinkAt(Vec2 point) const;
    std::vector<Rect> LinkRects(std::string_view id) const;
    /// The rectangles that show a selection of these characters. Neighbours in a line usually share one.
    std::vector<Rect> RangeRects(int firstCharacter, int endCharacter) const;

    /// The position of the caret before a character, or after the last one. The rectangle has no width.
    Rect Caret(int character) const;
    /// Returns the character before which a tap at `point` places the caret, or CharacterCount() for the end
    /// of the text.
    int CaretAt(Vec2 point) const;

private:
    friend class TextPlacer;

    /// Where a `Quad` gets its colour from.
    struct Ink {
        enum class Source : std::uint8_t { Shadow, Outline, Edge, Letters, Own };

        Source source = Source::Letters;
        /// The colour for `Own`. Its alpha applies to all sources.
        Color own;

        /// `depth` is the distance from the upper edge of the line as a fraction of its height.
        Color32 Resolve(const TextPaint& paint, float depth = 0) const;
    };

    /// A rectangle to draw. Its corners are in pixels from the area's upper-left corner, with y pointing
    /// down.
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

    /// The colours at the upper and lower edge of a quad in a text with a gradient.
    std::pair<Color32, Color32> ShadesOf(const Quad& quad, const TextPaint& paint) const;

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
    /// Keeps the pictures in the text on the graphics device.
    std::list<TexturePtr> _pictures;
    std::vector<Ink> _inks;
    std::vector<Character> _characters;
    std::vector<std::string> _links;
};

}  // namespace engine
