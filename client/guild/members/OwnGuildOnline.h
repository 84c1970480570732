#pragma once

#include "client/core/Refreshed.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"
#include "game/model/OnlinePlayers.h"

namespace client {

/// Shows how many members of the player's guild are online.
class OwnGuildOnline final : public Refreshed<game::model::Guilds, game::model::OnlinePlayers> {
public:
    static void Describe(engine::Descriptor<OwnGuildOnline>& d) {
        d.RequiredFields<&OwnGuildOnline::_onlineLabel>();
    }

    void Refresh() override;

private:
    void OnEnable() override;

    engine::Ref<framework::TextSetter> _onlineLabel;
};

}  // namespace client
