#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/data/Descriptor.h"
#include "engine/render/Texture.h"

namespace engine {

class Graphic;

/// What a selectable's graphics look like in one of its states.
struct SelectableLook {
    static void Describe(Descriptor<SelectableLook>& d);

    /// Multiplies the graphics' own colours.
    Color tint;
    float scale = 1;
    /// Takes the place of the first graphic's sprite, if there is one.
    SpritePtr sprite;
};

/// One for each state. A press is small and dark unless data says otherwise.
struct SelectableLooks {
    SelectableLook normal;
    SelectableLook highlighted;
    SelectableLook pressed{.tint = {0.85f, 0.85f, 0.85f, 1}, .scale = 0.95f};
    SelectableLook selected;
    SelectableLook disabled{.tint = {0.65f, 0.65f, 0.7f, 1}};
};

/// Something that reacts to fingers: shows that it is pressed, selected or switched off, and becomes the
/// selected object when touched.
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

    /// The own switch.
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool isInteractable);
    /// Whether it works now, which the groups above have a say in.
    bool IsInteractable() const;

    const SelectableLooks& Looks() const { return _looks; }
    void SetLooks(const SelectableLooks& looks) { _looks = looks; }

    /// Makes its object the selected one.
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

    /// A finger has come down on it while it works.
    virtual void OnPressed() { Select(); }

    State CurrentState() const;
    /// Changes the looks, at once or within a moment of real time. A tap that is over before it could be seen
    /// still shows.
    virtual void ShowState(State state, bool isInstant);

private:
    /// The looks of the present moment.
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

    /// The finger that holds it.
    std::optional<int> _presser;
    bool _isPresserInside = false;
    bool _isUnderMouse = false;
    bool _isSelected = false;

    State _wanted = State::Normal;
    Shown _shown;
    RoutineHandle _animation;
    /// The scaled node's own scale, and what was made of it.
    Vec3 _ownScale;
    Vec3 _givenScale;
    SpritePtr _ownSprite;
    SpritePtr _givenSprite;
};

}  // namespace engine
