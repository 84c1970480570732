/*
 * Declares switches that turn an integer state into a property of objects on the screen. Most are
 * single declarations that bind ObjectsSwitch or ValueSwitch to a type and a setter, with a
 * function from apply in between where needed. The classes at the end handle the state themselves
 * by overriding SetStateInternal, or forward it to other switches. The small data structs combine
 * two settings that belong to the same state.
 */
#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/core/Node.h"
#include "engine/motion/animator/NameHash.h"
#include "engine/stage/Particles.h"
#include "engine/stage/Trail.h"
#include "engine/stage/WorldSprite.h"
#include "framework/ui/ObjectsSwitch.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/ValueSwitch.h"
#include "framework/ui/VorlithButton.h"

namespace engine {

class Animator;

/// Reads and copies references that accept components of any type.
template <>
struct Codec<Ref<Component>> {
    static void Read(Ref<Component>& value, const Json& json, DataReader& reader);
    static void Copy(Ref<Component>& value, const Ref<Component>& original, const Copier& copier) {
        value = copier.CopyOf(original);
    }
    static bool IsMissing(const Ref<Component>& value) { return !value; }
};

}  // namespace engine

/// The switches for use in templates. Code normally accesses them as `MultiSwitch`.
namespace framework {

// Both anchors form one value, because a ValueSwitch has one value type for its list.
struct AnchorPointData {
    static void Describe(engine::Descriptor<AnchorPointData>& d);

    engine::Vec2 min;
    engine::Vec2 max;
};

struct RectTransformConfig {
    static void Describe(engine::Descriptor<RectTransformConfig>& d);

    engine::Vec2 sizeDelta;
    engine::Vec2 anchoredPosition;
};

// The parents of a scroll area in one state. Either may be empty and is then passed on as null.
struct ScrollRectSetupData {
    static void Describe(engine::Descriptor<ScrollRectSetupData>& d);

    engine::Ref<ScrollRectEx> parentScroll;
    engine::Ref<ScrollRectSnap> parentSnap;
};

/// Functions that the switches below call where the object has no suitable method of its own.
namespace apply {

// Reverses the flag: a selected button can't be pressed, an unselected one can.
void NotInteractable(VorlithButton& button, bool isSelected);
// This and the functions below take the object first and then its value for the state, the form in
// which a ValueSwitch gets its setter.
void Anchors(engine::Node& node, const AnchorPointData& anchors);
void Dimensions(engine::Node& node, const RectTransformConfig& dimensions);
void Scale(engine::Node& node, engine::Vec3 scale);
void Parents(ScrollRectEx& scroll, const ScrollRectSetupData& parents);

}  // namespace apply

// clang-format off
struct MultiSwitchGameObjectActive : ObjectsSwitch<engine::Node, &engine::Node::SetActive> {};
// Its list can mix components of different types, which is what the Codec above is for.
struct MultiSwitchComponentEnabled : ObjectsSwitch<engine::Component, &engine::Component::SetEnabled> {};
struct MultiSwitchCanvasGroup : ObjectsSwitch<engine::CanvasGroup, &engine::CanvasGroup::SetVisible> {};
struct MultiSwitchButtonInteractable : ObjectsSwitch<VorlithButton, &VorlithButton::SetInteractable> {};
struct MultiSwitchButtonNotInteractable : ObjectsSwitch<VorlithButton, apply::NotInteractable> {};

// The arguments are the target's type and name, the value's type, the name of the list, and the
// setter. The names are part of the type, so two switches that differ only in a name are still
// different types.
struct MultiSwitchCanvasGroupAlpha : ValueSwitch<engine::CanvasGroup, "_canvasGroup", float, "_objects", &engine::CanvasGroup::SetAlpha> {};
struct MultiSwitchAnchoredPosition : ValueSwitch<engine::Node, "_rectTransform", engine::Vec2, "_objects", &engine::Node::SetAnchoredPosition> {};
struct MultiSwitchOffsetMin : ValueSwitch<engine::Node, "_rectTransform", engine::Vec2, "_objects", &engine::Node::SetOffsetMin> {};
struct MultiSwitchOffsetMax : ValueSwitch<engine::Node, "_rectTransform", engine::Vec2, "_objects", &engine::Node::SetOffsetMax> {};
struct MultiSwitchPivot : ValueSwitch<engine::Node, "_rectTransform", engine::Vec2, "_objects", &engine::Node::SetPivot> {};
struct MultiSwitchAnchorPoint : ValueSwitch<engine::Node, "_rectTransform", AnchorPointData, "_objects", apply::Anchors> {};
struct MultiSwitchRectTransformDimensions : ValueSwitch<engine::Node, "_rectTransform", RectTransformConfig, "_objects", apply::Dimensions> {};
struct MultiSwitchLocalPosition : ValueSwitch<engine::Node, "_transform", engine::Vec3, "_objects", &engine::Node::SetLocalPosition> {};
struct MultiSwitchWorldPosition : ValueSwitch<engine::Node, "_transform", engine::Vec3, "_objects", &engine::Node::SetWorldPosition> {};
struct MultiSwitchScale : ValueSwitch<engine::Node, "_transform", engine::Vec3, "_objects", apply::Scale> {};
struct MultiSwitchParentScrollParentSnap : ValueSwitch<ScrollRectEx, "_targetScrollRect", ScrollRectSetupData, "_objects", apply::Parents> {};

struct MultiSwitchColor : ValueSwitch<engine::Graphic, "_graphic", engine::Color, "_colors", &engine::Graphic::SetColor> {};
struct MultiSwitchSprite : ValueSwitch<engine::Image, "_image", engine::SpritePtr, "_sprites", &engine::Image::SetSprite> {};
// Differs from MultiSwitchSprite in its target, a WorldSprite instead of an Image, while the list
// has the same name.
struct MultiSwitchSpriteRenderedSprite : ValueSwitch<engine::WorldSprite, "_spriteRenderer", engine::SpritePtr, "_sprites", &engine::WorldSprite::SetSprite> {};
struct MultiSwitchSpriteRendererColor : ValueSwitch<engine::WorldSprite, "_spriteRenderer", engine::Color, "_colors", &engine::WorldSprite::SetColor> {};
struct MultiSwitchTrailColor : ValueSwitch<engine::Trail, "_trailRenderer", engine::Gradient, "_colors", &engine::Trail::SetColors> {};
struct MultiSwitchParticleColorOverLifeTime : ValueSwitch<engine::Particles, "_particleSystem", engine::Gradient, "_gradients", &engine::Particles::SetColorOverLife> {};
struct MultiSwitchParticleStartColor : ValueSwitch<engine::Particles, "_particleSystem", engine::ParticleColor, "_colors", &engine::Particles::SetStartColor> {};
// Adds nothing to its base, but unlike an alias it is a distinct type, so the two can be told
// apart by type.
struct MultiSwitchParticleStartColorRandomBetweenTwoColors : MultiSwitchParticleStartColor {};
// clang-format on

/// Gives several graphics the colour for the current state.
class MultiSwitchColorMultipleGraphics : public BasicMultiSwitch {
public:
    static void Describe(engine::Descriptor<MultiSwitchColorMultipleGraphics>& d);

private:
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override;

