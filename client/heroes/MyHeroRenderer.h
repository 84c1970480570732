#pragma once

#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"

namespace game::model {
class Player;
}

namespace client {

/// Keeps a figure in the look of the player's own hero, or shows the crew member in the game's second
/// variant.
class MyHeroRenderer final : public engine::Component, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroRenderer>& d);

    void SetupEmotion(AvatarEmotion emotion);

    void OnEvent(const game::model::Player& player) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
};

}  // namespace client
