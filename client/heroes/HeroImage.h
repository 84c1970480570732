#pragma once

#include "client/heroes/AvatarEmotion.h"
#include "engine/canvas/Image.h"
#include "framework/core/Listens.h"

namespace game::model {
class Player;
}

namespace client {

/// A still picture of a player's hero, which follows the player's look. It shows nothing until there is one.
class HeroImage : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroImage>& d);

    /// 0 for nobody.
    void Setup(std::int64_t heroId, AvatarEmotion emotion = AvatarEmotion::Normal);

protected:
    void OnEnable() override;

private:
    void GetRenderTexture();

    engine::Ref<engine::Image> _image;
    /// Whether the hero comes with what it rides.
    bool _showMount = true;

    std::int64_t _currentHeroId = 0;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
};

/// The player's own hero.
class MyHeroImage final : public HeroImage, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroImage>& d) { d.Base<HeroImage>(); }

    void OnEvent(const game::model::Player& player) override;

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace client
