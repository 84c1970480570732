#pragma once

#include <optional>
#include <string>

#include "engine/canvas/Align.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/LabelStyle.h"
#include "engine/canvas/Layout.h"
#include "engine/render/text/TextLayout.h"

namespace engine {

/// Shows a text. The layout is calculated when it is needed, and kept while only the label's position, colour
/// or alpha changes.
///
/// By default, tags such as <b> are shown as ordinary text, because players may have written them.
/// SetRichText interprets the tags of one text, SetRich those of all.
class Label : public Graphic, public ILayoutElement {
public:
    static void Describe(Descriptor<Label>& d);

    Label();

    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    /// Sets a text in which tags are interpreted. Parts that players wrote must be escaped.
    void SetRichText(std::string text);
    /// Whether tags in the current text are interpreted.
    bool HasTags() const { return _flow.tags; }

    /// Setting the style also changes the label's colour, but keeps its alpha.
    const LabelStyle& Style() const { return _style; }
    void SetStyle(const LabelStyle& style);
    float FontSize() const { return _style.size; }
    void SetFontSize(float size);

    Align TextAlign() const { return _align; }
    void SetTextAlign(Align align);
    /// Whether the text continues on a new line at the edge of the rectangle.
    bool Wraps() const { return _flow.wrap; }
    void SetWraps(bool wraps);
    /// How text that doesn't fit into the rectangle is handled. If `MinFontSize` or `MaxLines` is set,
    /// `Overflow` works like `Ellipsis`.
    TextOverflow Overflow() const { return _flow.overflow; }
    void SetOverflow(TextOverflow overflow);
    /// If above 0, text that doesn't fit shrinks, but not below this size. If it still doesn't fit, it ends
    /// in "…" or, with TextOverflow::Truncate, is cut off.
    float MinFontSize() const { return _flow.minSize; }
    void SetMinFontSize(float size);
    /// The largest number of lines, or 0 for any number. Longer text ends in "…" or, with
    /// TextOverflow::Truncate, is cut off.
    int MaxLines() const { return _flow.maxLines; }
    void SetMaxLines(int count);
    /// Whether tags are interpreted in all texts, not only in those set with SetRichText.
    bool IsRich() const { return _isRich; }
    void SetRich(bool isRich);
    /// How many characters are shown, counted from the start. Negative for all of them.
    int VisibleCharacters() const { return _visibleCharacters; }
    void SetVisibleCharacters(int count);

    /// The size of the text in the current rectangle, including characters that VisibleCharacters hides.
    Vec2 RenderedSize() { return GetLayout().Size(); }
    /// The positions of the lines, letters and links, in the node's coordinates. Valid until the label or its
    /// size changes.
    const TextLayout& GetLayout();
    /// Returns the id of the link at a screen point, or null.
    const std::string* LinkAt(Vec2 screenPoint);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

    float MinSize(int /*axis*/) override { return 0; }
    /// If the text wraps, the preferred height depends on the current width.
    float PreferredSize(int axis) override;
    float FlexibleSize(int /*axis*/) override { return -1; }

private:
    /// Changes a value that the layout depends on.
    template <class T>
    void Set(T& part, T value);

    std::string _text;
    bool _isRich = false;
    LabelStyle _style;
    Align _align = Align::Left;
    TextFlow _flow;
    int _visibleCharacters = TextPaint::ALL;

    /// The current layout, and the rectangle and scale that it was calculated for.
    std::optional<TextLayout> _layout;
    Rect _area;
    float _pixelsPerUnit = 0;

    std::optional<Vec2> _unwrappedSize;
    float _measuredWidth = -1;
    float _measuredHeight = 0;
};

template <>
struct EnumNames<TextOverflow> {
    static constexpr std::pair<std::string_view, TextOverflow> VALUES[] = {
        {"overflow", TextOverflow::Overflow},
        {"ellipsis", TextOverflow::Ellipsis},
        {"truncate", TextOverflow::Truncate}};
};

}  // namespace engine

// Most screens have fields of this type, so their code is compiled only once, in Label.cpp.
extern template class engine::FieldOf<engine::Ref<engine::Label>>;
extern template class engine::detail::MemberField<engine::Ref<engine::Label>>;
