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

    /// The second half of `GameActions::Start`.
    void CreateOrLoginPlayer(std::shared_ptr<const framework::IEventData> customFinishEvent,
                             Callback onFinish);
    /// In a row, up to now.
    int RefusedLogins() const { return _refusedLogins; }
    /// Makes a new player, links the accounts that are given and logs in. False when there is a player
    /// already.
    bool CreatePlayer(PlatformIds ids = {}, NeedConfirm needConfirm = {});

    /// `Root::checkName` then says what is wrong with the name.
    void CheckPlayerName(std::string_view name, ResultCallback onFinish = {});
    void ChangePlayerName(std::string_view name, ResultCallback onFinish);
    /// The hero's complete look, which shows already. One that the server refuses is taken back, and so is
    /// one to which it never answers.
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
    /// The login of a new player is stored a moment after the answer that brings it.
    void WaitForToken(PlatformIds ids, NeedConfirm needConfirm);
    void StopWaiting();

    /// Null as long as it isn't known.
    model::PlayerSkin* MySkin() const;
    void Wear(const model::IPlayerSkin::RawData& look);

    /// Only the first login of a run reports what started the app.
    bool _appLaunchSent = false;
    int _refusedLogins = 0;
    engine::RoutineHandle _waiting;
    int _sentLooks = 0;
};

}  // namespace game
