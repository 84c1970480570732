#pragma once

#include <vector>

#include "client/banners/GuildFigure.h"
#include "client/banners/GuildLabels.h"
#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/guild/GuildSlot.h"
#include "client/heroes/HeroRenderer.h"
#include "framework/core/Listens.h"

namespace game::model {
class GuildSearchResult;
}

namespace client {

/// Tells players that they have lost their guild, and suggests others.
class GuildKickedPanel final : public GamePanel, public framework::Listens<game::model::GuildSearchResult> {
public:
    static void Describe(engine::Descriptor<GuildKickedPanel>& d);

    PanelType Type() const override { return PanelType::GuildKicked; }

    void SearchGuilds();
    void RequestRefreshedData() override;

    void OnEvent(const game::model::GuildSearchResult& result) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    /// Shows the guild that the player has lost. Returns false if its data isn't loaded.
    bool UpdateGuildInfo();

    /// The suggested guilds with their heading.
    engine::Ref<engine::Node> _suggestions;
    std::vector<engine::Ref<GuildSlot>> _suggestedGuilds;
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;
};

}  // namespace client
