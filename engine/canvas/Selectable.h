#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace engine {

class Graphic;

/// The appearance of a selectable's graphics in one of its states.
struct SelectableLook {
    static void Describe(Descriptor<SelectableLook>& d);

    /// Multiplies the graphics' own colours.
    Color tint;
    float scale = 1;
    /// Replaces the sprite of the first graphic, unless null.
    SpritePtr sprite;
};

/// The appearance in each state. By default, a pressed object is smaller and darker.
struct SelectableLooks {
    SelectableLook normal;
    SelectableLook highlighted;
    SelectableLook pressed{.tint = {0.85f, 0.85f, 0.85f, 1}, .scale = 0.95f};
    SelectableLook selected;
    SelectableLook disabled{.tint = {0.65f, 0.65f, 0.7f, 1}};
};

/// An object that reacts to touch. It can look different while it is pressed, selected or disabled, and is
/// usually selected when pressed.
class Selectable : public Component,
                   public IPointerDown,
                   public IPointerUp,
                   public IPointerEnter,
                   public IPointerExit,
                   public ISelect,
                   public IGroupChanged {
public:
    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };

    static void Describe(Descriptor<Selectable>& d);

    /// This component's own setting, without that of the groups above.
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool isInteractable);
    /// Whether the component reacts to input. Its own setting and the groups that apply to its node must
    /// allow it.
    bool IsInteractable() const;

    const SelectableLooks& Looks() const { return _looks; }
    void SetLooks(const SelectableLooks& looks) { _looks = looks; }

    /// Makes the object the one that receives keys and typed text.
    void Select();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnGroupChanged() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    /// Called when the object is pressed while it is interactable.
    virtual void OnPressed() { Select(); }

    State CurrentState() const;
    /// Shows the look of this state, at once or with a short fade in real time. Even a very short tap is
    /// shown.
    virtual void ShowState(State state, bool isInstant);

private:
    /// The current look, possibly halfway through a fade.
    struct Shown {
        Color tint;
        float scale = 1;
    };

    void UpdateState();
    const SelectableLook& LookOf(State state) const;
    Routine Animate();
    void Apply(const Shown& looks);
    void ApplySprite(const SpritePtr& sprite);
    std::vector<Ref<Graphic>> Graphics() const;

    bool _interactable = true;
    std::vector<Ref<Graphic>> _graphics;
    Ref<Node> _scaled;
    SelectableLooks _looks;
    float _fadeSeconds = 0.12f;

    /// The pointer that presses the object.
    std::optional<int> _presser;
    bool _isPresserInside = false;
    bool _isUnderMouse = false;
    bool _isSelected = false;

    State _wanted = State::Normal;
    Shown _shown;
    RoutineHandle _animation;
    /// The node's scale without the effect of this component, and the scale that this component last gave it.
    Vec3 _ownScale;
    Vec3 _givenScale;
    SpritePtr _ownSprite;
    SpritePtr _givenSprite;
};

}  // namespace engine
