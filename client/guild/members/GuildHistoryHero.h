#pragma once

#include "client/heroes/HeroRenderer.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class GuildHistoryTopPlayer;
}

namespace client {

/// One of a guild's best players of all time, with what they have achieved for it.
class GuildHistoryHero final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildHistoryHero>& d);

    void Setup(const game::model::GuildHistoryTopPlayer& player);

private:
    engine::Ref<HeroRenderer> _hero;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _killed;
    engine::Ref<framework::TextSetter> _mvps;
    engine::Ref<framework::TextSetter> _seasons;
};

}  // namespace client
