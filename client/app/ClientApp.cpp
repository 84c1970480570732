#include "client/app/ClientApp.h"

#include <cstdlib>

#include "client/gallery/GalleryRegistration.h"
#include "engine/data/LoadScene.h"

namespace client {
namespace {

constexpr std::string_view FIRST_SCENE = "gallery";
constexpr float LONGEST_STEP = 1.0f / 3;

std::filesystem::path DataFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "tarnwick";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/tarnwick";
}

engine::AppConfig Config(const engine::DisplayConfig& display, const engine::TimeSource* time) {
    engine::AppConfig config;
    config.engine.version = VERSION;
    // Without a display nobody plays, and a player's files stay as they are.
    config.engine.dataFolder =
        display.headless ? std::filesystem::temp_directory_path() / "tarnwick-headless" : DataFolder();
    config.engine.time = time;
    config.display = display;
    config.contentFolders = {CONTENT_FOLDER};
    config.artFolder = ART_FOLDER;
    config.registerTypes = RegisterGallery;
    return config;
}

}  // namespace

ClientApp::ClientApp(const engine::DisplayConfig& display, const engine::TimeSource* time)
    : _app(Config(display, time)) {
    // Who steers the time means every second of it.
    if (!time) GetEngine().GetClock().SetLongestStep(LONGEST_STEP);
    if (!engine::LoadScene(FIRST_SCENE)) throw std::runtime_error("the first scene can't be opened");
}

}  // namespace client
