#include "client/app/Pictures.h"

#include "client/app/ClientApp.h"
#include "client/gallery/GalleryPages.h"
#include "client/gallery/GalleryPopup.h"
#include "client/gallery/GalleryScene.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace client {
namespace {

constexpr std::pair<int, int> SCREENS[] = {{1080, 2340}, {720, 1280}};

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

void SavePage(engine::Engine& engine, const std::filesystem::path& file) {
    Save(engine.Get<engine::Display>().Read(), file);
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

}  // namespace

void SavePictures(const std::filesystem::path& folder) {
    for (const auto& [width, height] : SCREENS) {
        engine::ManualTime time;
        ClientApp app({.width = width, .height = height, .headless = true}, &time);
        engine::Engine& engine = app.GetEngine();
        const std::string size = std::to_string(width) + "x" + std::to_string(height);
        auto* pages = engine.GetScene().FindFirst<GalleryPages>();
        if (!pages) throw std::runtime_error("the first scene has no pages");
        for (int i = 0; i < pages->Count(); ++i) {
            pages->Show(i);
            Settle(engine, time);
            const std::string name = pages->Page(i).Name();
            SavePage(engine, folder / (name + "-" + size + ".png"));
            for (GalleryPopup* popup : pages->Page(i).GetAllInChildren<GalleryPopup>(true)) {
                popup->Open();
                Settle(engine, time);
                SavePage(engine, folder / (name + "-" + popup->Owner().Name() + "-" + size + ".png"));
                popup->Close();
            }
            // They look the same on every screen.
            if (width != SCREENS[0].first) continue;
            for (GalleryScene* scene : pages->Page(i).GetAllInChildren<GalleryScene>()) {
                SaveStrip(engine, time, *scene, folder / ("strip-" + scene->Name() + ".png"));
                Settle(engine, time);
            }
        }
    }
}

}  // namespace client
