// Measures how long the main thread works in the frames in which pictures are downloaded, loaded and shown.
// No frame may take more than 8 ms.

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "bench/Timing.h"
#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Log.h"
#include "engine/data/LoadScene.h"
#include "engine/render/Pixels.h"
#include "framework/assets/AssetImage.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/Crypto.h"
#include "platform/http/CurlHttp.h"
#include "platform/keystore/FileKeyStore.h"
#include "server/GameServer.h"
#include "server/SampleWorld.h"
#include "tests/driver/Driver.h"

namespace client {
namespace {

using framework::AssetHandlePtr;

// The id of the guest whom the server is set up with in Game's constructor.
constexpr std::int64_t WREN = 1001;
constexpr int ROUNDS = 2;
// The first 250 entries of `ids` are small pictures and the last 5 are large ones. Run picks them
// with first(PICTURES) and last(LARGE_PICTURES), so the sample part must offer at least 255
// pictures.
constexpr std::size_t PICTURES = 250;
constexpr std::size_t LARGE_PICTURES = 5;
constexpr int SIDE = 256;
constexpr int LARGE_SIDE = 1024;

/// Draws a picture without plain areas, so that there is something to decode everywhere.
engine::Pixels Draw(int side, int seed) {
    engine::Pixels pixels(side, side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // The cast keeps the lowest eight bits, so tones start again at 0 after 255. With x =
            // 100, y = 200 and seed 3, tone(3, 5) is 1300 / 8 + 3 = 165; with x = y = 1023 and
            // seed 0 it is 1023, which becomes 255. The seeds run from 0 to 254, so pictures of
            // the same size differ.
            const auto tone = [&](int a, int b) {
                return static_cast<std::uint8_t>((x * a + y * b) / 8 + seed);
            };
            pixels.At(x, y) = {tone(3, 5), tone(7, 1), static_cast<std::uint8_t>(x * y / 64), 255};
        }
    return pixels;
}

/// A server that offers pictures for download, and the game on a device of its own.
class Game {
public:
    // The order counts: the server must exist before its addresses can go into the settings, and
    // the settings and pictures must be in place before Start runs the game.
    explicit Game(const std::filesystem::path& folder)
        : _folder(folder), _server({.world = {.seed = 7, .files = folder / "offered", .guest = WREN}}) {
        const std::string addresses =
            R"({"webService": ")" + _server.WebSocketUrl() + R"(", "http": ")" + _server.HttpUrl() + R"("})";
        Write("settings/game.json",
              R"({"asset": "GameSettings", "urlProd": )" + addresses + R"(, "urlDev": )" + addresses + "}");
        Write("bundles_included.json", "[]");
        OfferPictures();
        Start();
    }

    framework::AssetsLoader& Loader() { return *GameServices::GetService<framework::AssetsLoader>(); }
    engine::Engine& GetEngine() { return _driver->GetEngine(); }

    /// Runs frames until `isDone`, and returns how long the main thread worked in each. `act` is part of the
    /// first frame.
    std::vector<double> Frames(const std::function<void()>& act, const std::function<bool()>& isDone) {
        std::vector<double> frames;
        // The sleep gives other threads time to work and isn't measured. Nothing else ends the
        // loop, so `isDone` must become true at some point. It is asked after a step, so the
        // result has at least one entry, which Report and Median need.
        do {
            const double start = CpuMilliseconds();
            if (frames.empty()) act();
            _driver->Step();
            frames.push_back(CpuMilliseconds() - start);
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
        } while (!isDone());
        return frames;
    }

    std::vector<std::uint64_t> ids;
    /// The PNG file of each picture in `ids`.
    std::vector<std::string> pngs;

private:
    void Write(const std::filesystem::path& path, std::string_view text) const {
        std::filesystem::create_directories((_folder / "content" / path).parent_path());
        std::ofstream(_folder / "content" / path, std::ios::binary) << text;
    }

    void OfferPictures() {
        std::filesystem::create_directories(_folder / "offered/100");
        const engine::Json all = server::SamplePart("pictures", 0);
        for (const auto& [name, id] : all.Members()) {
            if (ids.size() == PICTURES + LARGE_PICTURES) break;
            const int side = ids.size() < PICTURES ? SIDE : LARGE_SIDE;
            // The number of pictures so far is the seed. `pngs` and `ids` both grow by one in each
            // pass, so the same index means the same picture in both.
            const std::vector<std::byte> png = engine::EncodePng(Draw(side, static_cast<int>(ids.size())));
            pngs.emplace_back(reinterpret_cast<const char*>(png.data()), png.size());
            ids.push_back(id.AsInteger<std::uint64_t>().value());
            const std::string file = name + "_" + framework::Crypto::GenerateMd5(pngs.back()) + ".png";
            std::ofstream(_folder / "offered/100" / file, std::ios::binary) << pngs.back();
        }
    }

    void Start() {
        _driver.emplace(engine::Driver::Config{.dataFolder = _folder / "data",
                                               .registerTypes = ClientApp::RegisterTypes,
                                               .contentFolders = {_folder / "content"}});
        engine::Engine& engine = GetEngine();
        // The services are provided before the scene is loaded, so that they are there when its
        // components start.
        engine.Provide<platform::IKeyStore>(_keys);
        _http.emplace([&engine](std::function<void()> action) { engine.Post(std::move(action)); });
        engine.Provide<platform::IHttp>(*_http);
        engine::LoadScene("main");
        // Frames serves as a way to wait here, and its times are dropped.
        Frames([] {}, [this] { return _driver->Sees("PlayerName"); });
    }

