#pragma once

#include "engine/canvas/LayoutElement.h"
#include "engine/core/Node.h"

namespace client {

/// Wishes for a share of another rectangle's height, such as a page as high as the view that it scrolls in.
class PreferredHeightAsScreen final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PreferredHeightAsScreen>& d);

private:
    void Awake() override;

    engine::Ref<engine::LayoutElement> _layoutElement;
    float _minHeight = 0;
    engine::Ref<engine::Node> _parent;
    float _ratio = 1;
};

}  // namespace client
