#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"

namespace engine {
class Label;
}

namespace client {

/// Leads to the conversation from which the message is, or to the link that was tapped.
class ChatNotificationButton final : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Descriptor<ChatNotificationButton>& d);

    void OnPointerClick(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::Label> _text;
};

}  // namespace client
