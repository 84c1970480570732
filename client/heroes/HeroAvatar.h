#pragma once

#include "client/core/Refreshed.h"
#include "client/heroes/HeroImage.h"
#include "engine/canvas/Label.h"

namespace client {

/// A still picture of a player's hero, with the hero's name if the template has a label for it.
class HeroAvatar final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroAvatar>& d);

    void Setup(std::int64_t id, const std::string& heroName, AvatarEmotion emotion = AvatarEmotion::Normal);

private:
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<engine::Label> _heroName;
};

/// Shows the player's own name and keeps it up to date. No template uses it.
class MyHeroName final : public Refreshed<game::model::Player> {
public:
    static void Describe(engine::Descriptor<MyHeroName>& d);

    void Refresh() override;

private:
    engine::Ref<engine::Label> _heroName;
};

}  // namespace client
