#pragma once

#include "client/gallery/GalleryDice.h"
#include "framework/core/Listens.h"

namespace game::model {
class Player;
}

namespace client {

/// Shows who plays, and rolls for them in their guild's battle. Without a server the page plays by itself.
class GalleryPlayer final : public engine::Component, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<GalleryPlayer>& d);

    void Roll();

    void OnEvent(const game::model::Player& player) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    void ShowMove();

    engine::Ref<engine::Label> _name;
    engine::Ref<engine::Label> _energy;
    engine::Ref<GalleryDice> _dice;
};

}  // namespace client
