#pragma once

#include "client/heroes/AvatarEmotion.h"
#include "engine/canvas/Image.h"
#include "framework/core/Listens.h"

namespace game::model {
class Player;
}

namespace client {

/// A still picture of a player's hero, which is updated when the player's look changes. Shows nothing until
/// the hero's first picture is ready.
class HeroImage : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroImage>& d);

    /// `heroId` is the player's id, or 0 to show nothing.
    void Setup(std::int64_t heroId, AvatarEmotion emotion = AvatarEmotion::Normal);

protected:
    void OnEnable() override;

private:
    /// Requests the hero's picture, which appears in `_image` when it's ready.
    void GetRenderTexture();

    engine::Ref<engine::Image> _image;
    bool _showMount = true;

    std::int64_t _currentHeroId = 0;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
};

/// Shows the player's own hero. No template uses it.
class MyHeroImage final : public HeroImage, public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroImage>& d) { d.Base<HeroImage>(); }

    void OnEvent(const game::model::Player& player) override;

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace client
