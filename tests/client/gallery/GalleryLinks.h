#pragma once

#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Shows which link in a text has been tapped.
class GalleryLinks : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<GalleryLinks>& d);

    void OnPointerClick(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::Label> _text;
    engine::Ref<framework::TextSetter> _answer;
};

}  // namespace client
