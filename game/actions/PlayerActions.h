#pragma once

#include <span>

#include "engine/core/Routine.h"
#include "framework/core/IEventListener.h"
#include "framework/core/WeakTarget.h"
#include "game/actions/Actions.h"
#include "game/actions/SocialActions.h"
#include "game/model/PlayerSkin.h"

namespace game {

/// The player's own account and hero, and the profiles of others.
class PlayerActions final : public Actions,
                            public framework::IEventListener<model::GameStateEventData>,
                            public framework::WeakTarget {
public:
    using Actions::Actions;
    ~PlayerActions() override { StopWaiting(); }

    /// The second half of `GameActions::Start`: logs in, or enters the state `CreatePlayer` if no token is
    /// stored.
    void CreateOrLoginPlayer(std::shared_ptr<const framework::IEventData> customFinishEvent,
                             Callback onFinish);
    /// The number of logins that the server has refused since the last successful one.
    int RefusedLogins() const { return _refusedLogins; }
    /// Creates a player, links the given accounts and logs in. Returns false if a token is already stored.
    bool CreatePlayer(PlatformIds ids = {}, NeedConfirm needConfirm = {});

    /// Afterwards, `Root::checkName` says what is wrong with the name. Clear it before the call, because the
    /// server may send nothing if the name is available.
    void CheckPlayerName(std::string_view name, ResultCallback onFinish = {});
    void ChangePlayerName(std::string_view name, ResultCallback onFinish);
    /// Sends the hero's complete look, which is already shown. If the server refuses it, the hero gets back
    /// the last look that the server has accepted, unless the player has changed it again. If the response is
    /// lost, the look is sent again, up to `repetitions` times, and then treated as refused.
    void SetPlayerLook(std::span<const std::uint64_t> lookIds, int repetitions = 1);
    void ActivateMount(std::uint64_t mountId);
    void SetPlayerInfoMessage(std::string_view message);
    void GetHeroHistory(std::int64_t heroId, ResultCallback onFinish = {});
    void GetPlayerProfile(std::int64_t id, ResultCallback onFinished);
    void ClaimDailyRewards(ResultCallback onEnd);
    void GetBossEventPlayersProfile(std::int64_t eventId, ResultCallback onFinished = {});

    void OnEvent(const model::GameStateEventData& event) override;

private:
    void OnLoggedIn(const std::shared_ptr<const framework::IEventData>& customFinishEvent,
                    const Callback& onFinish);
    /// Waits until the new player's token has been stored, shortly after it has arrived. Then links the
    /// accounts and logs in.
    void WaitForToken(PlatformIds ids, NeedConfirm needConfirm);
    void StopWaiting();

    /// Null until the player's look has arrived for the first time.
    model::PlayerSkin* MySkin() const;
    void Wear(const model::IPlayerSkin::RawData& look);

    /// Whether a login has already reported what launched the app, such as a notification.
    bool _appLaunchSent = false;
    int _refusedLogins = 0;
    engine::RoutineHandle _waiting;
    int _sentLooks = 0;
};

}  // namespace game
