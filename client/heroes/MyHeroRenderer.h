#pragma once

#include "client/core/Refreshed.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"

namespace game::model {
class Player;
}

namespace client {

/// Keeps a figure in the look of the player's own hero, or shows the crew member in the game's second
/// variant.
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
