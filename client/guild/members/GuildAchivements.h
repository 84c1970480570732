#pragma once

#include "client/core/Refreshed.h"
#include "client/core/WaitingSign.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/Slots.h"
#include "game/model/Guilds.h"
#include "game/model/PlayersInfo.h"

namespace client {

class GuildHistoryHero;

/// A guild's achievements: its best players of all time, and the trophies it has won.
class GuildAchivements final : public Refreshed<game::model::GuildsHistory, game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildAchivements>& d);

    /// Shows what is loaded, and requests the latest data from the server.
    void Setup(std::int64_t guildId);
    void Refresh() override;

private:
    void ShowTopPlayers(const game::model::GuildHistory* history);
    void ShowTrophies(const game::model::GuildHistory* history);

    std::vector<engine::Ref<GuildHistoryHero>> _topPlayers;
    /// 1 if the guild is known to have won no trophies.
    engine::Ref<framework::MultiSwitch> _isEmpty;
    engine::Ref<framework::Slots> _trophies;
    engine::Ref<WaitingSign> _waiting;
    std::int64_t _guildId = 0;
    /// Whether the request to the server has succeeded. Until then, missing data doesn't mean that there are
    /// no achievements.
    bool _hasAnswer = false;
};

}  // namespace client
