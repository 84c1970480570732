#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Routine.h"
#include "framework/core/ICustomService.h"
#include "framework/core/IEventListener.h"
#include "framework/core/WeakTarget.h"

namespace game {

namespace model {
class Player;
class Root;
}  // namespace model

/// Calculates when energy renews. The server adds the energy, so the player's data is requested at that
/// moment.
class PlayerHandler final : public framework::ICustomService,
                            public framework::IEventListener<model::Player>,
                            public framework::WeakTarget {
public:
    /// Registers itself as a service for its lifetime.
    PlayerHandler(const model::Root& data, std::function<void()> updatePlayerData);
    ~PlayerHandler() override;

    /// The server's time; 0 if the server has never sent it.
    std::int64_t GetCurrentTimestamp() const;
    /// How many seconds it takes to renew one point of energy.
    std::int32_t GetEnergyRenewInterval() const;
    std::int64_t NextEnergyTimestamp() const;
    /// When energy reaches its limit. In the past if it already has.
    std::int64_t MaxEnergyTimestamp() const;

    void OnEvent(const model::Player& player) override;

private:
    void StopRenewal();

    const model::Root& _data;
    const std::function<void()> _updatePlayerData;
    engine::RoutineHandle _renewal;
};

}  // namespace game
