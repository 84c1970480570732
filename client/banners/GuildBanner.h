#pragma once

#include <optional>

#include "client/banners/PredefinedGuildBannerLook.h"
#include "engine/canvas/Image.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"

namespace game::model {
class Guilds;
}

namespace client {

/// Shows a picture of a guild's banner, and a new one when the banner in the state tree changes. `ShowGuild`
/// opens the panel with the guild.
class GuildBanner final : public engine::Component, public framework::Listens<game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<GuildBanner>& d);

    /// Shows a plain banner if `guildId` is 0, except in the tutorial, whose own guild has this id. Requests
    /// unknown guilds from the server.
    void Setup(std::int64_t guildId);
    /// Shows a certain look instead of a guild's banner.
    void Setup(const game::model::IGuildBannerLook* look);

    void ShowGuild();

    /// Only called until the guild is known.
    void OnEvent(const game::model::Guilds& guilds) override;

private:
    void OnEnable() override;

    void Refresh();
    /// Returns whether there is already a picture. Otherwise it appears later, if it can be created.
    bool ShowPicture();
    void RequestGuild();
    void ShowDefault();

    engine::Ref<engine::Image> _banner;
    std::int64_t _guildId = 0;
    std::optional<PredefinedGuildBannerLook> _guildBannerLook;
};

}  // namespace client

// Many panels and list rows have such fields, so these templates are only compiled in GuildBanner.cpp.
extern template class engine::FieldOf<engine::Ref<client::GuildBanner>>;
extern template class engine::detail::MemberField<engine::Ref<client::GuildBanner>>;
