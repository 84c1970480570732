#pragma once

#include "client/heroes/HeroRenderer.h"

namespace game::model {
class Player;
}

namespace client {

/// Keeps a figure in the look of the player's own hero.
class MyHeroRenderer final : public engine::Component, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroRenderer>& d);

    void SetupEmotion(AvatarEmotion emotion) { _heroRenderer->SetupEmotion(emotion); }

    void OnEvent(const game::model::Player& player) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<HeroRenderer> _heroRenderer;
};

}  // namespace client
