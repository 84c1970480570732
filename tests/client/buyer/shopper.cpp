#include <sys/prctl.h>

#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "client/app/ClientApp.h"
#include "client/app/OutsideServices.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "engine/core/Log.h"
#include "engine/data/LoadScene.h"
#include "game/localdata/LocalDataManager.h"
#include "platform/http/CurlHttp.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/driver/Driver.h"

namespace {

constexpr float FRAME_SECONDS = 0.02f;
constexpr std::chrono::milliseconds FRAME_TIME(1);

/// Taps prices in the shop and the price of the season pass, and closes the popups that show what has been
/// bought.
class Shopper {
public:
    Shopper(engine::Driver& driver, platform::HostStore& store, unsigned seed)
        : _driver(driver), _store(store), _random(seed) {}

    void Act() {
        try {
            if (_driver.Sees("RewardsPopup/Content/Collect"))
                return _driver.Tap("RewardsPopup/Content/Collect");
            const bool isSure = _random() % 5 > 0;
            _store.SetFailure(isSure ? std::nullopt : std::optional(platform::PurchaseFailure::Cancelled));
            if (_driver.Sees("SeasonPassBuy/Window/Content/Price"))
                return _driver.Tap("SeasonPassBuy/Window/Content/Price");
            if (_driver.Sees("SeasonPass/Content/Tiers/Premium/Buy"))
                return _driver.Tap("SeasonPass/Content/Tiers/Premium/Buy");
            if (!_driver.Sees("Panels/Shop")) return _driver.Tap("Bar/MoreGems");
            if (_random() % 3 == 0) return client::PanelsManager::Show(client::PanelType::SeasonPassPanel);
            const auto prices = _driver.FindAll("Gems/Grid/Gems/Price");
            if (!prices.empty()) _driver.Tap(*prices[_random() % prices.size()]);
        } catch (const engine::DriverError&) {
            // The target is covered or missing, for example while the game starts. The next call tries again.
        }
    }

private:
    engine::Driver& _driver;
    platform::HostStore& _store;
    std::mt19937 _random;
};

}  // namespace

/// Usage: shopper FOLDER SEED. Like `buyer`, but taps on the game's own screens.
int main(int argc, char** argv) {
    if (argc != 3) return 2;
    // End together with the test that started this program, because the loop below never ends.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    const std::filesystem::path folder = argv[1];
    const auto seed = static_cast<unsigned>(std::stoul(argv[2]));
    engine::log::SetEcho(false);
    platform::FileKeyStore keys(folder / "key");
    engine::Driver driver({.dataFolder = folder / "data",
                           .productName = "Tarnwick",
                           .registerTypes = client::ClientApp::RegisterTypes,
                           .contentFolders = {folder / "content"}});
    engine::Engine& engine = driver.GetEngine();
    engine.Provide<platform::IKeyStore>(keys);
    platform::CurlHttp http([&engine](std::function<void()> action) { engine.Post(std::move(action)); });
    engine.Provide<platform::IHttp>(http);
    client::OutsideServices outside(engine, folder / "services");
    if (!engine::LoadScene("main")) return 1;
    // Log in with a token that the server doesn't know. It treats such players as its guest.
    auto& settings = *client::GameServices::LocalData();
    settings.privacyPolicyAccepted.Set(true);
    if (!settings.HasToken()) settings.token.Set("guest");

    Shopper shopper(driver, outside.store, seed);
    for (int frame = 0;; ++frame) {
        driver.Step(1, FRAME_SECONDS);
        constexpr int PATIENCE = 15;
        if (seed != 0 && frame % PATIENCE == 0) shopper.Act();
        std::this_thread::sleep_for(FRAME_TIME);
    }
}
