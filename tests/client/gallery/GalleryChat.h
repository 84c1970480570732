#pragma once

#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"

namespace client {

/// Adds the typed text to a list of messages.
class GalleryChat : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryChat>& d);

    void Send();

private:
    engine::Ref<engine::InputField> _input;
    engine::Ref<engine::ScrollRect> _list;
    engine::TemplatePtr _message;
};

}  // namespace client
