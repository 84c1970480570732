/*
 * Shows the banner of a guild or a given look in one image. Changes go through Refresh, which
 * cancels what was pending, tries ShowPicture and otherwise shows the default banner. For an
 * unknown guild, ShowPicture starts listening and requests it, and OnEvent completes the picture
 * once the guild is there. At most one of _guildId and _guildBannerLook is in use, and the look
 * comes first.
 */
#include "client/banners/GuildBanner.h"

#include "client/banners/GuildBannerRenderer.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

GuildBannerRenderer* FindRenderer() {
    return GameServices::GetService<GuildBannerRenderer>();
}

}  // namespace

void GuildBanner::Describe(engine::Descriptor<GuildBanner>& d) {
    d.RequiredFields<&GuildBanner::_banner>();
    d.Methods<&GuildBanner::ShowGuild>();
}

void GuildBanner::Setup(std::int64_t guildId) {
    _guildBannerLook.reset();
    if (_guildId == guildId) return;
    _guildId = guildId;
    Refresh();
}

// Clears the guild's id, so ShowGuild does nothing while a certain look is shown. The same look
// again doesn't cause a redraw, and null leads to the default banner outside the tutorial.
void GuildBanner::Setup(const game::model::IGuildBannerLook* look) {
    _guildId = 0;
    if (look && _guildBannerLook && game::model::GuildBannerLookExtension::IsSame(*_guildBannerLook, look))
        return;
    _guildBannerLook.reset();
    if (look) _guildBannerLook.emplace(look);
    Refresh();
}

void GuildBanner::ShowGuild() {
    if (_guildId != 0)
        PanelsManager::Show(PanelType::GuildPreview, GuildPreviewPanelConfig{.guildId = _guildId});
}

void GuildBanner::OnEvent(const game::model::Guilds& guilds) {
    if (!guilds.GetGuild(_guildId)) return;
    // Comes before ShowPicture, which may start listening again.
    StopListening(this);
    ShowPicture();
}

// Also tries again for a guild that is still unknown, since its request may have been dropped
// while the banner was disabled.
void GuildBanner::OnEnable() {
    Refresh();
}

void GuildBanner::Refresh() {
    StopListening(this);
    // A picture that was requested earlier must not appear any more.
    if (auto* const renderer = FindRenderer()) renderer->Forget(*_banner);
    if (!ShowPicture()) ShowDefault();
}

bool GuildBanner::ShowPicture() {
    auto* const renderer = FindRenderer();
    if (_guildBannerLook) return renderer && renderer->GetBanner(&*_guildBannerLook, _banner.Get());
    // The tutorial's own guild has the id 0.
    if (_guildId == 0 && !GameServices::IsAnyTutorialActive()) return false;
    if (FindGuild(_guildId)) return renderer && renderer->GetBanner(_guildId, _banner.Get());
    // Listen before requesting, so that the arrival of the guild can't be missed.
    Listen(this);
    RequestGuild();
    return false;
}

// The id is captured because a banner can be given another guild in the meantime. If it changes
// from guild 5 to 8, the request for 5 is no longer needed, even though 5 is still unknown.
void GuildBanner::RequestGuild() {
    const auto isNeeded = [this, id = _guildId] {
        return IsActiveAndEnabled() && id == _guildId && !FindGuild(id);
    };
    RequestGuildInBackground(_guildId, framework::Bind(this, isNeeded));
}

void GuildBanner::ShowDefault() {
    const auto* const renderer = FindRenderer();
    _banner->SetSprite(renderer ? renderer->GetDefaultBanner() : nullptr);
    _banner->SetEnabled(_banner->GetSprite() != nullptr);
}

}  // namespace client

// These match the extern declarations in the header. Without them, files that use such fields
// wouldn't link.
template class engine::FieldOf<engine::Ref<client::GuildBanner>>;
template class engine::detail::MemberField<engine::Ref<client::GuildBanner>>;
