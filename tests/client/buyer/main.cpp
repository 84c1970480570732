#include <sys/prctl.h>

#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "client/core/GameServices.h"
#include "client/core/Registration.h"
#include "client/services/StoreInitializer.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/LoadScene.h"
#include "engine/data/Resources.h"
#include "framework/core/WeakTarget.h"
#include "game/actions/Gameplay.h"
#include "game/model/GameSettings.h"
#include "game/rules/PlayerOffers.h"
#include "platform/keystore/FileKeyStore.h"
#include "platform/store/HostStore.h"

namespace {

using client::GameServices::GetService;
using game::model::GameState;
using game::model::PaymentEventData;

/// The game's time passes much faster than the server's, so that the game soon gives up on responses.
constexpr double FRAME_SECONDS = 0.02;
constexpr std::chrono::milliseconds FRAME_TIME(1);

/// A customer who buys one offer after another, but cancels about one purchase in five.
class Customer final
    : public framework::Listens<game::model::GameStateEventData, game::model::PaymentEventData>,
      public framework::WeakTarget {
public:
    Customer(platform::HostStore& store, unsigned seed) : _store(store), _random(seed) { Listen(this); }

    void Act() {
        // The number of idle frames before the next purchase, so that the server has time to receive the
        // requests of the previous one.
        constexpr int PATIENCE = 30;
        if (_isWaiting || !GetService<framework::IStoreClient>()->GetProduct("gems_100")) _idleFrames = 0;
        if (++_idleFrames < PATIENCE) return;
        _idleFrames = 0;
        constexpr std::array OFFERS = {1, 3, 4};
        const bool isSure = _random() % 5 > 0;
        _store.SetFailure(isSure ? std::nullopt : std::optional(platform::PurchaseFailure::Cancelled));
        auto& offers = client::GameServices::Gameplay()->PlayerOffers();
        GetService<framework::IStoreClient>()->Buy(offers.GetOffer(OFFERS[_random() % OFFERS.size()]), {});
    }

    void OnEvent(const game::model::GameStateEventData& event) override {
        game::Gameplay& play = *client::GameServices::Gameplay();
        if (event.state == GameState::Startup) play.gameActions.Start();
        if (event.state == GameState::CreatePlayer) play.playerActions.CreatePlayer();
    }
    void OnEvent(const PaymentEventData& event) override {
        _isWaiting = event.state == PaymentEventData::StateType::Started;
    }

private:
    platform::HostStore& _store;
    std::mt19937 _random;
    bool _isWaiting = false;
    int _idleFrames = 0;
};

}  // namespace

/// Usage: buyer FOLDER SEED. With seed 0, it buys nothing and only receives what has already been paid for.
int main(int argc, char** argv) {
    if (argc != 3) return 2;
    // End together with the test that started this program, because the loop below never ends.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    const std::filesystem::path folder = argv[1];
    const auto seed = static_cast<unsigned>(std::stoul(argv[2]));
    engine::log::SetEcho(false);
    engine::ManualTime time;
    engine::Engine engine({.dataFolder = folder / "data", .time = &time});
    engine::TypeRegistry types;
    client::RegisterCore(types);
    client::RegisterServices(types);
    game::model::RegisterSettings(types);
    engine::Resources resources(engine, types, {folder / "content", SCENE_FOLDER, CONTENT_FOLDER});
    platform::FileKeyStore keys(folder / "key");
    engine.Provide<platform::IKeyStore>(keys);
    platform::HostStore store(engine, folder / "services",
                              resources.Load<platform::HostStoreSettings>("settings/host_store"));
    if (!engine::LoadScene("buyer")) return 1;
    engine.GetScene().FindFirst<client::StoreInitializer>()->Setup();

    Customer customer(store, seed);
    client::GameServices::Gameplay()->gameActions.Start();
    while (true) {
        time.Advance(FRAME_SECONDS);
        engine.Step();
        if (seed != 0) customer.Act();
        std::this_thread::sleep_for(FRAME_TIME);
    }
}
