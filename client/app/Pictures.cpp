#include "client/app/Pictures.h"

#include "client/app/ClientApp.h"
#include "client/gallery/GalleryPages.h"
#include "client/gallery/GalleryPopup.h"
#include "engine/render/Display.h"

namespace client {
namespace {

constexpr std::pair<int, int> SCREENS[] = {{1080, 2340}, {720, 1280}};

/// Long enough for what moves when a page opens.
void Settle(engine::Engine& engine, engine::ManualTime& time) {
    for (int frame = 0; frame < 30; ++frame) {
        time.Advance(1.0 / 60);
        engine.Step();
    }
}

void SavePage(engine::Engine& engine, const std::filesystem::path& file) {
    std::string error;
    if (!engine::SavePng(engine.Get<engine::Display>().Read(), file, &error)) throw std::runtime_error(error);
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
        }
    }
}

}  // namespace client
