#pragma once

#include "client/guild/GuildSearchPanel.h"

namespace client {

/// The screen on which players choose their first guild. Marks the first guilds in the list as recommended
/// unless the player searches by name.
class ChooseGuildPanelV2 final : public GuildSearchPanel {
public:
    static void Describe(engine::Descriptor<ChooseGuildPanelV2>& d);

    PanelType Type() const override { return PanelType::ChooseGuildPanelV2; }

    /// Whether the list begins with recommended guilds. False while the player is typing a name to search
    /// for.
    bool OffersRecommended() const { return _showRecommendedGuilds && OffersGuilds(); }

private:
    void Setup(const GuildSearchPanelConfig& config) override;
    void SetupSlot(GuildSlot& slot, std::int64_t guildId, int index) override;
    void OnSearch(std::string_view query) override { ShowRecommended(query.empty()); }

    void ShowRecommended(bool isShown);

    engine::Ref<framework::MultiSwitch> _showRecommendedSwitch;
    bool _showRecommendedGuilds = false;
};

}  // namespace client
