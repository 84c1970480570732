#pragma once

#include "engine/canvas/LayoutElement.h"
#include "engine/core/Node.h"

namespace client {

/// Sets an element's preferred height to a fraction of another node's height. This makes a page as tall as
/// the view in which it is scrolled, for example.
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
