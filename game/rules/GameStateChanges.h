#pragma once

#include <functional>

#include "framework/core/IEventListener.h"
#include "framework/core/WeakTarget.h"

namespace game {

namespace model {
class MaintenanceOn;
class VersionRequired;
}  // namespace model

/// Turns what the server says about versions and maintenance into states of the game.
class GameStateChanges final : public framework::IEventListener<model::VersionRequired>,
                               public framework::IEventListener<model::MaintenanceOn>,
                               public framework::WeakTarget {
public:
    /// The action ends the communication that this build is too old for.
    explicit GameStateChanges(std::function<void()> onUpdateRequired);

    void OnEvent(const model::VersionRequired& version) override;
    void OnEvent(const model::MaintenanceOn& maintenance) override;

private:
    const std::function<void()> _onUpdateRequired;
};

}  // namespace game
