#pragma once

#include "client/banners/GuildBanner.h"
#include "client/heroes/HeroRenderer.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Gift.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// The heroes of a finished battle: who has scored the most, and who has crushed the most shields.
class BattleSummaryChampionAndTankInfo final : public engine::Component,
                                               public framework::Listens<game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<BattleSummaryChampionAndTankInfo>& d);

    /// Asks the server for heroes that aren't known. The gift may be null.
    void Setup(std::shared_ptr<const game::model::Gift> gift);

    void OnEvent(const game::model::PlayersInfo&) override { Refresh(); }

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
        /// 1 for the side of the player's guild.
        engine::Ref<framework::MultiSwitch> sideSwitch;
    };

    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    std::int64_t ChampionId() const { return _gift ? ValueOf(_gift->championId) : 0; }
    std::int64_t TankId() const { return _gift ? ValueOf(_gift->tankId) : 0; }
    void Refresh() const;
    void SetupHeroes() const;

    engine::Ref<framework::MultiSwitch> _tankSwitch;
    Best _champion;
    Best _tank;

    std::shared_ptr<const game::model::Gift> _gift;
};

}  // namespace client
