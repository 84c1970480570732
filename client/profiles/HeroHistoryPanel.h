#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GamePanel.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/WaitingSign.h"
#include "client/heroes/UserAvatar.h"
#include "client/profiles/HeroStats.h"
#include "framework/core/Listens.h"
#include "framework/ui/ScrolledSlots.h"
#include "game/model/PlayersHistory.h"

namespace client {

/// A player's successes in all seasons together, and season by season.
class HeroHistoryPanel final : public PanelWith<HeroHistoryPanelConfig>,
                               public framework::Listens<game::model::PlayersHistory> {
public:
    static void Describe(engine::Descriptor<HeroHistoryPanel>& d);

    PanelType Type() const override { return PanelType::HeroHistory; }
    void RequestRefreshedData() override;

    void OnEvent(const game::model::PlayersHistory&) override { ShowHistory(); }

private:
    void Setup(const HeroHistoryPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    void ShowHistory();

    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _userName;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<HeroStats> _stats;
    engine::Ref<framework::ScrolledSlots> _slots;
    /// 0 if the player is known to have no seasons to show.
    engine::Ref<framework::MultiSwitch> _hasHistory;
    engine::Ref<WaitingSign> _waiting;

    std::int64_t _heroId = 0;
    /// Whether the request to the server has succeeded. Until then, missing data doesn't mean that there is
    /// nothing to show.
    bool _hasAnswer = false;
};

}  // namespace client
