#pragma once

#include <functional>

#include "framework/core/IEventListener.h"
#include "framework/core/WeakTarget.h"

namespace game {

namespace model {
class MaintenanceOn;
class VersionRequired;
}  // namespace model

/// Raises a game state event when the server requires an update, and when there is maintenance.
class GameStateChanges final : public framework::IEventListener<model::VersionRequired>,
                               public framework::IEventListener<model::MaintenanceOn>,
                               public framework::WeakTarget {
public:
    /// `onUpdateRequired` is called when this build is too old for the server. It has to end the
    /// communication.
    explicit GameStateChanges(std::function<void()> onUpdateRequired);

    void OnEvent(const model::VersionRequired& version) override;
    void OnEvent(const model::MaintenanceOn& maintenance) override;

private:
    const std::function<void()> _onUpdateRequired;
};

}  // namespace game
