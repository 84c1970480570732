#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/data/Descriptor.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"

namespace game::model {
class BattleLog;
class GuildMember;
class Guilds;
class OnlinePlayers;
}  // namespace game::model

namespace client {

/// Knows which players are online. Players whom the server no longer lists count as online for a little
/// longer.
class OnlineMarkers final
    : public engine::Component,
      public framework::ICustomService,
      public framework::Listens<game::model::Guilds, game::model::BattleLog, game::model::OnlinePlayers> {
public:
    static void Describe(engine::Descriptor<OnlineMarkers>&) {}

    bool IsOnline(std::int64_t playerId);
    int GuildOnlineCounter(std::int64_t guildId);
    /// Counts the guild's fighters in this battle who are online. The fighters are cached by guild: until the
    /// next update of the battles, calls for the guild's other battles still count the fighters of this one.
    int BattleOnlineCounter(std::int64_t battleId, std::int64_t guildId);

    void OnEvent(const game::model::Guilds&) override { _cachedGuildMembers.clear(); }
    void OnEvent(const game::model::BattleLog&) override { _cachedFighterLogs.clear(); }
    void OnEvent(const game::model::OnlinePlayers& players) override;

private:
    using Ids = std::vector<std::int64_t>;

    void Awake() override;

    const game::model::GuildMember* GetGuildMember(std::int64_t playerId);
    const Ids& GetFighters(std::int64_t battleId, std::int64_t guildId);

    std::unordered_map<std::int64_t, std::shared_ptr<game::model::GuildMember>> _cachedGuildMembers;
    /// The ids of the fighters, by guild.
    std::unordered_map<std::int64_t, Ids> _cachedFighterLogs;
};

}  // namespace client
