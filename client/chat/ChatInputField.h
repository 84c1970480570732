#pragma once

#include "framework/ui/OphrinInputField.h"

namespace client {

/// The chat's text field. It keeps the focus while the player taps certain nodes next to it, so that the
/// keyboard stays open.
class ChatInputField final : public framework::OphrinInputField {
public:
    static void Describe(engine::Descriptor<ChatInputField>& d);

private:
    void CheckDeselectionUpdate() override;

    std::vector<engine::Ref<engine::Node>> _dontHideKeyboardWhenSelected;
};

}  // namespace client
