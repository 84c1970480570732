/*
 * Runs the whole game inside a test, against a server in the same process. The constructor writes
 * settings that lead the game to this server, and Start builds the engine, its services and the
 * scene, in that order. Tests then advance the game frame by frame through the waiting helpers,
 * which all rely on Until, while KeepPace runs before the frames and slows the game when the
 * server needs real time. Game time and real time are separate here: steps count in game time, but
 * the server and the time limit use real time.
 */
#include "tests/client/GameOnDevice.h"

#include <chrono>
#include <fstream>
#include <thread>

#include "client/app/ClientApp.h"
#include "client/core/GameServices.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "engine/data/LoadScene.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/SentRequests.h"
#include "tests/server/ResponseStyle.h"

namespace client {

GameOnDevice::GameOnDevice(std::int64_t guest, const std::filesystem::path& downloads)
    : GameOnDevice({.seed = 3, .files = downloads, .guest = guest}) {}

GameOnDevice::GameOnDevice(server::World::Settings world, std::uint32_t seed)
    : server({.world = std::move(world), .responseStyle = tests::ChooseResponseStyle(seed)}) {
    // The server is a member and already exists here, so its addresses are known.
    const std::string addresses =
        R"({"webService": ")" + server.WebSocketUrl() + R"(", "http": ")" + server.HttpUrl() + R"("})";
    // Both entries get the same addresses, so the game reaches this server whichever of them it
    // uses.
    Write("settings/game.json",
          R"({"asset": "GameSettings", "urlProd": )" + addresses + R"(, "urlDev": )" + addresses + "}");
}

// Without this call, the members would be destroyed in reverse order of declaration: the outside
// services before the driver, which holds the scene that may still use them.
GameOnDevice::~GameOnDevice() {
    Stop();
}

void GameOnDevice::Write(const std::filesystem::path& path, std::string_view text) const {
    // std::ofstream doesn't create missing folders. The temporary stream closes at the end of its
    // statement, so the file is complete when Write returns.
    std::filesystem::create_directories((folder.path / path).parent_path());
    std::ofstream(folder.path / path, std::ios::binary) << text;
}

void GameOnDevice::Start() {
    Stop();
    driver.emplace(engine::Driver::Config{.width = screen.x,
                                          .height = screen.y,
                                          .dataFolder = folder.path / "data",
                                          .productName = productName,
                                          .registerTypes = ClientApp::RegisterTypes,
                                          .contentFolders = {folder.path},
                                          .beforeFrame = [this](float seconds) { KeepPace(seconds); }});
    engine::Engine& engine = driver->GetEngine();
    // The key file and the data folder lie in the test's own folder, which outlives a restart.
    // That is how a second Start finds what the first one stored.
    keys.emplace(folder.path / "key");
    engine.Provide<platform::IKeyStore>(*keys);
    // Hands the actions to the engine's queue through Post. The lambda keeps a reference to the
    // engine, so Stop must reset http before the driver.
    http.emplace([&engine](std::function<void()> action) { engine.Post(std::move(action)); });
    engine.Provide<platform::IHttp>(*http);
    system.emplace(engine);
    outside.emplace(engine, folder.path / "services");
    // The services have to be in place before the scene is loaded, because its objects may ask for
    // them from then on.
    engine::LoadScene("main");
    // After a restart the stored token is still there, so a login made by the test isn't replaced.
    if (!GameServices::LocalData()->HasToken()) LogInGuest();
}

void GameOnDevice::Stop() {
    // Destroy the scene first, because the game may use the outside services until then.
    if (driver) driver->GetScene().DestroyAll();
    outside.reset();
    http.reset();
    system.reset();
    // The driver goes last because the objects above were built with its engine. Calling Stop
    // twice, or before Start, does nothing, since all of these are then empty.
    driver.reset();
}

void GameOnDevice::LogInGuest() {
    server.With([](server::World& world) {
        // If no player is found, the stored settings stay untouched.
        if (const server::Player* const guest = world.FindPlayer("")) LogIn(world, *guest);
    });
}

void GameOnDevice::LogIn(const server::World& world, const server::Player& player) {
    game::LocalDataManager& settings = *GameServices::LocalData();
    settings.privacyPolicyAccepted.Set(true);
    settings.token.Set(player.token);
    const auto season = server::Number(server::At(world.Common(), {"season", "no"}));
    settings.seasonInfoShown.Set(static_cast<std::int32_t>(season));
    settings.seenSeasonEventPopups.Modify([&world](auto& seen) {
        for (const auto& [id, battle] : server::At(world.Common(), {"battle_log"}).Members())
            if (server::IsBossEvent(battle)) seen.push_back(server::Number(id));
    });
}

void GameOnDevice::Until(const std::function<bool()>& condition, float stepSeconds, Where where,
                         std::string_view awaited) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    // The condition is checked before the clock. If it already holds, no frame runs, and if the
    // last frame fulfils it, the wait succeeds even when the minute is over.
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end)
            GiveUp(where, "gave up waiting for " + std::string(awaited));
        driver->Step(1, stepSeconds);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void GameOnDevice::UntilAnswered(Where where) {
    // Wait for one more frame after the server has sent everything. Only then is the data in the state tree.
    bool isSending = false;
    // Each check remembers the state for the next one. If the server is sending at the first check
    // and done at the second, wasSending is still true at the second, so the third is the earliest
    // that can succeed. The exchange has its own statement so that no short-circuit can skip it.
    const auto isAnswered = [&] {
        const bool wasSending = std::exchange(isSending, server.HasUnfinishedResponse());
        return GameServices::Gameplay()->RequestsInProgressCount() == 0 && !wasSending && !isSending;
    };
    Until(isAnswered, where, "the server's responses");
}

