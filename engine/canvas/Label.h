#pragma once

#include <optional>
#include <string>

#include "engine/canvas/Align.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/LabelStyle.h"
#include "engine/canvas/Layout.h"
#include "engine/render/text/TextLayout.h"

namespace engine {

/// Shows a text. It is laid out when the text, its style or the rectangle's size have changed, and only once
/// somebody looks; a new place, colour or alpha costs no layout.
///
/// Tags such as <b> have no meaning unless asked for, once or for good: texts may come from players.
class Label : public Graphic, public ILayoutElement {
public:
    static void Describe(Descriptor<Label>& d);

    Label();

    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    /// The tags of this one text count. What players wrote has to be escaped in it.
    void SetRichText(std::string text);
    /// Whether those of the present text do.
    bool HasTags() const { return _flow.tags; }

    /// The whole look. Its colour replaces the label's, whose alpha stays.
    const LabelStyle& Style() const { return _style; }
    void SetStyle(const LabelStyle& style);
    float FontSize() const { return _style.size; }
    void SetFontSize(float size);

    Align TextAlign() const { return _align; }
    void SetTextAlign(Align align);
    /// Whether a text goes on in a new line where the rectangle ends.
    bool Wraps() const { return _flow.wrap; }
    void SetWraps(bool wraps);
    /// What becomes of the part that has no room.
    TextOverflow Overflow() const { return _flow.overflow; }
    void SetOverflow(TextOverflow overflow);
    /// Above 0, a text without enough room becomes smaller, down to this size. Then it ends in "…".
    float MinFontSize() const { return _flow.minSize; }
    void SetMinFontSize(float size);
    /// Above 0, the label grows to so many lines, and a longer text ends in "…".
    int MaxLines() const { return _flow.maxLines; }
    void SetMaxLines(int count);
    /// Whether tags count in all texts.
    bool IsRich() const { return _isRich; }
    void SetRich(bool isRich);
    /// How many characters show, counted from the start; all of them when negative.
    int VisibleCharacters() const { return _visibleCharacters; }
    void SetVisibleCharacters(int count);

    /// The room that all characters take, shown or not, in the rectangle as it is now.
    Vec2 RenderedSize() { return GetLayout().Size(); }
    /// Where the lines, letters and links are, in the node's own space. Valid until the label changes.
    const TextLayout& GetLayout();
    /// The id of the link at a screen point, or null.
    const std::string* LinkAt(Vec2 screenPoint);

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;

    float MinSize(int /*axis*/) override { return 0; }
    /// The height is that at the current width.
    float PreferredSize(int axis) override;
    float FlexibleSize(int /*axis*/) override { return -1; }

private:
    /// Sets a part of what the layout is made from.
    template <class T>
    void Set(T& part, T value);

    std::string _text;
    bool _isRich = false;
    LabelStyle _style;
    Align _align = Align::Left;
    TextFlow _flow;
    int _visibleCharacters = TextPaint::ALL;

    /// What the text was laid out for.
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

// Most screens have such fields: one source compiles them for all.
extern template class engine::FieldOf<engine::Ref<engine::Label>>;
extern template class engine::detail::MemberField<engine::Ref<engine::Label>>;
