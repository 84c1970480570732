#include "client/app/Pictures.h"

#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "client/gallery/GalleryPopup.h"
#include "client/gallery/GalleryScene.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"
#include "framework/ui/CloseWithDelay.h"
#include "framework/ui/TabsViewConstantNoScroll.h"
#include "game/localdata/LocalDataManager.h"

namespace client {
namespace {

struct Screen {
    int width;
    int height;
    /// What a notch and a gesture bar cover.
    engine::Border insets;

    std::string Name() const { return std::to_string(width) + "x" + std::to_string(height); }
};

constexpr Screen SCREENS[] = {{1080, 2340, {.top = 110, .bottom = 70}}, {720, 1280, {}}};
constexpr const char* LANGUAGES[] = {"en", "de"};

constexpr int FRAME_RATE = 60;
constexpr int STRIP_FRAMES = 8;

void Step(engine::Engine& engine, engine::ManualTime& time, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        time.Advance(1.0 / FRAME_RATE);
        engine.Step();
    }
}

/// Long enough for what moves when a page opens.
void Settle(engine::Engine& engine, engine::ManualTime& time) {
    Step(engine, time, FRAME_RATE / 2);
}

void Save(const engine::Pixels& picture, const std::filesystem::path& file) {
    std::string error;
    if (!engine::SavePng(picture, file, &error)) throw std::runtime_error(error);
}

/// Puts the part of the screen that shows the node into the strip.
void CopyFrame(const engine::Pixels& screen, const engine::Node& node, int left, engine::Pixels& strip) {
    const engine::Rect bounds = node.WorldBounds();
    const engine::Vec2 corner = engine::View::Main().ToScreen({bounds.Min().x, bounds.Max().y, 0});
    const int fromX = static_cast<int>(corner.x);
    const int fromY = screen.height - static_cast<int>(corner.y);
    const int width = std::min(strip.width / STRIP_FRAMES, screen.width - fromX);
    for (int y = std::max(0, -fromY); y < std::min(strip.height, screen.height - fromY); ++y)
        for (int x = std::max(0, -fromX); x < width; ++x)
            strip.At(left + x, y) = screen.At(fromX + x, fromY + y);
}

/// Plays the scene and saves moments of it side by side.
void SaveStrip(engine::Engine& engine, engine::ManualTime& time, GalleryScene& scene,
               const std::filesystem::path& file) {
    const engine::Vec2 size = scene.Owner().WorldBounds().size * engine::View::Main().toScreen.x.x;
    const int width = static_cast<int>(size.x);
    engine::Pixels strip(width * STRIP_FRAMES, static_cast<int>(size.y));
    scene.Play();
    const int steps = static_cast<int>(scene.Seconds() * FRAME_RATE / STRIP_FRAMES);
    for (int i = 0; i < STRIP_FRAMES; ++i) {
        Step(engine, time, steps);
        CopyFrame(engine.Get<engine::Display>().Read(), scene.Owner(), i * width, strip);
    }
    Save(strip, file);
}

/// The page and what can open over it.
void SavePage(engine::Engine& engine, engine::ManualTime& time, engine::Node& page,
              const std::filesystem::path& folder, const std::string& ending) {
    const auto save = [&](const std::string& name) {
        Settle(engine, time);
        Save(engine.Get<engine::Display>().Read(), folder / (page.Name() + name + ending));
    };
    save("");
    for (GalleryPopup* popup : page.GetAllInChildren<GalleryPopup>(true)) {
        popup->Open();
        save("-" + popup->Owner().Name());
        popup->Close();
        Settle(engine, time);
    }
    for (framework::CloseWithDelay* message : page.GetAllInChildren<framework::CloseWithDelay>(true)) {
        message->Owner().SetActive(true);
        save("-" + message->Owner().Name());
        message->Owner().SetActive(false);
    }
}

void SaveStrips(engine::Engine& engine, engine::ManualTime& time, engine::Node& page,
                const std::filesystem::path& folder) {
    for (GalleryScene* scene : page.GetAllInChildren<GalleryScene>()) {
        SaveStrip(engine, time, *scene, folder / ("strip-" + scene->Name() + ".png"));
        Settle(engine, time);
    }
}

void SaveScreen(const Screen& screen, const std::filesystem::path& folder) {
    engine::ManualTime time;
    ClientApp app({.width = screen.width, .height = screen.height, .headless = true}, &time, "gallery");
    engine::Engine& engine = app.GetEngine();
    engine.Get<engine::Display>().SetSafeInsets(screen.insets);
    auto* const pages = engine.GetScene().FindFirst<framework::TabsViewConstantNoScroll>();
    if (!pages) throw std::runtime_error("the gallery has no pages");
    for (const char* const language : LANGUAGES) {
        GameServices::LocalData()->preferredLanguage.Set(language);
        for (int i = 0; framework::TabInstance* const tab = pages->GetTabByIndex(i); ++i) {
            pages->SwitchToTab(i);
            SavePage(engine, time, tab->TabRoot(), folder, "-" + screen.Name() + "-" + language + ".png");
            // They look the same everywhere.
            if (&screen == SCREENS && language == LANGUAGES[0])
                SaveStrips(engine, time, tab->TabRoot(), folder);
        }
    }
}

}  // namespace

void SavePictures(const std::filesystem::path& folder) {
    for (const Screen& screen : SCREENS) SaveScreen(screen, folder);
}

}  // namespace client
