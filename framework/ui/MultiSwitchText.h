#pragma once

#include "framework/ui/BasicMultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace framework {

/// Shows a different text on a label in each state. If the `defaultValue` of a text contains {0}, the text
/// only appears when `SetText` provides the value.
class MultiSwitchText : public BasicMultiSwitch {
public:
    struct TextSetterConfig {
        static void Describe(engine::Descriptor<TextSetterConfig>& d);

        std::string translationTag;
        std::string defaultValue;
    };

    static void Describe(engine::Descriptor<MultiSwitchText>& d);

    const std::vector<TextSetterConfig>& TextConfigs() const { return _texts; }
    template <class... Args>
    void SetText(const Args&... parameters) {
        if (TextSetter* const setter = FindTextSetter()) setter->SetText(parameters...);
    }

private:
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override;
    TextSetter* FindTextSetter() const;

    /// If null, the text setter on the same node is used.
    engine::Ref<TextSetter> _textSetter;
    std::vector<TextSetterConfig> _texts;
};

}  // namespace framework