    // The two lists are independent: five graphics can go with two colours, and state 1 then gives
    // all five the second colour.
    std::vector<engine::Ref<engine::Graphic>> _graphics;
    std::vector<engine::Color> _colors;
};

/// Shows all its sprites in states above 0, and hides them otherwise.
class MultiSwitchSpriteRenderersEnabled : public BasicMultiSwitch {
public:
    static void Describe(engine::Descriptor<MultiSwitchSpriteRenderersEnabled>& d);

private:
    // Compares the state with 0 instead of using it as an index, so there is no upper limit.
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override;

    std::vector<engine::Ref<engine::WorldSprite>> _spriteRenderers;
};

/// Sets an int parameter of an animator to the state, even if the state hasn't changed.
class MultiSwitchAnimatorInt : public BasicMultiSwitch {
public:
    static void Describe(engine::Descriptor<MultiSwitchAnimatorInt>& d);

private:
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override;

    engine::NameHash _stateName;
    engine::Ref<engine::Animator> _animator;
};

/// Passes the state on to other switches, even if it hasn't changed.
class MultiSwitchBroadcast : public BasicMultiSwitch {
public:
    static void Describe(engine::Descriptor<MultiSwitchBroadcast>& d);

private:
    void SetStateInternal(int oldValue, int newValue, Mode animationMode) override;

    // These refer to the base class, so the list can hold any kind of switch, even another
    // broadcast, which then passes the state on further. Empty entries are skipped.
    std::vector<engine::Ref<MultiSwitch>> _switches;
};

/// Starts with a state for the target platform: 0 for iOS, 1 for Android.
class MultiSwitchPlatformBroadcast : public MultiSwitchBroadcast {
public:
    static const int PlatformState;

    static void Describe(engine::Descriptor<MultiSwitchPlatformBroadcast>& d);

    // Sets the field directly, so the state is in place before Awake without any switch in the
    // list being called.
    MultiSwitchPlatformBroadcast() { _state = PlatformState; }

private:
    // Repeats the state from the constructor, this time for the switches in the list. It can reach
    // them because MultiSwitchBroadcast doesn't compare the old and the new state. A state set
    // before Awake is replaced.
    void Awake() override { SetState(PlatformState); }
};

}  // namespace framework
