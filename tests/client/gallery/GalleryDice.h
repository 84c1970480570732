#pragma once

#include <random>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Rolls dice, each a moment after the one before, and shows the points when the last one has landed.
class GalleryDice : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryDice>& d);

    void Roll();
    /// Rolls all dice to this face.
    void RollTo(int face);
    /// Rolls each die to its own face. `points` is shown as the result.
    void RollTo(std::vector<int> faces, std::int64_t points);
    /// Called by the animation of each die when it has landed.
    void Land();

protected:
    void Awake() override;
    void OnEnable() override;
    /// Ends the roll when the player leaves the page.
    void OnDisable() override;

private:
    void RollFaces(std::vector<int> faces);
    void SetInteractable(bool isInteractable);

    std::vector<engine::Ref<engine::Animator>> _dice;
    /// The face that each die shows or is about to show.
    std::vector<int> _faces;
    std::int64_t _points = 0;
    engine::Ref<framework::TextSetter> _result;
    std::vector<engine::Ref<engine::Button>> _buttons;
    int _rolling = 0;
    engine::Sequence _throws;
    std::minstd_rand _random{std::random_device()()};
};

}  // namespace client
