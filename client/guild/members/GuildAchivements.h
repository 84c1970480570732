#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"

namespace game::model {
class GuildHistory;
class GuildsHistory;
}  // namespace game::model

namespace client {

class GuildHistoryHero;

/// What a guild has achieved: its best players ever, and the trophies it has won.
class GuildAchivements final : public engine::Component,
                               public framework::Listens<game::model::GuildsHistory> {
public:
    static void Describe(engine::Descriptor<GuildAchivements>& d);

    /// Also asks the server for what is new.
    void Setup(std::int64_t guildId);

    void OnEvent(const game::model::GuildsHistory&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void ShowTopPlayers(const game::model::GuildHistory* history);
    void ShowTrophies(const game::model::GuildHistory* history);

    std::vector<engine::Ref<GuildHistoryHero>> _topPlayers;
    /// 1 while there is no trophy.
    engine::Ref<framework::MultiSwitch> _isEmpty;
    engine::Ref<framework::Slots> _trophies;
    std::int64_t _guildId = 0;
};

}  // namespace client
