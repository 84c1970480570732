#include "client/app/Pictures.h"

#include <algorithm>
#include <chrono>
#include <iostream>
#include <span>
#include <thread>

#include "client/app/ClientApp.h"
#include "client/app/PanelPictures.h"
#include "client/banners/GuildBannerRenderer.h"
#include "client/core/GameServices.h"
#include "client/heroes/HeroAvatarRenderer.h"
#include "engine/render/Display.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "game/localdata/LocalDataManager.h"

namespace client {
namespace {

constexpr const char* LANGUAGES[] = {"en", "de", "pl"};

struct Screen {
    int width;
    int height;
    /// The edges that are covered by a notch and a gesture bar, in pixels.
    engine::Border insets;

    std::string Name() const { return std::to_string(width) + "x" + std::to_string(height); }
};

constexpr Screen SCREENS[] = {{1080, 2340, {.top = 110, .bottom = 70}}, {720, 1280, {}}, {1536, 2048, {}}};

void Save(const engine::Pixels& picture, const std::filesystem::path& file) {
    std::string error;
    if (!engine::SavePng(picture, file, &error)) throw std::runtime_error(error);
}

/// Waits until the pictures that heroes and banners use have been downloaded and have faded in. Gives up on
/// heroes whose parts never arrive.
void WaitForFiles(const RunFrame& runFrame) {
    constexpr int MOST_FRAMES_FOR_HEROES = 1000;
    const auto& files = *GameServices::GetService<framework::AssetsLoader>();
    const auto& banners = *GameServices::GetService<GuildBannerRenderer>();
    const auto& heroes = *GameServices::GetService<HeroAvatarRenderer>();
    for (int frames = 0, quietFrames = 0; quietFrames < 10; ++frames, ++quietFrames) {
        const bool areHeroesComing = heroes.IsDrawing() && frames < MOST_FRAMES_FOR_HEROES;
        if (files.IsLoading() || banners.IsDrawing() || areHeroesComing) quietFrames = 0;
        runFrame(0.04f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

/// Whether `name` is the picture's full name or the type of its panel.
bool IsMeant(const PanelPicture& picture, const std::string& name) {
    return name == engine::EnumName(picture.type) || name == picture.Name();
}

void SaveScreen(const Screen& screen, const std::filesystem::path& folder,
                std::span<const std::string> names) {
    engine::ManualTime time;
    // The server uses today's date, so the game must do so, too.
    time.SetWall(std::chrono::system_clock::now());
    ClientApp app({.width = screen.width, .height = screen.height, .headless = true}, &time);
    // Earlier runs have saved pictures of heroes and banners, whose art may have changed since. This doesn't
    // use RemoveDirectory, which fails if the game removes old pictures at the same time.
    auto& storage = framework::Services::Core()->FileStorage();
    for (const char* const drawn : {HeroAvatarRenderer::FOLDER, GuildBannerRenderer::FOLDER})
        for (const std::string& file : storage.GetAllFilesInDirectory(drawn, false)) storage.RemoveFile(file);
    engine::Engine& engine = app.GetEngine();
    auto& display = engine.Get<engine::Display>();
    display.SetSafeInsets(screen.insets);
    const RunFrame runFrame = [&](float seconds) {
        time.Advance(seconds);
        engine.Step();
    };
    // Start as somebody who has played before. The server that `./play --shots` starts logs in unknown tokens
    // as its guest.
    game::LocalDataManager& settings = *GameServices::LocalData();
    settings.privacyPolicyAccepted.Set(true);
    if (!settings.HasToken()) settings.token.Set("guest");
    // All languages of one picture are saved before the next picture, because the last pictures change data
    // that the earlier ones need.
    for (const PanelPicture& picture : PanelPictures()) {
        const auto isMeant = [&](const std::string& name) { return IsMeant(picture, name); };
        if (!names.empty() && std::ranges::none_of(names, isMeant)) continue;
        std::cout << picture.Name() << " " << screen.Name() << std::endl;
        for (const char* const language : LANGUAGES) {
            GoHome(runFrame);
            settings.preferredLanguage.Set(language);
            Open(picture, runFrame);
            if (picture.type != PanelType::Loading) WaitForFiles(runFrame);
            Save(display.Read(), folder / (picture.Name() + "-" + screen.Name() + "-" + language + ".png"));
        }
    }
}

}  // namespace

void SavePictures(const std::filesystem::path& folder, const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        const auto isMeant = [&](const PanelPicture& picture) { return IsMeant(picture, name); };
        if (std::ranges::none_of(PanelPictures(), isMeant))
            throw std::runtime_error("there is no picture of " + name);
    }
    for (const Screen& screen : SCREENS) SaveScreen(screen, folder, names);
}

}  // namespace client
