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

/// Knows when energy renews. The server adds it, so the player is asked for anew at that moment.
class PlayerHandler final : public framework::ICustomService,
                            public framework::IEventListener<model::Player>,
                            public framework::WeakTarget {
public:
    /// Registers itself as a service for as long as it lives.
    PlayerHandler(const model::Root& data, std::function<void()> updatePlayerData);
    ~PlayerHandler() override;

    /// The server's time, 0 as long as it isn't known.
    std::int64_t GetCurrentTimestamp() const;
    /// Seconds for each point of energy.
    std::int32_t GetEnergyRenewInterval() const;
    std::int64_t NextEnergyTimestamp() const;
    /// When energy is full; lies in the past when there is more than that.
    std::int64_t MaxEnergyTimestamp() const;

    void OnEvent(const model::Player& player) override;

private:
    void StopRenewal();

    const model::Root& _data;
    const std::function<void()> _updatePlayerData;
    engine::RoutineHandle _renewal;
};

}  // namespace game
