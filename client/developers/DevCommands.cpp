/*
 * Implements the general console commands, which inspect or change the running game: frame rate,
 * language, panels, chat read marks, error logging, home messages, the token and test events.
 * `All` binds each command name to a function and to the names of its parameters. The functions
 * keep no state of their own. They look up services and scene components at each call, and lasting
 * changes go to the local data.
 */
#include <array>
#include <cstdio>

#include "client/core/Localization.h"
#include "client/core/PanelsManager.h"
#include "client/developers/DeveloperCommands.h"
#include "client/developers/HeroesRenderTest.h"
#include "client/home/HomeMessages.h"
#include "client/visual/CameraSettings.h"
#include "engine/core/ColorText.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/LoadScene.h"
#include "framework/console/CommandTable.h"
#include "framework/core/KnownSecrets.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/core/SecretMask.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/AppsFlyerService.h"
#include "framework/services/analytics/IAppTracking.h"
#include "framework/services/errors/ErrorLoggerInitializer.h"
#include "framework/ui/SafeArea.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Chat.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client::DevCommands {

using framework::SafeFormat;
using framework::Text;
using game::model::Root;

namespace {

/// Also finds components of inactive nodes.
template <class T>
T* FindInScene() {
    return engine::Engine::Current().GetScene().FindFirst<T>(true);
}

void SetTargetFrameRate(std::int32_t fps) {
    engine::Engine::Current().SetTargetFrameRate(fps);
}

// The cast gives null if the service is missing or is another implementation of the interface;
// then only the event is raised. The event follows for both values of `enabled`, so that listeners
// hear of switching the mode off as well as on.
void TestLocalization(bool enabled) {
    if (auto* const texts = dynamic_cast<Localization*>(GameServices::Localization()))
        texts->SetTestMode(enabled);
    if (auto* const hub = framework::Services::Events())
        hub->Rise(std::make_shared<const framework::LocalizationChangedEvent>("###"));
}

// Only stores the preference. Unlike `TestLocalization`, it raises no event itself.
void SetLanguage(const std::string& language) {
    if (auto* const localData = GameServices::LocalData()) localData->preferredLanguage.Set(language);
}

std::string ReplaceServerTags(const std::string& input) {
    return Localization::ReplaceServerTags(input);
}

std::string ShowPanel(const std::string& name) {
    const auto type = engine::EnumValue<PanelType>(name);
    // `None` is a valid name of the enumeration, so it has to be rejected separately from unknown
    // names.
    if (!type || *type == PanelType::None) return "panel not found: " + name;
    PanelsManager::Show(*type);
    return "showing panel: " + name;
}

// Works on a copy of the stored marks: `Set` on the copy changes one guild's entry, and the copy
// must then be written back as a whole, or the change is lost.
void SetLastRead(std::int64_t guildId, std::uint64_t timestamp) {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    auto read = localData->chatLastReadMessages.Get();
    read.Set(guildId, timestamp);
    localData->chatLastReadMessages.Set(read);
}

// The mark is set to 0 rather than removed. Without a guild id, the entry with the key 0 is meant,
// as in `SetReadMessages`.
void ClearReadMessages(std::optional<std::int32_t> guildId) {
    SetLastRead(guildId.value_or(0), 0);
}

// Moves the mark to the timestamp of the message at index `count` - 1 in the chat's list. With 5
// messages, a count of 2 takes index 1 and a count of 5 takes the last message, while 6 returns
// false and leaves the mark alone.
bool SetReadMessages(std::int32_t count, std::optional<std::int32_t> guildId) {
    // Zero needs its own path, since it has no message to take a timestamp from: `count` - 1 would
    // wrap around to the largest index. This path also works before any chat data has arrived.
    if (count == 0) {
        ClearReadMessages(guildId);
        return true;
    }
    const auto* const chat = GameServices::Data(&Root::chat);
    if (!chat || count < 0) return false;
    const auto messages = chat->GetAll(guildId.value_or(0), std::nullopt);
    if (messages.size() < static_cast<std::size_t>(count)) return false;
    SetLastRead(guildId.value_or(0), messages[static_cast<std::size_t>(count) - 1]->TimestampNano());
    return true;
}

std::string ListServices() {
    // `Core` is dereferenced below, so this check has to come first.
    if (!framework::Services::Initialized()) return "null";
    std::string names;
    // The line break goes before each name except the first, so the list doesn't end with an empty
    // line.
    for (const framework::ICustomService* const service : framework::Services::Core()->GetAllCustomServices())
        names += (names.empty() ? "" : "\n") + engine::TypeName(typeid(*service));
    return names;
}

void LogError(const std::string& message) {
    engine::log::Error(framework::KnownSecrets::Mask(message));
}

// Returns the setting as the component reports it afterwards. False can also mean that the scene
// has no such component.
bool SendErrors(bool sendingEnabled) {
    auto* const errors = FindInScene<framework::ErrorLoggerInitializer>();
    if (!errors) return false;
    errors->SetSendErrors(sendingEnabled);
    return errors->SendErrors();
}

Text TellAppTracking() {
    const auto* const tracking = GameServices::GetService<framework::IAppTracking>();
    return tracking ? Text(engine::EnumName(tracking->Status())) : std::nullopt;
}

std::string DescribeDevice() {
    return SafeFormat("platform: {0}prod: {1}", framework::DeviceInfo::PlatformName,
                      framework::DeviceInfo::IsProdBuild);
}

// Answers with the parsed colour as eight hexadecimal digits in the order red, green, blue, alpha,
// even if the scene has no component to apply it to. The bytes 29, 37 and 85, for example, are
// printed as 1D2555, followed by the alpha.
std::string SetClearColor(const std::string& rgb) {
    const std::optional<engine::Color> color = engine::ParseColor(rgb);
    if (!color) return "not a color such as #1D2555: " + rgb;
    if (auto* const camera = FindInScene<CameraClearColorChanger>()) camera->Setup(*color);
    const engine::Color32 bytes(*color);
    // Eight digits and the terminating zero.
    std::array<char, 9> text{};
    std::snprintf(text.data(), text.size(), "%02X%02X%02X%02X", bytes.r, bytes.g, bytes.b, bytes.a);
    return text.data();
}

std::string StartRemoteInspector() {
    return "this game has no remote inspector, which is a third-party tool";
}

void TestRendering() {
    // The test scene is already there, so a repeated command doesn't add it twice.
    if (FindInScene<HeroesRenderTest>()) return;
    // If the scene can't be loaded, keep the game visible.
    if (!engine::AddScene("Test/HeroesRenderTest")) return;
    if (auto* const safeArea = FindInScene<framework::SafeArea>()) safeArea->Owner().SetActive(false);
}

void ThrowException() {
    *engine::Ref<engine::Node>();
}

// The key identifies the message. The test commands pass a constant key, so repeating one
// addresses the same message instead of a further one.
void ShowHomeMessage(const std::string& key, HomeMessageConfig config) {
    if (auto* const messages = GameServices::GetService<HomeMessages>())
        messages->AddOrUpdate(key, std::make_shared<HomeMessageConfig>(std::move(config)));
}

void ShowSkirmishMessage() {
    HomeMessageConfig config;
    config.msg = "You finally made it!\nGrab energy boost for ongoing Skirmish!";
    config.showSeasonPassBanner = true;
    config.showClaimButton = true;
    config.rewardType = HomeMessageReward::Energy;
    config.rewardAmount = GameServices::Data(&Root::setup, &game::model::Setup::skirmishEnergy);
    config.disableOnButton = true;
    // The end is relative to the current timestamp: at 1000, the message gets 1060.
    config.endTimestamp = GameServices::GetCurrentTimestamp() + 60;
    config.onButtonClicked = [] { framework::Services::Log()->Info("clickeddddddd"); };
    ShowHomeMessage("skirmish_energy", std::move(config));
}

void ShowTutorialMessage(const std::string& text) {
    HomeMessageConfig config;
    config.msg = text;
    config.animate = true;
    config.showBackpack = true;
    config.disableOnPanelClose = true;
    ShowHomeMessage("tutorial", std::move(config));
}

// Stores a token only if a non-empty one is given; otherwise the command just shows the current
// one. Either way the answer is read from the local data and has its beginning masked, so the full
// token doesn't appear in the console.
std::string UseToken(const std::optional<std::string>& token) {
    auto* const localData = GameServices::LocalData();
    if (!localData) return "missing local data";
    if (token && !token->empty()) localData->token.Set(*token);
    return framework::MaskBeginning(localData->token.Get().value_or(""));
}

// Without the attribution service both entries are empty, which looks the same as a service that
// has no link data.
std::string ListDeepLinks() {
    auto* const attribution = GameServices::GetService<framework::AppsFlyerService>();
    return SafeFormat("Deep links:\nAppsFlyer deferred: {0}\nAppsFlyer direct: {1}",
                      attribution ? attribution->deferredDeepLink.DeepLinkData() : "",
                      attribution ? attribution->directDeepLink.DeepLinkData() : "");
}

// Raises the control node locally through the event hub, so its listeners react without a message
// from the server. The node is given its value before it is raised, because listeners receive this
// same object.
void ForceInit() {
    const auto node = std::make_shared<game::model::ForceInit>();
    node->Update(std::int32_t{1});
    if (auto* const hub = framework::Services::Events()) hub->Rise(node);
}

}  // namespace

