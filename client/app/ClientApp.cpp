#include "client/app/ClientApp.h"

#include <cstdlib>

#include "client/account/AccountRegistration.h"
#include "client/assets/AssetsRegistration.h"
#include "client/banners/BannersRegistration.h"
#include "client/battle/BattleRegistration.h"
#include "client/chat/ChatRegistration.h"
#include "client/core/CoreRegistration.h"
#include "client/developers/DevelopersRegistration.h"
#include "client/events/EventsRegistration.h"
#include "client/firstplay/FirstPlayRegistration.h"
#include "client/friends/FriendsRegistration.h"
#include "client/gifts/GiftsRegistration.h"
#include "client/guild/GuildRegistration.h"
#include "client/heroes/HeroesRegistration.h"
#include "client/home/HomeRegistration.h"
#include "client/hud/HudRegistration.h"
#include "client/notices/NoticesRegistration.h"
#include "client/profiles/ProfilesRegistration.h"
#include "client/rewards/RewardsRegistration.h"
#include "client/season/SeasonRegistration.h"
#include "client/season/pass/SeasonPassRegistration.h"
#include "client/season/ranking/SeasonRankingRegistration.h"
#include "client/season/rewards/SeasonRewardsRegistration.h"
#include "client/services/ServicesRegistration.h"
#include "client/shop/ShopRegistration.h"
#include "client/shop/daily/DailyRewardsRegistration.h"
#include "client/start/StartRegistration.h"
#include "client/toasts/ToastsRegistration.h"
#include "client/training/TrainingRegistration.h"
#include "client/tutorial/TutorialRegistration.h"
#include "client/visual/VisualRegistration.h"
#include "client/wardrobe/WardrobeRegistration.h"
#include "engine/data/LoadScene.h"
#include "framework/assets/AssetsRegistration.h"
#include "framework/ui/UiRegistration.h"
#include "game/model/GameSettings.h"

namespace client {
namespace {

constexpr float LONGEST_STEP = 1.0f / 3;

/// The variants of the game share no files: their pictures differ under the same names.
const std::string FOLDER = std::string_view(GAME_NAME) == "Tarnwick" ? "tarnwick" : "the-drovik";

/// Where the user's system keeps files of one kind.
std::filesystem::path UserFolder(const char* variable, const char* usualPlace) {
    if (const char* folder = std::getenv(variable); folder && *folder)
        return std::filesystem::path(folder) / FOLDER;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / usualPlace / FOLDER;
}

/// Without a display nobody plays, and a player's files stay as they are.
std::filesystem::path HeadlessFolder() {
    return std::filesystem::temp_directory_path() / (FOLDER + "-headless");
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
    // Who steers the time means every second of it.
    if (!time) GetEngine().GetClock().SetLongestStep(LONGEST_STEP);
    if (!engine::LoadScene("main")) throw std::runtime_error("the first scene can't be opened");
}

void ClientApp::RegisterTypes(engine::TypeRegistry& types) {
    framework::RegisterUi(types);
    framework::RegisterAssets(types);
    RegisterCore(types);
    RegisterServices(types);
    RegisterAssets(types);
    RegisterShop(types);
    RegisterDailyRewards(types);
    RegisterSeason(types);
    RegisterSeasonRanking(types);
    RegisterSeasonPass(types);
    RegisterSeasonRewards(types);
    RegisterTraining(types);
    RegisterTutorial(types);
    RegisterFirstPlay(types);
    RegisterBanners(types);
    RegisterHeroes(types);
    RegisterVisual(types);
    RegisterNotices(types);
    RegisterRewards(types);
    RegisterHud(types);
    RegisterToasts(types);
    RegisterStart(types);
    RegisterAccount(types);
    RegisterProfiles(types);
    RegisterGuild(types);
    RegisterBattle(types);
    RegisterEvents(types);
    RegisterFriends(types);
    RegisterGifts(types);
    RegisterChat(types);
    RegisterHome(types);
    RegisterWardrobe(types);
    RegisterDevelopers(types);
    game::model::RegisterSettings(types);
}

}  // namespace client
