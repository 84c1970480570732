/*
 * Connects the framework's notification code with the game: it supplies the local notifications,
 * their storage and translations, and passes the push token on to the server through the game's
 * actions. A login triggers the resending of the token. Game services are looked up anew in each
 * call and may be missing, so the methods check for null first.
 */
#include "client/services/NotificationsInitializer.h"

#include "client/core/GameServices.h"
#include "client/services/EnergyFullNotification.h"
#include "client/services/TestNotification.h"
#include "framework/core/DeviceInfo.h"
#include "framework/services/notifications/INotificationTokenHandler.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void NotificationsInitializer::Describe(engine::Descriptor<NotificationsInitializer>& d) {
    // The base class has the same name, so without its namespace this would mean the class itself.
    d.Base<framework::NotificationsInitializer>();
}

void NotificationsInitializer::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state != game::model::GameState::PlayerLoggedIn) return;
    if (auto* const tokens = GameServices::GetService<framework::INotificationTokenHandler>())
        tokens->ResendNotificationToken();
}

void NotificationsInitializer::SendNotificationToken(const std::string& token,
                                                     std::function<void(bool success)> onFinish) {
    if (game::Gameplay* const gameplay = GameServices::Gameplay())
        gameplay->gameActions.SendPushNotificationToken(token, std::move(onFinish));
}

bool NotificationsInitializer::CanSendToken() {
    const game::model::Player* const player = GameServices::Data(&game::model::Root::player);
    const game::LocalDataManager* const localData = GameServices::LocalData();
    // The id must be set and not negative: 0 passes, -1 doesn't. The token must also be present in
    // the local data.
    return player && player->id && ValueOf(player->id) >= 0 && localData && localData->HasToken();
}

std::vector<std::unique_ptr<framework::LocalNotification>>
NotificationsInitializer::GetNotificationDefinitions(framework::INotificationScheduler& scheduler) {
    std::vector<std::unique_ptr<framework::LocalNotification>> definitions;
    definitions.push_back(std::make_unique<EnergyFullNotification>(scheduler));
    if (!framework::DeviceInfo::IsProdBuild)
        definitions.push_back(std::make_unique<TestNotification>(scheduler));
    return definitions;
}

framework::INotificationStorage* NotificationsInitializer::GetStorage() {
    game::LocalDataManager* const localData = GameServices::LocalData();
    // Created by the first call that finds the local data, then kept for later calls. Until then
    // the result is null, and the next call tries again.
    if (!_storage && localData) _storage.emplace(*localData);
    return _storage ? &*_storage : nullptr;
}

std::string NotificationsInitializer::Translate(const std::string& tag) {
    framework::ILocalization* const localization = GameServices::Localization();
    // Without a localization, the tag itself serves as the text.
    return localization ? localization->Translate(tag) : tag;
}

}  // namespace client
