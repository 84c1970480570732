// Measures how long the main thread works in a frame with many heroes: while forty of them run and a list of
// two hundred pictures scrolls (no more than 4 ms), and while the pictures are made (no frame above 8 ms).

#include <cstdio>

#include "bench/Timing.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/HeroRenderer.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/core/Log.h"
#include "engine/stage/Camera.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

constexpr int FIGURES = 40;
constexpr int ROWS = 40;
/// The frames of a round, which scrolls down the list and up again. A frame's time is its median over all
/// rounds.
constexpr int FRAMES = 400;
constexpr int ROUNDS = 5;

constexpr const char* ROW = R"({
  "rect": {"size": [600, 130]}, "LayoutElement": {"height": 130},
  "children": [
    {"template": "widgets/hero_avatar", "rect": {"anchor": "topLeft", "position": [0, 0]}},
    {"template": "widgets/hero_avatar", "rect": {"anchor": "topLeft", "position": [120, 0]}},
    {"template": "widgets/hero_avatar", "rect": {"anchor": "topLeft", "position": [240, 0]}},
    {"template": "widgets/hero_avatar", "rect": {"anchor": "topLeft", "position": [360, 0]}},
    {"template": "widgets/hero_avatar", "rect": {"anchor": "topLeft", "position": [480, 0]}}
  ]
})";

class HeroFrames : public GameOnDevice {
protected:
    HeroFrames() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        screen = {1080, 2340};
        Write("bench/row.json", ROW);
        server.With([this](server::World& world) {
            for (std::int64_t id = 1001; _players.size() < 60; ++id)
                if (!world.Profile(id).IsNull()) _players.push_back(id);
        });
    }

    /// Starts the game and hides its first screen, which shouldn't be measured. The game's services keep
    /// running.
    void Open() {
        Start();
        Until([this] { return driver->Sees("TopBar"); });
        driver->Find("Canvas").SetActive(false);
    }

    engine::Node& Add(const char* name, engine::Node* parent) {
        return engine::Instantiate(driver->Get<engine::Resources>().Load<engine::Template>(name)->Root(),
                                   parent);
    }

    void AddFigures() {
        driver->GetScene().Create("Camera").Add<engine::Camera>();
        auto& looks = *GameServices::GetService<HeroLooks>();
        for (int i = 0; i < FIGURES; ++i) {
            engine::Node& node = Add("widgets/hero", nullptr);
            node.SetLocalPosition(
                {-270.0f + 60.0f * static_cast<float>(i % 10), 100.0f * static_cast<float>(i / 10), 0});
            node.SetLocalScale(0.35f);
            _figures.push_back(node.Get<HeroRenderer>());
            const std::int64_t id = _players[static_cast<std::size_t>(i)];
            _figures.back()->Setup(looks.GetSkin(id), looks.GetMount(id, GameServices::GetCurrentTimestamp()),
                                   id);
        }
        Until([this] { return std::ranges::none_of(_figures, &HeroRenderer::IsLoading); });
        for (HeroRenderer* const figure : _figures) figure->Run(true);
    }

    void AddPictures() {
        engine::Node& sheet = driver->GetScene().Create("Sheet");
        sheet.Add<engine::Canvas>();
        _list = &Add("widgets/list", &sheet);
        std::size_t next = 0;
        for (int i = 0; i < ROWS; ++i)
            for (HeroAvatar* const hero :
                 Add("bench/row", _list->Find("Content")).GetAllInChildren<HeroAvatar>())
                hero->Setup(_players[next++ % _players.size()], "Somebody");
    }

    bool AreAllShown() const {
        const auto isShown = [](const HeroImage* hero) {
            return hero->Owner().Get<engine::Image>()->IsEnabled();
        };
        return std::ranges::all_of(_list->GetAllInChildren<HeroImage>(), isShown);
    }

    /// Runs a frame and returns how long the main thread worked. Leaves out the drawing itself, which
    /// graphics devices do at the same time.
    double StepTime() {
        const double start = CpuMilliseconds();
        driver->Step();
        const double time = CpuMilliseconds() - start;
        auto& display = driver->Get<engine::Display>();
        for (const engine::TexturePtr& target :
             {driver->Find<engine::Camera>("Portraits/Camera").Target(), {}}) {
            display.SetTarget(target);
            display.Finish();
        }
        return time;
    }

    static void Report(const char* what, const std::vector<double>& frames) {
        std::printf("%-36s worst frame %6.3f ms, median %6.3f ms\n", what, std::ranges::max(frames),
                    Median(frames));
    }

    std::vector<std::int64_t> _players;
    std::vector<HeroRenderer*> _figures;
    engine::Node* _list = nullptr;
};

TEST_F(HeroFrames, MeasuresMovingHeroesAndPictures) {
    engine::log::SetEcho(false);
    Open();
    AddPictures();
    std::vector<double> frames;
    while (!AreAllShown()) {
        frames.push_back(StepTime());
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    frames.erase(frames.begin());
    Report("while pictures are made", frames);

    AddFigures();
    auto& scroll = *_list->Get<engine::ScrollRect>();
    std::vector<std::vector<double>> times(FRAMES);
    for (int round = 0; round < ROUNDS; ++round)
        for (int i = 0; i < FRAMES; ++i) {
            scroll.SetNormalizedPosition(1, std::abs(2.0f * static_cast<float>(i) / FRAMES - 1));
            times[static_cast<std::size_t>(i)].push_back(StepTime());
        }
    frames.clear();
    for (std::vector<double>& frame : times) frames.push_back(Median(std::move(frame)));
    Report("40 figures run, 200 pictures scroll", frames);
    driver->SavePicture(std::filesystem::path(testing::TempDir()) / "hero-frames.png");
}

}  // namespace
}  // namespace client
