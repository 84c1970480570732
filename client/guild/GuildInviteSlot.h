#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Guild;
class GuildInvitation;
}  // namespace game::model

namespace client {

/// An invitation to a guild, with the player who sent it, if any.
class GuildInviteSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildInviteSlot>& d);

    void Setup(const game::model::GuildInvitation& invitation, int maxGuildSize);

    void Accept();
    void Reject();

private:
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::TextSetter> _description;
    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _counter;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;

    /// The invitation's id. Don't keep the invitation itself: when a new list arrives from the server, the
    /// old invitations are cleared.
    std::int64_t _invitation = 0;
    std::shared_ptr<const game::model::Guild> _guild;
};

}  // namespace client
