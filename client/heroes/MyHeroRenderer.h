#pragma once

#include "client/core/Refreshed.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"

namespace game::model {
class Player;
}

namespace client {

/// Shows the player's own hero and keeps it up to date. In the game's second variant, a crew member replaces
/// the hero (see `DrovikanRenderer`).
class MyHeroRenderer final : public Refreshed<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroRenderer>& d);

    void SetupEmotion(AvatarEmotion emotion);

    void Refresh() override;

private:
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
};

}  // namespace client
