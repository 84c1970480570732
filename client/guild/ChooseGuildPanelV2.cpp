#include "client/guild/ChooseGuildPanelV2.h"

#include "framework/ui/MultiSwitches.h"

namespace client {
namespace {

/// How many guilds at the top of the list are marked as recommended. The server lists the most suitable ones
/// first.
constexpr int RECOMMENDED_GUILDS = 3;

}  // namespace

void ChooseGuildPanelV2::Describe(engine::Descriptor<ChooseGuildPanelV2>& d) {
    d.Base<GuildSearchPanel>();
    d.RequiredFields<&ChooseGuildPanelV2::_showRecommendedSwitch>();
}

void ChooseGuildPanelV2::Setup(const GuildSearchPanelConfig& config) {
    GuildSearchPanel::Setup(config);
    ShowRecommended(true);
}

void ChooseGuildPanelV2::SetupSlot(GuildSlot& slot, std::int64_t guildId, int index) {
    GuildSearchPanel::SetupSlot(slot, guildId, index);
    if (auto* const color = slot.Owner().Get<framework::MultiSwitchColor>())
        color->SetState(_showRecommendedGuilds && index < RECOMMENDED_GUILDS);
}

void ChooseGuildPanelV2::ShowRecommended(bool isShown) {
    _showRecommendedGuilds = isShown;
    _showRecommendedSwitch->SetState(isShown);
}

}  // namespace client
