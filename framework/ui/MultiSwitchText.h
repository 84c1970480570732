#pragma once

#include "framework/ui/BasicMultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace framework {

/// Gives a label another text in each state. Where that has a place for a value, SetText brings it.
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

    /// The one beside it unless another is set.
    engine::Ref<TextSetter> _textSetter;
    std::vector<TextSetterConfig> _texts;
};

}  // namespace framework
