#pragma once

#include "framework/core/IEventListener.h"
#include "framework/core/ILogger.h"
#include "framework/core/WeakTarget.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/GameDataWarehouse.h"
#include "game/network/AnalyticsParameters.h"
#include "game/network/GameNetworkClient.h"
#include "game/rules/BattleDataHandler.h"
#include "game/rules/DeepLinks.h"
#include "game/rules/GiftsInventory.h"
#include "game/rules/PlayerChests.h"
#include "game/rules/PlayerInventory.h"
#include "game/rules/PlayerOffers.h"
#include "game/rules/PlayerSeasonPass.h"

namespace framework {
class ServiceLocator;
}

namespace game {

namespace model {
class ForceInit;
struct GameStateEventData;
struct PlayerLoggedInEventData;
}  // namespace model

/// The game without its pictures: owns all of its parts, and restores connection and data after a pause, a
/// failure or when the server says so. `GameStateEventData` tells what it is doing.
class Game final : public framework::IEventListener<model::PlayerLoggedInEventData>,
                   public framework::IEventListener<model::ForceInit>,
                   public framework::WeakTarget {
public:
    explicit Game(const model::GameSettings& settings);
    ~Game() override;

    /// Makes and registers the parts, and connects. What is given has to outlive the game.
    void Initialize(framework::ServiceLocator& services, framework::ILocalDataStorage& localDataStorage,
                    platform::IKeyStore& keyStore);

    /// Forgets the state tree and begins anew with the loading screen.
    void Restart();
    /// Connects and logs in again while the screens stay.
    void Reload();
    void StopTutorial();
    /// Each start takes the place of the one before, whatever that is still waiting for.
    int BeginStart() { return ++_lastStart; }
    bool IsLastStart(int start) const { return start == _lastStart; }
    /// A player is logged in: from now on a lost connection is restored without the loading screen.
    void FinishStart();
    /// The server has refused the way to the login, on which only the loading screen tries again.
    void FailStart();

    /// 0 for a player without one.
    std::int64_t MyGuildId() const;

    model::GameDataWarehouse& DataWarehouse() { return _warehouse; }
    game::Gameplay& Gameplay() { return _gameplay; }
    GameNetworkClient& NetworkClient() { return _networkClient; }

    // These are there once the game is initialized.
    LocalDataManager& LocalData() { return *_localData; }
    game::BattleDataHandler& BattleDataHandler() { return *_battleDataHandler; }
    game::PlayerInventory& PlayerInventory() { return *_playerInventory; }
    game::PlayerSeasonPass& PlayerSeasonPass() { return *_playerSeasonPass; }
    game::PlayerOffers& PlayerOffers() { return *_playerOffers; }
    game::PlayerChests& PlayerChests() { return *_playerChests; }

    void OnEvent(const model::PlayerLoggedInEventData&) override;
    void OnEvent(const model::ForceInit& forceInit) override;

private:
    void OnAppPause(bool paused);
    /// What had to begin with an empty tree, or has ended in a maintenance, begins there again.
    void RestoreCommunication();
    void RestartInternal(bool fullGameReload);
    void StartAnew();
    void LogInAgain();

    framework::ServiceLocator* _services = nullptr;
    int _lastStart = 0;
    /// From a full restart until the login, however often that is cut off.
    bool _isStarting = true;
    /// From a reload's new connection until its login.
    bool _isLoggingInAgain = false;
    /// The player's guild at the last start, for which the screens were chosen.
    std::int64_t _guildId = 0;
    std::unique_ptr<framework::ILogger> _logger;
    AnalyticsParameters _analyticsParameters;
    model::GameDataWarehouse _warehouse;
    std::optional<LocalDataManager> _localData;
    std::optional<game::BattleDataHandler> _battleDataHandler;
    std::optional<game::PlayerInventory> _playerInventory;
    std::optional<game::PlayerSeasonPass> _playerSeasonPass;
    std::optional<game::PlayerOffers> _playerOffers;
    std::optional<game::PlayerChests> _playerChests;
    std::optional<GiftsInventory> _giftsInventory;
    game::Gameplay _gameplay;
    std::optional<DeepLinks> _deepLinks;
    GameNetworkClient _networkClient;
};

}  // namespace game
