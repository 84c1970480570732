#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/Refreshed.h"
#include "client/heroes/HeroRenderer.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Gift.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// Shows the best heroes of a finished battle: the champion, who scored the most, and the tank, who crushed
/// the most shields.
class BattleSummaryChampionAndTankInfo final : public Refreshed<game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<BattleSummaryChampionAndTankInfo>& d);

    /// `gift` may be null.
    void Setup(const game::model::Gift* gift);
    /// Requests the profiles of the champion and the tank if they aren't known.
    void RequestProfiles() const;

private:
    struct Best {
        static void Describe(engine::Descriptor<Best>& d);
        void Setup(std::int64_t playerId) const;
        void Cheer(std::int64_t playerId, std::int64_t guild1, bool hasGuild1Won) const;

        engine::Ref<framework::TextSetter> score;
        engine::Ref<framework::TextSetter> myScore;
        engine::Ref<HeroRenderer> heroRenderer;
        engine::Ref<UserAvatar> userAvatar;
        engine::Ref<GuildBanner> guildBanner;
        engine::Ref<engine::Label> name;
        /// 1 if the hero belongs to the guild on the player's side of the battle.
        engine::Ref<framework::MultiSwitch> sideSwitch;
    };

    void Refresh() override;
    void SetupHeroes() const;

    engine::Ref<framework::MultiSwitch> _tankSwitch;
    Best _champion;
    Best _tank;

    // Copied from the gift, which is removed as soon as the player collects it, while the report is still on
    // screen.
    std::int64_t _championId = 0;
    std::int64_t _tankId = 0;
    std::int64_t _guild1 = 0;
    bool _hasGuild1Won = false;
};

}  // namespace client
