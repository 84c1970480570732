#pragma once

#include "client/core/Refreshed.h"
#include "client/core/WaitingSign.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "game/model/Guilds.h"
#include "game/model/PlayersInfo.h"

namespace client {

class GuildHistoryHero;

/// What a guild has achieved: its best players ever, and the trophies it has won.
class GuildAchivements final : public Refreshed<game::model::GuildsHistory, game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildAchivements>& d);

    /// Also asks the server for what is new.
    void Setup(std::int64_t guildId);
    void Refresh() override;

private:
    void ShowTopPlayers(const game::model::GuildHistory* history);
    void ShowTrophies(const game::model::GuildHistory* history);

    std::vector<engine::Ref<GuildHistoryHero>> _topPlayers;
    /// 1 while there is no trophy.
    engine::Ref<framework::MultiSwitch> _isEmpty;
    engine::Ref<framework::Slots> _trophies;
    engine::Ref<WaitingSign> _waiting;
    std::int64_t _guildId = 0;
    /// That there is nothing to show has to come from the server.
    bool _hasAnswer = false;
};

}  // namespace client
