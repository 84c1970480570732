#include "client/app/ClientApp.h"

#include <cstdlib>

#include "client/core/Registration.h"
#include "engine/data/LoadScene.h"
#include "framework/assets/AssetsRegistration.h"
#include "framework/ui/UiRegistration.h"
#include "game/model/GameSettings.h"

namespace client {
namespace {

constexpr float LONGEST_STEP = 1.0f / 3;

/// Each variant of the game has its own folder, because their pictures differ but have the same names.
const std::string FOLDER = std::string_view(GAME_NAME) == "Tarnwick" ? "tarnwick" : "the-drovik";

/// Returns the folder for one kind of the game's files, such as settings. The environment variable `variable`
/// can name the folder that contains it. The default is `usualPlace`, relative to the user's home.
std::filesystem::path UserFolder(const char* variable, const char* usualPlace) {
    if (const char* folder = std::getenv(variable); folder && *folder)
        return std::filesystem::path(folder) / FOLDER;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / usualPlace / FOLDER;
}

/// Returns the folder for runs without a display, such as tests, which must not change the player's files.
std::filesystem::path HeadlessFolder() {
    return UserFolder("XDG_STATE_HOME", ".local/state") / "headless";
}

std::filesystem::path KeyFile(bool headless) {
    return (headless ? HeadlessFolder() : UserFolder("XDG_CONFIG_HOME", ".config")) / "key";
}

std::filesystem::path OutsideFolder(bool headless) {
    return (headless ? HeadlessFolder() : UserFolder("XDG_STATE_HOME", ".local/state")) / "services";
}

engine::AppConfig Config(const engine::DisplayConfig& display, const engine::TimeSource* time) {
    engine::AppConfig config;
    config.engine.productName = GAME_NAME;
    config.engine.version = VERSION;
    config.engine.dataFolder =
        display.headless ? HeadlessFolder() : UserFolder("XDG_DATA_HOME", ".local/share");
    config.engine.time = time;
    config.display = display;
    config.contentFolders = {CONTENT_FOLDER, PACKAGE_FOLDER};
    config.artFolder = ART_FOLDER;
    config.registerTypes = ClientApp::RegisterTypes;
    return config;
}

}  // namespace

ClientApp::ClientApp(const engine::DisplayConfig& display, const engine::TimeSource* time)
    : _keyStore(KeyFile(display.headless)),
      _app(Config(display, time)),
      _outside(GetEngine(), OutsideFolder(display.headless)) {
    GetEngine().Provide<platform::IKeyStore>(_keyStore);
    GetEngine().Provide<platform::IHttp>(_http);
    // If the caller controls the time, no step may be shortened.
    if (!time) GetEngine().GetClock().SetLongestStep(LONGEST_STEP);
    if (!engine::LoadScene("main")) throw std::runtime_error("the first scene can't be loaded");
}

void ClientApp::RegisterTypes(engine::TypeRegistry& types) {
    framework::RegisterUi(types);
    framework::RegisterAssets(types);
    constexpr Registration* FOLDERS[] = {
        RegisterAccount,       RegisterAssets,        RegisterBanners,       RegisterBattle,
        RegisterBattlePreview, RegisterBattleScene,   RegisterChat,          RegisterCore,
        RegisterDailyRewards,  RegisterDevelopers,    RegisterEvents,        RegisterFirstPlay,
        RegisterFounding,      RegisterFriends,       RegisterGifts,         RegisterGuild,
        RegisterGuildMembers,  RegisterHeroes,        RegisterHome,          RegisterHud,
        RegisterNotices,       RegisterProfiles,      RegisterRewards,       RegisterSeason,
        RegisterSeasonPass,    RegisterSeasonRanking, RegisterSeasonRewards, RegisterServices,
        RegisterShop,          RegisterStart,         RegisterToasts,        RegisterTraining,
        RegisterTutorial,      RegisterVisual,        RegisterWardrobe};
    for (Registration* const folder : FOLDERS) folder(types);
    game::model::RegisterSettings(types);
}

}  // namespace client
