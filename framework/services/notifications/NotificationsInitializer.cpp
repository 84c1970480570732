/*
 * Puts the notification system together for a game: first the device access, then the manager,
 * then the game's own definitions. The delegate is kept by reference in the callbacks handed to
 * the manager, so it must live as long as this component.
 */
#include "framework/services/notifications/NotificationsInitializer.h"

#include "engine/core/Engine.h"
#include "framework/core/FindService.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/notifications/AndroidNotificationService.h"
#include "framework/services/notifications/GameNotifications.h"
#include "framework/services/push/FirebaseCore.h"
#include "platform/notifications/INotifications.h"

namespace framework {

void NotificationsInitializer::Describe(engine::Descriptor<NotificationsInitializer>& d) {
    // `Setup` dereferences the settings without a check, so they must be present.
    d.RequiredFields<&NotificationsInitializer::_settings>();
}

void NotificationsInitializer::Setup() {
    if (_manager) return;
    INotificationsDelegate& game = GetNotificationsDelegate();
    auto device = std::make_unique<AndroidNotificationService>(
        FindService<FirebaseCore>(), GetEngine().Find<platform::INotifications>(), *_settings);
    // The reply is bound to this component, which owns the manager, because a `TokenHandler` must
    // not receive a reply after its destruction.
    const auto sendToken = [this, &game](const std::string& token, TokenHandler::ResultCallback onFinish) {
        game.SendNotificationToken(token, Bind(this, std::move(onFinish)));
    };
    _manager.emplace(*Services::Core(), std::move(device), GetStorage(), sendToken,
                     [&game] { return game.CanSendToken(); });
    // The game's definitions need the manager to schedule themselves, so it is created first.
    _manager->Initialize(
        std::make_unique<GameNotifications>(game.GetNotificationDefinitions(*_manager),
                                            [this](const std::string& tag) { return Translate(tag); }));
}

}  // namespace framework
