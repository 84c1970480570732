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

/// The game without its user interface. Restores the connection and the data after a pause, after a failure,
/// or when the server requests it. `GameStateEventData` reports what it is doing.
class Game final : public framework::IEventListener<model::PlayerLoggedInEventData>,
                   public framework::IEventListener<model::ForceInit>,
                   public framework::WeakTarget {
public:
    explicit Game(const model::GameSettings& settings);
    ~Game() override;

    /// Sets up the parts, registers the services, and connects. The arguments have to outlive the game.
    void Initialize(framework::ServiceLocator& services, framework::ILocalDataStorage& localDataStorage,
                    platform::IKeyStore& keyStore);

    /// Connects again, then clears the state tree and starts over with the loading screen.
    void Restart();
    /// Connects and logs in again while the screens stay open.
    void Reload();
    void StopTutorial();
    /// Returns the id of a new start. Earlier starts that haven't reached the login yet are cancelled.
    int BeginStart() { return ++_lastStart; }
    bool IsLastStart(int start) const { return start == _lastStart; }
    /// Call this when a player has logged in. From then on, a lost connection is usually restored without the
    /// loading screen.
    void FinishStart();
    /// Call this if the server refuses a request that the login needs. A reload then becomes a restart,
    /// because only the loading screen tries again after a refusal.
    void FailStart();

    /// 0 if the player has no guild.
    std::int64_t MyGuildId() const;

    model::GameDataWarehouse& DataWarehouse() { return _warehouse; }
    game::Gameplay& Gameplay() { return _gameplay; }
    GameNetworkClient& NetworkClient() { return _networkClient; }

    // Call these only after `Initialize`.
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
    /// Restarts the game if it is still starting, is in maintenance or has no logged-in player. Otherwise
    /// only reloads it.
    void RestoreCommunication();
    void RestartInternal(bool fullGameReload);
    void StartAgain();
    void LogInAgain();

    framework::ServiceLocator* _services = nullptr;
    int _lastStart = 0;
    /// True until the first login, and from each full restart until the next login, even if the connection is
    /// lost in between.
    bool _isStarting = true;
    /// True while a reload logs in over its new connection.
    bool _isLoggingInAgain = false;
    /// The player's guild at the end of the last full start. The screens that have been opened since then
    /// rely on it.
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
