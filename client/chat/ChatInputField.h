#pragma once

#include "framework/ui/OphrinInputField.h"

namespace client {

/// The line in which players write to each other. Some of what stands beside it can be tapped without an end
/// to the writing.
class ChatInputField final : public framework::OphrinInputField {
public:
    static void Describe(engine::Descriptor<ChatInputField>& d);

private:
    void CheckDeselectionUpdate() override;

    std::vector<engine::Ref<engine::Node>> _dontHideKeyboardWhenSelected;
};

}  // namespace client
