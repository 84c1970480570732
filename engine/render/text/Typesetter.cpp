/*
 * Shapes a text, breaks it into lines and then either measures the lines or places them in an
 * area. Measuring and layout share the buffer `_text`, which each call refills through Shape
 * before a line breaker reads it, so calls must not overlap.
 */
#include "engine/render/text/Typesetter.h"

namespace engine {
namespace {

/// The limits of the scale at which letters are drawn. Beyond them, the drawn letters are scaled.
constexpr float MIN_SCALE = 0.05f;
constexpr float MAX_SCALE = 4;

}  // namespace

Typesetter::Typesetter(AtlasPages& pages, std::vector<std::filesystem::path> fontFolders)
    : _fonts(std::move(fontFolders)), _shaper(_fonts), _placer(pages) {}

void Typesetter::SetSpriteLookup(SpriteLookup lookup) {
    _sprites = std::move(lookup);
}

Vec2 Typesetter::Measure(std::string_view text, const TextStyle& style, const TextFlow& flow, float width) {
    Shape(text, style, flow);
    LineBreaker lines(_text, _shaper, style, flow, {width, UNLIMITED});
    if (flow.maxLines > 0) lines.Cut();
    return lines.Extent();
}

TextLayout Typesetter::Layout(std::string_view text, const TextStyle& style, const TextFlow& flow,
                              const Rect& area, float pixelsPerUnit) {
    const float scale = std::clamp(pixelsPerUnit, MIN_SCALE, MAX_SCALE);
    Shape(text, style, flow);
    LineBreaker lines(_text, _shaper, style, flow, area.size);
    // The argument is one drawn pixel in scene units, 0.5 at a scale of 2. Shrinking goes before
    // cutting, so that text is cut only if it's still too large at the smaller size.
    lines.Shrink(1 / scale);
    lines.Cut();
    lines.Balance();
    return _placer.Place(lines, style, flow, area, scale);
}

void Typesetter::Shape(std::string_view text, const TextStyle& style, const TextFlow& flow) {
    _shaper.Shape(flow.tags ? ParseRichText(text, _sprites) : PlainText(text), style.face,
                  style.letterSpacing, _text);
}

}  // namespace engine
