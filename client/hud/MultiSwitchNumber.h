#pragma once

#include "framework/ui/BasicMultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Shows its state as a number in the `TextSetter` on the same node.
class MultiSwitchNumber final : public framework::BasicMultiSwitch {
public:
    static void Describe(engine::Descriptor<MultiSwitchNumber>& d) { d.Base<BasicMultiSwitch>(); }

private:
    void SetStateInternal(int /*oldValue*/, int newValue, Mode /*animationMode*/) override {
        if (auto* const text = Owner().Get<framework::TextSetter>()) text->SetText(newValue);
    }
};

}  // namespace client
