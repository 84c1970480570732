#pragma once

#include "framework/ui/OphrinInputField.h"

namespace client {

/// The chat's text field. It keeps the focus, and the keyboard stays open, while the player taps certain
/// other nodes, such as the messages or the Send button.
class ChatInputField final : public framework::OphrinInputField {
public:
    static void Describe(engine::Descriptor<ChatInputField>& d);

private:
    void CheckDeselectionUpdate() override;

    std::vector<engine::Ref<engine::Node>> _dontHideKeyboardWhenSelected;
};

}  // namespace client
