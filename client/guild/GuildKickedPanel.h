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

/// Tells the player which guild is lost, and where to find the next one.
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

    /// False when the guild isn't known.
    bool UpdateGuildInfo();

    /// With what announces them.
    engine::Ref<engine::Node> _suggestions;
    std::vector<engine::Ref<GuildSlot>> _suggestedGuilds;
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;
};

}  // namespace client
