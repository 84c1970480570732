/*
 * Keeps one local notification in step with the moment when the energy is full. Player events and,
 * once the player is known, language changes lead to `Refresh`, which schedules or cancels it.
 */
#pragma once

#include "framework/core/Listens.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/core/WeakTarget.h"
#include "framework/services/notifications/LocalNotification.h"

namespace game::model {
class Player;
}

namespace client {

/// Notifies the player when the energy is full again.
class EnergyFullNotification final
    : public framework::LocalNotification,
      public framework::Listens<game::model::Player, framework::LocalizationChangedEvent>,
      public framework::WeakTarget {
public:
    static constexpr std::string_view TYPE = "energy_full";

    explicit EnergyFullNotification(framework::INotificationScheduler& scheduler);

    std::string Type() const override { return std::string(TYPE); }
    bool InitiallyEnabled() const override { return true; }
    bool BadgeNumberIncrease() const override { return true; }
    void Refresh() override;

    // The wait is computed anew for each player event: 1 second left cancels the notification, 2
    // seconds schedule it.
    void OnEvent(const game::model::Player&) override { Refresh(); }
    void OnEvent(const framework::LocalizationChangedEvent&) override;
};

}  // namespace client
