/*
 * Registers the `fb.` console commands and passes them on to the Facebook service. The handlers
 * that need the service look it up at the time of the call and do nothing if there is none.
 * Requests with an answer worth seeing come back later through callbacks here: friends end up in
 * the log and the profile picture on the screen.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/stage/WorldSprite.h"
#include "framework/console/CommandTable.h"
#include "framework/console/ConsoleBehaviour.h"
#include "framework/core/Bind.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/Logger.h"
#include "framework/services/social/FacebookFactory.h"
#include "framework/services/social/IFacebook.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client::FacebookCommands {

using framework::IFacebook;

namespace {

void Initialize() {
    if (auto* const facebook = GameServices::GetService<IFacebook>()) facebook->Initialize();
}

// Wraps the single permission in a list for the service. The outcome isn't reported, since the
// callback is empty.
void Login(const std::string& permission) {
    if (auto* const facebook = GameServices::GetService<IFacebook>())
        facebook->Login({permission}, [](bool) {});
}

void LogFriends(bool /*haveChanged*/, const std::vector<std::string>& friends) {
    std::string text = "FRIENDS IDS";
    for (const std::string& id : friends) text += "\n" + id;
    framework::Services::Log()->Info(friends.empty() ? text + "\n<none>" : text);
}

void RequestFriends() {
    if (auto* const facebook = GameServices::GetService<IFacebook>()) facebook->GetFriends(true, LogFriends);
}

void Query(const std::string& query) {
    if (auto* const facebook = GameServices::GetService<IFacebook>()) facebook->GetQuery(query, [](bool) {});
}

// Callback of RequestPicture. Adds a new child node for the picture and schedules its removal
// after SECONDS.
void ShowPicture(const std::shared_ptr<const engine::Pixels>& picture) {
    if (!picture) return framework::Services::Log()->Error("null picture");
    constexpr float SECONDS = 5;
    engine::Engine& engine = engine::Engine::Current();
    // Add the picture to the console, which is on a canvas. Elsewhere, it is visible only if a camera draws
    // it.
    auto* const console = engine.GetScene().FindFirst<framework::ConsoleBehaviour>();
    // Without a console, the picture goes below the scene's root with the index 0.
    engine::Node& parent = console ? console->Owner() : engine.GetScene().Root(0);
    auto& sprite = parent.AddChild("Facebook Profile Picture").Add<engine::WorldSprite>();
    sprite.SetSprite(
        engine::MakeSprite(engine.Get<engine::Display>().CreateTexture(*picture, "profile picture")));
    // Holds a reference to the sprite, so it mustn't run once the sprite is gone. That is why it
    // is bound to the sprite below.
    const auto remove = [&sprite] { engine::Destroy(sprite.Owner()); };
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithSecondsRealtime(framework::Bind(&sprite, remove), SECONDS);
}

void RequestPicture() {
    if (auto* const facebook = GameServices::GetService<IFacebook>())
        facebook->GetProfilePicture(ShowPicture, framework::ProfilePictureType::Normal);
}

void LogOut() {
    if (auto* const facebook = GameServices::GetService<IFacebook>()) facebook->LogOut();
}

// Logs out first and then overwrites the player's Facebook id and token with the text `NULL`,
// which is four letters and not an empty value. The second step runs even if there is no Facebook
// service to log out from.
void Clear() {
    LogOut();
    if (auto* const game = GameServices::Gameplay())
        game->socialActions.SetPlatformId({.facebookId = "NULL", .facebookToken = "NULL"}, {}, {});
}

// Returns the text as the command's result. Until the settings are there, both values are passed
// as nullopt.
std::string PrintShareInfo() {
    using game::model::Root;
    using game::model::StaticGameSettings;
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    return framework::SafeFormat("title: {0}\nmessage: {1}", settings ? settings->shareTitle : std::nullopt,
                                 settings ? settings->shareLink : std::nullopt);
}

}  // namespace

// The prefix is put before each name, so `login` is entered as `fb.login`. The names in the inner
// braces are those of the handler's parameters, in the same order.
Commands All() {
    return framework::CommandTable("fb.", {{"create", framework::FacebookFactory::Create},
                                           {"init", Initialize},
                                           {"login", Login, {"permission"}},
                                           {"friends", RequestFriends},
                                           {"query", Query, {"query"}},
                                           {"picture", RequestPicture},
                                           {"logout", LogOut},
                                           {"clear", Clear},
                                           {"share_info", PrintShareInfo}});
}

}  // namespace client::FacebookCommands
