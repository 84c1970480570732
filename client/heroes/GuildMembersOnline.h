#pragma once

#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Shows how many of a guild's fighters in a battle are online.
class GuildMembersOnline final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildMembersOnline>& d);

    /// Hides the number if one of the ids is 0.
    void Setup(std::int64_t battleId, std::int64_t guildId);

private:
    void OnEnable() override;

    void Refresh();
    bool HasBattle() const { return _battleId > 0 && _guildId > 0; }

    engine::Ref<framework::TextSetter> _label;
    engine::Ref<framework::MultiSwitch> _anyOnlineSwitch;
    std::int64_t _battleId = 0;
    std::int64_t _guildId = 0;
};

}  // namespace client
