#pragma once

#include <random>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"

namespace client {

/// Rolls three dice and says how many pips they show.
class GalleryDice : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryDice>& d);

    void Roll();

protected:
    /// A roll ends with its page.
    void OnDisable() override { Rest(); }

private:
    engine::Routine Tumble();
    void Rest();

    std::vector<engine::Ref<engine::Image>> _dice;
    /// From one pip to six.
    std::vector<engine::SpritePtr> _faces;
    engine::Ref<engine::Label> _result;
    engine::Ref<engine::Button> _button;
    std::minstd_rand _random;
};

}  // namespace client
