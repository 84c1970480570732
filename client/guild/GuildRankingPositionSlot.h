/*
 * Declares a row that stores neither its member nor its position, so callers must run Setup again
 * whenever either changes.
 */
#pragma once

#include "client/heroes/HeroImage.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class GuildMember;
}

namespace client {

/// A member's row in the guild's ranking.
class GuildRankingPositionSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildRankingPositionSlot>& d);

    // Setup passes this value on to the switch unconverted, so changes to the values must fit the
    // states of _positionChangeState.
    enum class Change { Down, None, Up };

    /// `member` may be null.
    void Setup(const game::model::GuildMember* member, int position, Change change);

private:
    engine::Ref<framework::TextSetter> _name;
    engine::Ref<framework::TextSetter> _level;
    engine::Ref<framework::MultiSwitch> _isGuildMaster;
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<UserAvatar> _userAvatar;
    engine::Ref<framework::MultiSwitch> _positionChangeState;
};

}  // namespace client
