/*
 * Holds a text with its style and flow settings and turns them into quads. Changes that can affect
 * the layout go through Set, which drops the cached layout and measurements; GetLayout and
 * PreferredSize fill them again on demand. Build draws from the same layout that LinkAt searches,
 * so links are found where they are drawn.
 */
#include "engine/canvas/Label.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/render/View.h"
#include "engine/render/text/Typesetter.h"

namespace engine {

void Label::Describe(Descriptor<Label>& d) {
    // The style must be set before the colour, which it would replace.
    d.Property("style", &Label::Style, &Label::SetStyle);
    d.Base<Graphic>();
    d.Property("text", &Label::Text, &Label::SetText);
    d.Property("size", &Label::FontSize, &Label::SetFontSize);
    d.Property("align", &Label::TextAlign, &Label::SetTextAlign);
    d.Property("wrap", &Label::Wraps, &Label::SetWraps);
    d.Property("overflow", &Label::Overflow, &Label::SetOverflow);
    d.Property("minSize", &Label::MinFontSize, &Label::SetMinFontSize);
    d.Property("maxLines", &Label::MaxLines, &Label::SetMaxLines);
    d.Property("rich", &Label::IsRich, &Label::SetRich);
    d.Property("visibleCharacters", &Label::VisibleCharacters, &Label::SetVisibleCharacters);
}

Label::Label() {
    SetTapTarget(false);
    // The initial _align doesn't pass through SetTextAlign, so the vertical part is set here.
    _flow.vertical = VerticalAlign::Middle;
}

void Label::SetText(std::string text) {
    // Returns to the label's own setting, so that an earlier SetRichText call doesn't affect this
    // text.
    Set(_flow.tags, _isRich);
    Set(_text, std::move(text));
}

void Label::SetRichText(std::string text) {
    Set(_flow.tags, true);
    Set(_text, std::move(text));
}

void Label::SetStyle(const LabelStyle& style) {
    // Runs even if the style is equal, so that a colour set separately in the meantime gives way
    // to the style's.
    SetColor(style.color.WithAlpha(GetColor().a));
    Set(_style, style);
}

void Label::SetFontSize(float size) {
    Set(_style.size, size);
}

void Label::SetTextAlign(Align align) {
    _align = align;
    const int index = static_cast<int>(align);
    // Align is read row by row with three columns: index 5 gives column 2 and row 1.
    Set(_flow.horizontal, static_cast<HorizontalAlign>(index % 3));
    Set(_flow.vertical, static_cast<VerticalAlign>(index / 3));
}

void Label::SetWraps(bool wraps) {
    Set(_flow.wrap, wraps);
}

void Label::SetOverflow(TextOverflow overflow) {
    Set(_flow.overflow, overflow);
}

void Label::SetMinFontSize(float size) {
    Set(_flow.minSize, size);
}

void Label::SetMaxLines(int count) {
    Set(_flow.maxLines, count);
}

void Label::SetRich(bool isRich) {
    _isRich = isRich;
    // Applies to the current text, too, so SetRich(false) also turns off tags in a text from
    // SetRichText.
    Set(_flow.tags, isRich);
}

void Label::SetVisibleCharacters(int count) {
    if (_visibleCharacters == count) return;
    _visibleCharacters = count;
    // Affects only the drawing. The layout is kept, so letters don't move while a text is
    // revealed.
    SetDirty();
}

const TextLayout& Label::GetLayout() {
    // Round the scale down to whole steps, so that a text isn't laid out again in every frame while it pops
    // up or pulses.
    const float zoom = std::max(1.0f, std::floor(Owner().ToWorld().x.Length() + 0.01f));
    // The added 0.01 absorbs small errors in the scale: 1.995 counts as 2, but 1.9 as 1.
    const float pixelsPerUnit = View::Main().toScreen.x.x * zoom;
    const Rect area = Owner().Rect();
    // Set clears the layout, but a new rectangle or scale isn't reported here, so both are
    // compared on each call.
    if (!_layout || _area != area || _pixelsPerUnit != pixelsPerUnit) {
        _area = area;
        _pixelsPerUnit = pixelsPerUnit;
        _layout = GetEngine().Get<Typesetter>().Layout(_text, _style.Shape(), _flow, area, pixelsPerUnit);
    }
    return *_layout;
}

const std::string* Label::LinkAt(Vec2 screenPoint) {
    const std::optional<Vec2> point = View::Main().ToLocal(Owner(), screenPoint);
    return point ? GetLayout().LinkAt(*point) : nullptr;
}

void Label::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    if (_text.empty()) return;
    const TextLayout& layout = GetLayout();
    TextPaint paint;
    // Colour and alpha are passed separately: this colour is opaque, and paint.tint carries the
    // alpha.
    paint.color = tint.WithAlpha(1);
    paint.shade = _style.shade;
    paint.edgeColor = _style.edgeColor;
    paint.outlineColor = _style.outlineColor;
    paint.shadowColor = _style.shadowColor;
    paint.tint = Color().WithAlpha(tint.a);
    paint.visibleCharacters = _visibleCharacters;
    for (const TextLayout::Run& run : layout.Runs()) {
        // Must be read before Emit appends the run's vertices, since AddQuads needs to know where
        // they start.
        const std::size_t first = mesh.vertices.size();
        mesh.Use(run.texture);
        layout.Emit(run, toPixels, paint, mesh.vertices);
        mesh.AddQuads(first);
    }
}

float Label::PreferredSize(int axis) {
    Typesetter& typesetter = GetEngine().Get<Typesetter>();
    if (!_unwrappedSize) _unwrappedSize = typesetter.Measure(_text, _style.Shape(), _flow);
    const float width = Owner().Size().x;
    // A text 300 wide needs a second measurement in a node 200 wide, but from 300 on it fits
    // without wrapping, and its unwrapped height is right.
    if (axis == 0 || !_flow.wrap || width >= _unwrappedSize->x) return (*_unwrappedSize)[axis];
    // The height is kept for one width at a time. Set resets the width to -1 to force a new
    // measurement.
    if (_measuredWidth != width) {
        _measuredWidth = width;
        _measuredHeight = typesetter.Measure(_text, _style.Shape(), _flow, width).y;
    }
    return _measuredHeight;
}

template <class T>
void Label::Set(T& part, T value) {
    // Assigning an equal value keeps the caches and causes no layout work.
    if (part == value) return;
    part = std::move(value);
    _layout.reset();
    _unwrappedSize.reset();
    _measuredWidth = -1;
    SetDirty();
    layout::MarkDirty(Owner());
}

}  // namespace engine

// The header declares these templates extern, so code that uses them links against these
// definitions.
template class engine::FieldOf<engine::Ref<engine::Label>>;
template class engine::detail::MemberField<engine::Ref<engine::Label>>;
