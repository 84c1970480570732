#pragma once

#include "client/core/Refreshed.h"
#include "client/heroes/HeroImage.h"
#include "engine/canvas/Label.h"

namespace client {

/// The picture of a player's hero, with the name where there is room for it.
class HeroAvatar final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroAvatar>& d);

    void Setup(std::int64_t id, const std::string& heroName, AvatarEmotion emotion = AvatarEmotion::Normal);

private:
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<engine::Label> _heroName;
};

/// Keeps a label at the player's own name.
class MyHeroName final : public Refreshed<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroName>& d);

    void Refresh() override;

private:
    engine::Ref<engine::Label> _heroName;
};

}  // namespace client
