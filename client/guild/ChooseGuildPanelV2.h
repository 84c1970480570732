#pragma once

#include "client/guild/GuildSearchPanel.h"

namespace client {

/// The first choice of a guild. The best guilds stand out as long as the player searches for none.
class ChooseGuildPanelV2 final : public GuildSearchPanel {
public:
    static void Describe(engine::Descriptor<ChooseGuildPanelV2>& d);

    PanelType Type() const override { return PanelType::ChooseGuildPanelV2; }

    /// Whether the first guild in the list is a good choice for a player who can't decide.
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
