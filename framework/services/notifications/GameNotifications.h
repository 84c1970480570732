/*
 * Owns the definitions of the game's notification types and answers for them through the common
 * interface, with a translation function that the creator supplies.
 */
#pragma once

#include <functional>
#include <memory>

#include "framework/services/notifications/INotificationImplementation.h"
#include "framework/services/notifications/LocalNotification.h"

namespace framework {

/// Manages the notification types that the game has defined.
class GameNotifications final : public INotificationImplementation {
public:
    using Definitions = std::vector<std::unique_ptr<LocalNotification>>;
    using Translation = std::function<std::string(const std::string& tag)>;

    GameNotifications(Definitions definitions, Translation translate)
        : _definitions(std::move(definitions)), _translate(std::move(translate)) {}

    OrderedMap<std::string, NotificationText> Messages() const override;
    std::vector<std::string> TypesWithApplicationBadge() const override;
    void Reschedule(std::string_view type) override;
    bool IsEnabledByDefault(std::string_view type) const override;

private:
    LocalNotification* Find(std::string_view type) const;

    // The list can't change after construction, so pointers from Find stay valid as long as this
    // object.
    const Definitions _definitions;
    // Must hold a function: calling an empty one throws std::bad_function_call.
    const Translation _translate;
};

}  // namespace framework
