/*
 * Gives a text setter the tag and default text of the current state, and shows the text at once if
 * it needs no value.
 */
#include "framework/ui/MultiSwitchText.h"

namespace framework {

void MultiSwitchText::TextSetterConfig::Describe(engine::Descriptor<TextSetterConfig>& d) {
    d.Fields<&TextSetterConfig::translationTag, &TextSetterConfig::defaultValue>();
}

void MultiSwitchText::Describe(engine::Descriptor<MultiSwitchText>& d) {
    d.Base<BasicMultiSwitch>();
    d.Fields<&MultiSwitchText::_textSetter, &MultiSwitchText::_texts>();
}

void MultiSwitchText::SetStateInternal(int oldValue, int newValue, Mode /*animationMode*/) {
    TextSetter* const setter = FindTextSetter();
    // An invalid state leaves the previous text in place: with two texts, states -1 and 2 change
    // nothing.
    if (oldValue == newValue || newValue < 0 || newValue >= static_cast<int>(_texts.size()) || !setter)
        return;
    const TextSetterConfig& text = _texts[static_cast<std::size_t>(newValue)];
    setter->Setup(text.translationTag, text.defaultValue);
    // Only defaultValue is searched, so a placeholder that appears just in a translation doesn't
    // hold the text back.
    if (text.defaultValue.find("{0}") == std::string::npos) setter->SetText();
}

TextSetter* MultiSwitchText::FindTextSetter() const {
    return _textSetter ? _textSetter.Get() : Owner().Get<TextSetter>();
}

}  // namespace framework
