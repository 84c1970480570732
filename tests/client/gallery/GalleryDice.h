#pragma once

#include <random>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Rolls dice one after the other and says what they bring once the last has come to rest.
class GalleryDice : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryDice>& d);

    void Roll();
    /// Lets all dice land on this face.
    void RollTo(int face);
    /// Lets each die land on its own face. What they bring is for the caller to say.
    void RollTo(std::vector<int> faces, std::int64_t points);
    /// To call when a die has come to rest.
    void Land();

protected:
    void Awake() override;
    void OnEnable() override;
    /// A roll ends with its page.
    void OnDisable() override;

private:
    void RollFaces(std::vector<int> faces);
    void SetInteractable(bool isInteractable);

    std::vector<engine::Ref<engine::Animator>> _dice;
    /// What each die shows or is about to show.
    std::vector<int> _faces;
    std::int64_t _points = 0;
    engine::Ref<framework::TextSetter> _result;
    std::vector<engine::Ref<engine::Button>> _buttons;
    int _rolling = 0;
    engine::Sequence _throws;
    std::minstd_rand _random{std::random_device()()};
};

}  // namespace client
