/*
 * Marks a graphic for rebuilding when its colour or tint really changes, and collects the pictures
 * used by a branch of the scene.
 */
#include "engine/canvas/Graphic.h"

#include "engine/core/Node.h"

namespace engine {
namespace {

void ListPictures(const Node& node, std::vector<PicturePtr>& pictures) {
    for (const auto& component : node.Components()) {
        const auto* graphic = dynamic_cast<const Graphic*>(component.get());
        if (graphic && graphic->IsEnabled()) graphic->ListPictures(pictures);
    }
    for (int i = 0; i < node.ChildCount(); ++i) {
        // An inactive child is skipped with everything below it, but the top node's own state
        // isn't checked, so its pictures can be listed before it is activated.
        if (node.Child(i).IsActiveSelf()) ListPictures(node.Child(i), pictures);
    }
}

}  // namespace

void Graphic::Describe(Descriptor<Graphic>& d) {
    d.Property("color", &Graphic::GetColor, &Graphic::SetColor);
    d.Property("isTapTarget", &Graphic::IsTapTarget, &Graphic::SetTapTarget);
}

void Graphic::SetColor(const Color& color) {
    if (_color == color) return;
    _color = color;
    SetDirty();
}

void Graphic::SetTint(const Color& tint) {
    if (_tint == tint) return;
    _tint = tint;
    SetDirty();
}

void Graphic::SetDirty() {
    _isDirty = true;
    NoteLooksChange();
}

std::vector<PicturePtr> PicturesBelow(const Node& top) {
    std::vector<PicturePtr> pictures;
    ListPictures(top, pictures);
    std::erase(pictures, nullptr);
    // Sorting brings equal pointers together, because `unique` only drops neighbours: A, B, A
    // becomes A, A, B and then A, B. The result isn't in scene order.
    std::ranges::sort(pictures);
    pictures.erase(std::ranges::unique(pictures).begin(), pictures.end());
    return pictures;
}

}  // namespace engine
