#pragma once

#include <optional>

#include "client/banners/PredefinedGuildBannerLook.h"
#include "engine/canvas/Image.h"
#include "engine/core/Routine.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"

namespace game::model {
class Guilds;
}

namespace client {

/// The picture of a guild's banner. It follows when the guild changes its banner, and leads to the guild.
class GuildBanner final : public engine::Component, public framework::Listens<game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<GuildBanner>& d);

    /// 0 for no guild, which shows a plain banner. Asks the server for guilds that aren't known.
    void Setup(std::int64_t guildId);
    /// A look instead of a guild.
    void Setup(const game::model::IGuildBannerLook* look);

    void ShowGuild();

    /// Only until the guild is known.
    void OnEvent(const game::model::Guilds& guilds) override;

private:
    void OnEnable() override;

    void Refresh();
    /// Or a look.
    bool HasGuild() const;
    /// Whether there is one already. Else it comes later, if it can be had.
    bool ShowPicture();
    void AskForGuild();
    void ShowDefault();
    /// Shows nothing for a moment, in which the picture usually comes.
    void AwaitPicture();

    engine::Ref<engine::Image> _banner;
    std::int64_t _guildId = 0;
    std::optional<PredefinedGuildBannerLook> _guildBannerLook;
    engine::RoutineHandle _patience;
};

}  // namespace client

// Most screens have such fields: one source compiles them for all.
extern template class engine::FieldOf<engine::Ref<client::GuildBanner>>;
extern template class engine::detail::MemberField<engine::Ref<client::GuildBanner>>;
