#include "client/core/PanelsManager.h"
#include "framework/core/Format.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Skins.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

/// Disturbs the start of the game in different ways and at different moments.
class DisturbedStartTest : public GameOnDevice {
protected:
    struct Disturbance {
        const char* what;
        std::function<void()> act;
    };

    DisturbedStartTest() : GameOnDevice(0) {
        Start();
        GameServices::LocalData()->privacyPolicyAccepted.Set(true);
        Until([this] {
            PlayAsGuestWhenAsked();
            return GameServices::LocalData()->HasToken();
        });
    }

    void PlayAsGuestWhenAsked() {
        const std::vector<PanelType> panels = GameServices::GetService<PanelsManager>()->BackStack();
        if (panels.empty() || panels.back() != PanelType::SocialLogin) return;
        try {
            driver->Tap("Content/Guest");
        } catch (const engine::DriverError&) {
            // The button is covered or not shown yet. The next frame may change that.
        }
    }

    void StartWith(const std::string& token) {
        // Forget the last player's settings: after a visit to the home screen, the game no longer offers to
        // play as a guest.
        GameServices::LocalData()->ClearPlayer();
        GameServices::LocalData()->token.Set(token);
        server.ForgetRequests();
        isServerSilent = false;
        // Let a second pass, or the game would wait before it connects again.
        driver->Step(1, 1);
        GameServices::Gameplay()->gameActions.Restart();
    }
    void Pause(bool isPaused) { driver->GetEngine().NotifyPause(isPaused); }

    /// For each disturbance, repeats the start and disturbs it one request later each time, until a start
    /// ends before it is disturbed.
    void DisturbEachMoment(const std::function<void()>& start, const std::function<bool()>& hasEnded) {
        std::size_t starts = 0;
        for (const auto& [what, disturb] : disturbances) {
            bool isOver = false;
            for (std::size_t requests = 0; !isOver; ++requests) {
                // Disturb the start right after the request has arrived, or a moment later, when the response
                // may have arrived, too.
                const int frames = ++starts % 3 == 0 ? 0 : 2;
                SCOPED_TRACE(
                    framework::SafeFormat("{0}, after {1} requests and {2} frames", what, requests, frames));
                start();
                Until([&] {
                    isOver = hasEnded();
                    return isOver || server.Tasks().size() >= requests;
                });
                driver->Step(frames, 0.002f);
                disturb();
                Until(hasEnded, 0.04f);
            }
        }
    }

    const std::vector<Disturbance> disturbances = {
        {"restarted", [] { GameServices::Gameplay()->gameActions.Restart(); }},
        {"paused for a moment",
         [this] {
             Pause(true);
             Pause(false);
         }},
        {"paused for long",
         [this] {
             Pause(true);
             driver->Step(5, 20);
             Pause(false);
         }},
        {"cut off", [this] { server.HangUp(); }},
        {"refused once", [this] { server.OverrideResponse("", {.error = "not now"}); }},
        {"never answered",
         [this] {
             isServerSilent = true;
             server.OverrideResponse("", {.isSilent = true});
         }},
        {"without a server for a while",
         [this] {
             server.GoDown();
             for (int i = 0; i < 30; ++i) driver->Step(1, 0.1f);
             server.ComeBack();
         }},
        {"during a failure of the server, and resumed after it",
         [this] {
             server.RefuseUpgrades(502);
             server.HangUp();
             Until([] { return ValueOf(GameServices::Data()->maintenanceOn) > 0; });
             server.RefuseUpgrades(0);
             Pause(true);
             Pause(false);
         }},
    };
};

TEST_F(DisturbedStartTest, OpensTheHomeScreenWithTheCurrentAccountsData) {
    struct Account {
        std::int64_t id;
        std::string token;
        std::string name;
        /// How many skins the account has. The two accounts differ in this, so a wrong number shows that data
        /// of the other account is left over.
        std::size_t skins;
    };
    std::vector<Account> accounts;
    server.With([&accounts](server::World& world) {
        server::Player& other = world.CreatePlayer();
        world.Join(other.id, server::World::GuildOf(*world.FindPlayer(WREN)));
        world.Change(other, server::Json::Parse(R"({"player":{"name":"Rook"}})"));
        for (const std::int64_t id : {WREN, other.id}) {
            const server::Player& player = *world.FindPlayer(id);
            accounts.push_back({id, player.token, server::Text(server::At(player.own, {"player", "name"})),
                                server::At(player.own, {"player_skins"}).Members().size()});
        }
    });
    DisturbEachMoment(
        [&] {
            std::ranges::reverse(accounts);
            StartWith(accounts[0].token);
        },
        [&] {
            const game::model::Root& data = *GameServices::Data();
            return driver->Sees("PlayerName") && !driver->Sees("Loading") && data.player &&
                   ValueOf(data.player->id) == accounts[0].id && data.skinsInventory &&
                   data.skinsInventory->Value().Count() == accounts[0].skins &&
                   driver->Text("PlayerName") == accounts[0].name;
        });
}

TEST_F(DisturbedStartTest, CreatesANewPlayerAndLogsThemIn) {
    DisturbEachMoment([this] { StartWith(""); },
                      [this] {
                          PlayAsGuestWhenAsked();
                          const std::string token = GameServices::LocalData()->token.Get().value_or("");
                          const auto& player = GameServices::Data()->player;
                          const std::vector<std::string> tasks = server.Tasks();
                          std::int64_t owner = 0;
                          server.With([&](server::World& world) {
                              if (const server::Player* known = world.FindPlayer(token)) owner = known->id;
                          });
                          return owner != 0 && player && ValueOf(player->id) == owner &&
                                 std::ranges::find(tasks, "logged/player/invitationgetlist") != tasks.end();
                      });
}

}  // namespace
}  // namespace client
