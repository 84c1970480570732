#include "tests/driver/Flaws.h"

#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "tests/driver/Reach.h"

namespace engine {
namespace {

/// The smallest width and height of a button for fingers, in canvas units: 88 pixels on a phone that is 720
/// pixels wide.
constexpr float TOUCH = 88.0f * 640 / 720;
/// How far texts and controls may overlap or exceed their space: allows for rounding errors and for the empty
/// space around letters.
constexpr float TOLERANCE = 2;
/// The smallest font size that people can read on a phone, in canvas units.
constexpr float READABLE = 17;

struct Part {
    const Node* node;
    /// The visible part of the node or, for a label, of its text. In screen pixels.
    Rect visible;
};

template <class T>
std::vector<T*> FindActive(Node& root) {
    std::vector<T*> found = root.GetAllInChildren<T>();
    std::erase_if(found, [](const T* component) { return !component->IsActiveAndEnabled(); });
    return found;
}

Rect TextRect(Label& label) {
    const auto& lines = label.GetLayout().Lines();
    Vec2 min = lines.front().rect.Min(), max = lines.front().rect.Max();
    for (const TextLayout::Line& line : lines) {
        min = {std::min(min.x, line.rect.Min().x), std::min(min.y, line.rect.Min().y)};
        max = {std::max(max.x, line.rect.Max().x), std::max(max.y, line.rect.Max().y)};
    }
    const Matrix toWorld = label.Owner().ToWorld();
    return Rect::FromMinMax(toWorld.Point(min), toWorld.Point(max));
}

void FindOverlaps(const std::vector<Part>& parts, std::vector<std::string>& flaws) {
    for (std::size_t i = 0; i < parts.size(); ++i) {
        for (std::size_t j = i + 1; j < parts.size(); ++j) {
            const Rect common = parts[i].visible.Intersection(parts[j].visible);
            if (common.size.x > TOLERANCE && common.size.y > TOLERANCE)
                flaws.push_back(parts[i].node->Path() + " overlaps " + parts[j].node->Path());
        }
    }
}

void CheckTexts(Node& root, std::vector<std::string>& flaws) {
    std::vector<Part> texts;
    for (Label* label : FindActive<Label>(root)) {
        const Node& node = label->Owner();
        if (label->Text().empty()) continue;
        const Vec2 room = node.Rect().size;
        const Vec2 size = label->RenderedSize();
        if (label->Overflow() != TextOverflow::Ellipsis && label->GetLayout().IsCut())
            flaws.push_back(node.Path() + " is cut off: " + label->Text());
        if (size.x > room.x + TOLERANCE || size.y > room.y + TOLERANCE)
            flaws.push_back(node.Path() + " is too small for its text: " + label->Text());
        if (IsVisible(node) && label->GetLayout().FontSize() < READABLE)
            flaws.push_back(node.Path() + " is too small to read: " + label->Text());
        // Rotated text is part of a drawing. The rectangle around it may overlap other texts.
        const bool isAskew = node.ToWorld().x.y != 0;
        if (IsVisible(node) && !isAskew) texts.push_back({&node, VisiblePart(node, TextRect(*label))});
    }
    FindOverlaps(texts, flaws);
}

/// Returns how much further the player can move up the content of the list that contains this node, in scene
/// units.
float RestOfList(const Node& node) {
    for (const Node* above = node.Parent(); above; above = above->Parent()) {
        const auto* const list = above->Get<ScrollRect>();
        if (!list || !list->IsActiveAndEnabled() || !list->Vertical()) continue;
        if (!list->Content() || !node.IsBelow(*list->Content())) continue;
        const float end = list->Content()->WorldBounds().Min().y;
        return std::max(0.0f, list->Viewport().WorldBounds().Min().y - end);
    }
    return 0;
}

void CheckTargets(Node& root, std::vector<std::string>& flaws) {
    const auto& display = Engine::Current().Get<Display>();
    const Rect safe = display.SafeArea();
    const View view = View::Main();
    const float unit = view.toScreen.x.x;
    const float least = TOUCH * unit - 0.5f;
    std::vector<Part> targets;
    for (const Selectable* target : FindActive<Selectable>(root)) {
        const Node& node = target->Owner();
        if (!IsVisible(node)) continue;
        const Rect visible = VisiblePart(node, node.WorldBounds());
        const Vec2 size = node.Rect().size * unit;
        if (size.x < least || size.y < least) flaws.push_back(node.Path() + " is too small for a finger");
        // A row may be under the gesture bar if the player can scroll it above the bar.
        const float lowest = view.ToScreen(node.WorldBounds().Min() + Vec2{0, RestOfList(node)}).y;
        const bool isInView = lowest >= safe.Min().y - TOLERANCE;
        const Rect reachable =
            visible.Intersection(isInView ? Rect::FromMinMax({safe.Min().x, 0}, safe.Max()) : safe);
        if (reachable.size.x < visible.size.x - TOLERANCE || reachable.size.y < visible.size.y - TOLERANCE)
            flaws.push_back(node.Path() + " extends beyond the safe area");
        targets.push_back({&node, visible});
    }
    FindOverlaps(targets, flaws);
}

}  // namespace

std::vector<std::string> FindFlaws(Node& root) {
    std::vector<std::string> flaws;
    CheckTexts(root, flaws);
    CheckTargets(root, flaws);
    return flaws;
}

}  // namespace engine