// The prefix is empty here, so the names are complete as written, unlike those of the assets and
// audio groups. The parameter names stand in the order of the function's arguments.
Commands All() {
    return framework::CommandTable("", {{"fps.target", SetTargetFrameRate, {"fps"}},
                                        {"localization.test", TestLocalization, {"enabled"}},
                                        {"localization.lang", SetLanguage, {"lang"}},
                                        {"localization.device", game::LocalDataManager::GetDefaultLanguage},
                                        {"localization.server_match", ReplaceServerTags, {"input"}},
                                        {"panel", ShowPanel, {"panelType"}},
                                        {"chat.clear-read-msg", ClearReadMessages, {"guildId"}},
                                        {"chat.set-read-msg", SetReadMessages, {"count", "guildId"}},
                                        {"services", ListServices},
                                        {"test.error", LogError, {"message"}},
                                        {"error.send", SendErrors, {"sendingEnabled"}},
                                        {"apptracking", TellAppTracking},
                                        {"devinfo", DescribeDevice},
                                        {"camera.clear-color", SetClearColor, {"rgb"}},
                                        {"remote-inspector.start", StartRemoteInspector},
                                        {"render-test", TestRendering},
                                        {"test.exception", ThrowException},
                                        {"test.msg.skirmish", ShowSkirmishMessage},
                                        {"test.msg.tutorial", ShowTutorialMessage, {"text"}},
                                        {"token", UseToken, {"token"}},
                                        {"deep-links", ListDeepLinks},
                                        {"force_init", ForceInit}});
}

}  // namespace client::DevCommands