void GameOnDevice::UntilSeen(std::string_view target, Where where) {
    Until([&] { return driver->Sees(target); }, where, target);
}

void GameOnDevice::WaitFor(std::string_view target, Where where) {
    UntilSeen(target, where);
    UntilUsable(where);
}

void GameOnDevice::WaitFor(PanelType panel, Where where) {
    Until([panel] { return PanelsManager::GetShowedPanel<GamePanel>(panel); }, where,
          engine::EnumName(panel));
    UntilUsable(where);
}

void GameOnDevice::Settle(Where where) {
    // The game must be quiet for more than this many steps. Fewer aren't enough for tests that lose the
    // connection.
    constexpr int QUIET_STEPS = 16;
    int quiet = 0;
    // One busy check sets the count back to 0. The first check comes before any frame, so the 17
    // quiet checks in a row span at least 16 frames of 0.05 s, or 0.8 s of game time.
    Until([&] { return (quiet = IsBusy() ? 0 : quiet + 1) > QUIET_STEPS; }, 0.05f, where,
          "the game to come to rest");
}

bool GameOnDevice::IsBusy() {
    return GameServices::Gameplay()->RequestsInProgressCount() > 0 || server.HasUnfinishedResponse() ||
           PanelsManager::GetShowedPanel<GamePanel>(PanelType::Loading) ||
           GameServices::GetService<PanelsManager>()->IsLoadingPanel() ||
           !driver->FindAll("ReloadInfo/Cover").empty();
}