    const std::filesystem::path _folder;
    platform::FileKeyStore _keys{_folder / "key"};
    // Members are destroyed in reverse order: first `_http`, whose callback refers to the driver's
    // engine, then the driver, and the server after both.
    server::GameServer _server;
    std::optional<engine::Driver> _driver;
    std::optional<platform::CurlHttp> _http;
};

double Sum(const std::vector<double>& values) {
    double sum = 0;
    for (const double value : values) sum += value;
    return sum;
}

/// Prints the frame times, and the total work beyond `idle`, the time of a frame in which nothing happens.
void Report(const char* what, const std::vector<double>& frames, double idle) {
    // If 40 frames took 60 ms and an idle one takes 0.5 ms, the extra work is 60 - 40 * 0.5 = 40
    // ms.
    const double extra = Sum(frames) - idle * static_cast<double>(frames.size());
    std::printf("%-36s %4zu frames, worst %6.3f ms, median %6.3f ms, %7.2f ms in total beyond idle frames\n",
                what, frames.size(), *std::ranges::max_element(frames), Median(frames), extra);
}

void LookUp(Game& game) {
    constexpr int LOOK_UPS = 2000;
    int found = 0;
    // This is elapsed time, not processor time as in the other measurements. The 2000 look-ups go
    // through the 255 ids seven times and then take the first 215 once more.
    const double time = Milliseconds([&] {
        for (std::size_t i = 0; i < LOOK_UPS; ++i)
            found += game.Loader().HasAsset(game.ids[i % game.ids.size()]);
    });
    std::printf("%d ids looked up: %.3f ms\n", found, time);
}

/// Loads all pictures at once, and releases them when all have been loaded. Only the loading is measured.
std::vector<double> LoadAndRelease(Game& game, std::span<const std::uint64_t> ids) {
    std::vector<AssetHandlePtr> handles;
    // The requests are part of the first frame, so their cost is measured, too. `handles` is
    // already filled when the second function first looks at it.
    auto frames = game.Frames(
        [&] {
            for (const std::uint64_t id : ids) handles.push_back(game.Loader().LoadAssetAsync(id));
        },
        [&] {
            return std::ranges::all_of(handles, [](const auto& handle) { return handle->IsCompleted(); });
        });
    for (const AssetHandlePtr& handle : handles) {
        // A handle can be completed without a sprite. Stopping here keeps failed loads from
        // passing as quick ones.
        if (!handle->HasAsset<engine::Sprite>()) std::abort();
        handle->Release();
    }
    return frames;
}

/// Downloads large pictures and shows each as soon as it has arrived.
std::vector<double> ShowDownloads(Game& game, std::span<const std::uint64_t> ids) {
    std::vector<framework::AssetImage*> images;
    engine::Node& canvas = game.GetEngine().GetScene().FindFirst<engine::Canvas>()->Owner();
    // The nodes are built before Frames starts, so the measurement covers the loading and showing
    // but not the building.
    for (std::size_t i = 0; i < ids.size(); ++i) {
        engine::Node& node = canvas.AddChild("Picture");
        node.SetSize({300, 300});
        images.push_back(&node.Add<framework::AssetImage>());
    }
    return game.Frames(
        [&] {
            for (std::size_t i = 0; i < ids.size(); ++i) images[i]->LoadAssetAsync(ids[i]);
        },
        [&] {
            return std::ranges::all_of(images,
                                       [](const auto* image) { return image->GetSprite() != nullptr; });
        });
}

void Run(const std::filesystem::path& folder) {
    Game game(folder);
    // The count reaches 0 in the hundredth frame, so `idle` is the median of 100 frames.
    int left = 100;
    const double idle = Median(game.Frames([] {}, [&] { return --left == 0; }));
    std::printf("a frame in which nothing happens: %.3f ms\n", idle);

    LookUp(game);
    const std::span<const std::uint64_t> all = game.ids;
    // This must be the first pass over the small pictures: the data folder is new, so they have
    // yet to be downloaded. The rounds below request the same ids again.
    Report("250 pictures downloaded", LoadAndRelease(game, all.first(PICTURES)), idle);
    std::vector<double> frames;
    for (int round = 0; round < ROUNDS; ++round)
        std::ranges::copy(LoadAndRelease(game, all.first(PICTURES)), std::back_inserter(frames));
    Report("500 pictures loaded and released", frames, idle);
    // Decodes the same 2 * 250 pictures from memory on this thread, as a yardstick for the line
    // above.
    const double start = CpuMilliseconds();
    for (int round = 0; round < ROUNDS; ++round)
        for (std::size_t i = 0; i < PICTURES; ++i)
            if (!engine::DecodePicture(std::as_bytes(std::span(game.pngs[i])))) std::abort();
    std::printf("%-36s %7.2f ms\n", "the same, decoded by the main thread", CpuMilliseconds() - start);
    // Until now the large pictures have been looked up but not requested, so this call has to
    // download them.
    Report("five large downloads shown at once", ShowDownloads(game, all.last(LARGE_PICTURES)), idle);
}

}  // namespace
}  // namespace client

int main() {
    // The process id keeps two runs at the same time out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("bench-assets-" + std::to_string(getpid()));
    engine::log::SetEcho(false);
    client::Run(folder);
    // The game and its server ended with Run, so nothing of theirs uses the folder any more.
    std::filesystem::remove_all(folder);
}
