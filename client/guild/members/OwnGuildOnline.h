#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Guilds;
class OnlinePlayers;
}  // namespace game::model

namespace client {

/// How many of the player's guild are here now.
class OwnGuildOnline final : public engine::Component,
                             public framework::Listens<game::model::Guilds, game::model::OnlinePlayers> {
public:
    static void Describe(engine::Descriptor<OwnGuildOnline>& d) {
        d.RequiredFields<&OwnGuildOnline::_label>();
    }

    void OnEvent(const game::model::Guilds&) override { Refresh(); }
    void OnEvent(const game::model::OnlinePlayers&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();

    engine::Ref<framework::TextSetter> _label;
    engine::RoutineHandle _refresh;
};

}  // namespace client
