/*
 * Registers the `notif.` console commands for the device token and a test notification. Services
 * are looked up at each call, and without them no token is printed or requested.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "client/services/TestNotification.h"
#include "framework/console/CommandTable.h"
#include "framework/core/SecretMask.h"
#include "framework/services/notifications/INotificationScheduler.h"
#include "framework/services/notifications/INotificationTokenHandler.h"

namespace client::NotificationCommands {

using framework::INotificationTokenHandler;

namespace {

framework::ICommand::Result PrintToken() {
    const auto* const handler = GameServices::GetService<INotificationTokenHandler>();
    if (!handler) return std::nullopt;
    // Masks the beginning, so that the console doesn't show the whole token.
    return framework::MaskBeginning(handler->GetDeviceNotificationToken());
}

void AskForToken() {
    if (auto* const handler = GameServices::GetService<INotificationTokenHandler>()) handler->AskForToken();
}

// Stores the delay before it reschedules, so that the new value is in place when the scheduler
// handles this type. The delay is static and stays set afterwards.
void ScheduleTest(std::int32_t delaySeconds) {
    TestNotification::DelaySeconds = delaySeconds;
    if (auto* const scheduler = GameServices::GetService<framework::INotificationScheduler>())
        scheduler->Reschedule(TestNotification::TYPE);
}

}  // namespace

Commands All() {
    return framework::CommandTable(
        "notif.", {{"token", PrintToken}, {"ask", AskForToken}, {"test", ScheduleTest, {"delaySeconds"}}});
}

}  // namespace client::NotificationCommands
