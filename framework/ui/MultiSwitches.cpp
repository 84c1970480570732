/*
 * Applies states for the switches that need more than a single setter call. The SetStateInternal
 * methods differ in what they skip: some ignore unchanged or invalid states, others pass on
 * repeated ones too. The functions in apply adapt setters to the form that the switch templates in
 * the header use, and the Describe methods register the fields that templates fill in.
 */
#include "framework/ui/MultiSwitches.h"

#include "engine/motion/animator/Animator.h"
#include "framework/core/DeviceInfo.h"

void engine::Codec<engine::Ref<engine::Component>>::Read(Ref<Component>& value, const Json& json,
                                                         DataReader& reader) {
    static constexpr ComponentKind ANY{typeid(Component), [](const Component&) { return true; }};
    // The error count, not the pointer, decides below. If it goes from 2 to 3, the lookup failed
    // and `value` stays as it was, while a null found without an error is stored.
    const int errors = reader.ErrorCount();
    Component* const found = reader.FindComponent(json, ANY);
    if (reader.ErrorCount() == errors) value = found;
}

namespace framework {

void AnchorPointData::Describe(engine::Descriptor<AnchorPointData>& d) {
    d.Fields<&AnchorPointData::min, &AnchorPointData::max>();
}

void RectTransformConfig::Describe(engine::Descriptor<RectTransformConfig>& d) {
    d.Fields<&RectTransformConfig::sizeDelta, &RectTransformConfig::anchoredPosition>();
}

void ScrollRectSetupData::Describe(engine::Descriptor<ScrollRectSetupData>& d) {
    d.Fields<&ScrollRectSetupData::parentScroll, &ScrollRectSetupData::parentSnap>();
}

namespace apply {

void NotInteractable(VorlithButton& button, bool isSelected) {
    button.SetInteractable(!isSelected);
}

void Anchors(engine::Node& node, const AnchorPointData& anchors) {
    node.SetAnchors(anchors.min, anchors.max);
}

void Dimensions(engine::Node& node, const RectTransformConfig& dimensions) {
    node.SetSizeDelta(dimensions.sizeDelta);
    node.SetAnchoredPosition(dimensions.anchoredPosition);
}

void Scale(engine::Node& node, engine::Vec3 scale) {
    node.SetLocalScale(scale);
}

void Parents(ScrollRectEx& scroll, const ScrollRectSetupData& parents) {
    // Both setters run even for empty references, which arrive as null.
    scroll.SetParentScroll(parents.parentScroll.Get());
    scroll.SetParentSnap(parents.parentSnap.Get());
}

}  // namespace apply

void MultiSwitchColorMultipleGraphics::Describe(engine::Descriptor<MultiSwitchColorMultipleGraphics>& d) {
    d.Base<BasicMultiSwitch>();
    d.Fields<&MultiSwitchColorMultipleGraphics::_graphics, &MultiSwitchColorMultipleGraphics::_colors>();
}

void MultiSwitchColorMultipleGraphics::SetStateInternal(int oldValue, int newValue, Mode /*animationMode*/) {
    // With three colours, states -1 and 3 leave the graphics as they are.
    if (oldValue == newValue || newValue < 0 || newValue >= static_cast<int>(_colors.size())) return;
    for (const auto& graphic : _graphics)
        if (graphic) graphic->SetColor(_colors[static_cast<std::size_t>(newValue)]);
}

void MultiSwitchSpriteRenderersEnabled::Describe(engine::Descriptor<MultiSwitchSpriteRenderersEnabled>& d) {
    d.Base<BasicMultiSwitch>();
    d.Fields<&MultiSwitchSpriteRenderersEnabled::_spriteRenderers>();
}

void MultiSwitchSpriteRenderersEnabled::SetStateInternal(int oldValue, int newValue, Mode /*animationMode*/) {
    if (oldValue == newValue) return;
    // States 0 and -1 both hide the sprites, and a change from 1 to 2 just enables them again.
    for (const auto& sprite : _spriteRenderers)
        if (sprite) sprite->SetEnabled(newValue > 0);
}

void MultiSwitchAnimatorInt::Describe(engine::Descriptor<MultiSwitchAnimatorInt>& d) {
    d.Base<BasicMultiSwitch>();
    d.Fields<&MultiSwitchAnimatorInt::_stateName, &MultiSwitchAnimatorInt::_animator>();
}

void MultiSwitchAnimatorInt::SetStateInternal(int /*oldValue*/, int newValue, Mode /*animationMode*/) {
    // A default-constructed hash means that no parameter was chosen. The state isn't checked, so
    // -1 is passed to the animator too.
    if (_animator && _stateName != engine::NameHash()) _animator->SetInt(_stateName, newValue);
}

void MultiSwitchBroadcast::Describe(engine::Descriptor<MultiSwitchBroadcast>& d) {
    d.Base<BasicMultiSwitch>();
    d.Fields<&MultiSwitchBroadcast::_switches>();
}

void MultiSwitchBroadcast::SetStateInternal(int /*oldValue*/, int newValue, Mode animationMode) {
    // There is no range check here, so it is up to each switch what an unsuitable state means.
    for (const auto& one : _switches)
        if (one) one->SetState(newValue, animationMode);
}

// Shifts the platform's number down by one, so 1 becomes state 0 and 2 becomes state 1.
// Renumbering the enum would change the states that templates rely on.
const int MultiSwitchPlatformBroadcast::PlatformState = static_cast<int>(DeviceInfo::Platform) - 1;

void MultiSwitchPlatformBroadcast::Describe(engine::Descriptor<MultiSwitchPlatformBroadcast>& d) {
    d.Base<MultiSwitchBroadcast>();
}

}  // namespace framework