void GameOnDevice::WaitSlowly(float seconds) {
    // Time is rounded up to whole frames, and zero seconds run none. Unlike Until, this can't fail
    // the test.
    for (float passed = 0; passed < seconds; passed += engine::Driver::FRAME_SECONDS) {
        driver->Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

void GameOnDevice::Happen(std::string_view what, std::int64_t number) {
    // Wren must exist in the server's world, as the pointer is used unchecked. The same holds for
    // ChangePlayer and ValueOnServer.
    server.With([=](server::World& world) { world.Happen(what, *world.FindPlayer(WREN), number); });
}

void GameOnDevice::ChangePlayer(std::string_view update) {
    server.With([update](server::World& world) {
        world.Change(*world.FindPlayer(WREN), server::Json::Parse(std::string(update)));
    });
}

void GameOnDevice::SendAgain(std::string_view key) {
    // At takes the value out from under its key, and Nested wraps it in the same key again, so
    // that the update has the shape of the full data.
    SimulateUpdate(server::Nested({key}, server::At(GameServices::Data()->Write(), {key})).Write());
}

server::Json GameOnDevice::ValueOnServer(server::Path path) {
    server::Json value;
    server.With([&](server::World& world) { value = server::At(world.FindPlayer(WREN)->own, path); });
    return value;
}

std::size_t GameOnDevice::Sent(std::string_view task) const {
    return SentRequests(server, task).size();
}

void GameOnDevice::LeaveGameBriefly() {
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    driver->GetEngine().NotifyPause(false);
}

void GameOnDevice::UntilReloaded(Where where) {
    // Step first, because the reload only begins a moment after its cause, such as a sign-in.
    driver->Step(2);
    Until([this] { return driver->FindAll("ReloadInfo/Cover").empty(); }, where, "the end of the reload");
}

void GameOnDevice::EnterHome(Where where) {
    // GoHome reports trouble as an exception. Passing its text to GiveUp makes the failure name
    // the test's line and saves a picture.
    try {
        GoHome([this](float seconds) { driver->Step(1, seconds); });
    } catch (const std::runtime_error& failure) {
        GiveUp(where, failure.what());
    }
}

void GameOnDevice::GiveUp(const Where& where, const std::string& why) {
    driver->SaveLastPicture(where);
    // Report the failure before throwing, while the test's SCOPED_TRACEs still apply. The exception's type
    // tells GoogleTest that the failure has been reported.
    const int line = static_cast<int>(where.line());
    // GTEST_FAIL_AT contains a return statement. Inside the lambda it only leaves the lambda, so
    // the throw below is still reached.
    const auto report = [&] { GTEST_FAIL_AT(where.file_name(), line) << why; };
    report();
    throw testing::AssertionException(
        {testing::TestPartResult::kFatalFailure, where.file_name(), line, why.c_str()});
}

void GameOnDevice::UntilUsable(const Where& where) {
    driver->Wait(0.6f);
    UntilReloaded(where);
}

void GameOnDevice::KeepPace(float seconds) {
    constexpr float USUAL_WAIT = 3.5f;
    constexpr std::chrono::milliseconds SHORT_SLEEP(10);
    const auto* const game = GameServices::Gameplay();
    // The time adds up only while requests are in progress, and one frame without any sets it to
    // 0. With frames of 0.5 s, seven make exactly 3.5, which isn't late yet, and the eighth is.
    // There may be no game yet, hence the null check.
    _waitingSeconds = game && game->RequestsInProgressCount() > 0 ? _waitingSeconds + seconds : 0;
    const auto* const panels = GameServices::GetService<PanelsManager>();
    // How long the game may run while the server is sending the two parts of a response, in game time. After
    // that, stop the game until both have been sent: once it has the first part, the status, it usually waits
    // only a second of its own time for the data.
    constexpr float USUAL_PAUSE = 0.1f;
    _sendingSeconds = server.HasUnfinishedResponse() ? _sendingSeconds + seconds : 0;
    // With frames of 0.05 s, the sum is 0.1 at the second frame, which is still allowed, and the
    // third frame is held here. The server must be asked again on each pass, because the sum
    // doesn't change in the loop.
    while (_sendingSeconds > USUAL_PAUSE && server.HasUnfinishedResponse())
        std::this_thread::sleep_for(SHORT_SLEEP);
    // Loading a panel takes real time, as the server's responses do, so slow the game down meanwhile.
    const bool isWaiting =
        (_waitingSeconds > USUAL_WAIT && !isServerSilent) || (panels && panels->IsLoadingPanel());
    if (isWaiting && std::chrono::duration<float>(seconds) > SHORT_SLEEP)
        std::this_thread::sleep_for(SHORT_SLEEP);
}

}  // namespace client
