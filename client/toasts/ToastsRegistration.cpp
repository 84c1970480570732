/*
 * Adds the toast manager and the five concrete kinds of toast to the type registry. Their common
 * base, LocalNotificationSlot, isn't added here.
 */
#include "client/core/Registration.h"

#include "client/toasts/LocalNotificationManager.h"
#include "client/toasts/NotificationSlots.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterToasts(engine::TypeRegistry& types) {
    types
        .Add<LocalNotificationManager, GiftLocalNotification, GoldLocalNotificationSlot,
             GoldProtectionLocalNotificationSlot, ShieldLocalNotificationSlot, BattleLocalNotificationSlot>();
}

}  // namespace client
