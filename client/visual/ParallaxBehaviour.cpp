/*
 * Places background layers vertically according to the position of the scrolled content, on
 * activation and on scroll events. Each position is calculated anew, so repeated calls don't add
 * up.
 */
#include "client/visual/ParallaxBehaviour.h"

namespace client {

void ParallaxObject::Describe(engine::Descriptor<ParallaxObject>& d) {
    d.Field("Multiplier", &ParallaxObject::_multiplier);
}

void ParallaxBehaviour::Describe(engine::Descriptor<ParallaxBehaviour>& d) {
    d.RequiredFields<&ParallaxBehaviour::_root>();
    d.Fields<&ParallaxBehaviour::_objects>();
    d.Methods<&ParallaxBehaviour::OnScrollValueChanged>();
}

void ParallaxBehaviour::OnScrollValueChanged(engine::Vec2 /*value*/) {
    Refresh();
}

void ParallaxBehaviour::Refresh() {
    if (!_root) return;
    float factor = 0;
    for (const auto& object : _objects) {
        // Changed before the null check, so that an empty entry keeps its place. With the root at
        // 100 and multipliers of 0.1, the layers go to -10, -20 and so on.
        --factor;
        if (!object) continue;
        engine::Node& layer = object->Owner();
        const float y = _root->AnchoredPosition().y * factor * object->Multiplier();
        layer.SetAnchoredPosition({layer.AnchoredPosition().x, y});
    }
}

}  // namespace client
