#pragma once

#include <random>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// Rolls dice one after the other and says how many pips they show once the last has come to rest.
class GalleryDice : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryDice>& d);

    void Roll();
    /// Lets all dice land on this face.
    void RollTo(int face);
    /// To call when a die has come to rest.
    void Land();

protected:
    void OnEnable() override;
    /// A roll ends with its page.
    void OnDisable() override;

private:
    void Throw();
    void ShowResult();
    void SetInteractable(bool isInteractable);

    std::vector<engine::Ref<engine::Animator>> _dice;
    /// The pips that each die shows or is about to show.
    std::vector<int> _faces;
    engine::Ref<engine::Label> _result;
    std::vector<engine::Ref<engine::Button>> _buttons;
    int _rolling = 0;
    engine::Sequence _throws;
    std::minstd_rand _random{std::random_device()()};
};

}  // namespace client
