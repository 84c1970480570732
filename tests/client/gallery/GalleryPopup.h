#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Node.h"

namespace client {

/// Fades a window and its background in and out on top of the page.
class GalleryPopup : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryPopup>& d);

    void Open();
    void Close();

private:
    engine::Routine Move(bool opens);

    engine::Ref<engine::Node> _window;
    engine::Ref<engine::CanvasGroup> _group;
    engine::RoutineHandle _movement;
};

}  // namespace client
