#pragma once

#include "client/home/HomeMessages.h"

namespace game::model {
class BattleLog;
class Player;
}  // namespace game::model

namespace client {

/// Offers the energy that each fighter gets once for a battle that goes on.
class SkirmishEnergyMessage final : public engine::Component,
                                    public framework::Listens<game::model::BattleLog, game::model::Player> {
public:
    static void Describe(engine::Descriptor<SkirmishEnergyMessage>& d);

    void OnEvent(const game::model::BattleLog&) override { Refresh(); }
    void OnEvent(const game::model::Player&) override { Refresh(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void Post();
    void StopWaiting();

    engine::Ref<HomeMessages> _homeMessage;
    engine::RoutineHandle _start;
};

}  // namespace client
