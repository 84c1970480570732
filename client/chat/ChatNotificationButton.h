#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"

namespace engine {
class Label;
}

namespace client {

/// Opens the tapped link or, if there is none, the conversation to which the displayed message belongs.
/// Ignores taps during tutorials.
class ChatNotificationButton final : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<ChatNotificationButton>& d);

    void OnPointerClick(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::Label> _text;
};

}  // namespace client
