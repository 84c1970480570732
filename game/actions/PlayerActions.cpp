#include "game/actions/PlayerActions.h"

#include <memory>

#include "framework/core/CallAfter.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ServiceLocator.h"
#include "game/actions/Game.h"
#include "game/model/ControlNodes.h"
#include "game/model/Invitations.h"
#include "game/model/Player.h"
#include "game/model/PlayersHistory.h"
#include "game/model/PlayersInfo.h"
#include "game/network/Requests.h"

namespace game {

using framework::ValueOf;

void PlayerActions::CreateOrLoginPlayer(std::shared_ptr<const framework::IEventData> customFinishEvent,
                                        Callback onFinish) {
    if (!_game.LocalData().HasToken())
        return model::RaiseEvent<model::GameStateEventData>(model::GameState::CreatePlayer);
    _gameplay.backgroundRequests.StopRetries();
    _gameplay.backgroundRequests.SendWithRetries(
        [this](const ResultCallback& onAnswer) { _gameplay.shopActions.DownloadOffers(onAnswer); });
    const std::int32_t playerUpdates = Data().player ? Data().player->updates : 0;
    const auto finish = [=, this](bool success) {
        _refusedLogins = success ? 0 : _refusedLogins + 1;
        if (!success) return _game.FailStart();
        if (!_game.NetworkClient().IsPlayerLoggedIn()) return _game.Restart();
        OnLoggedIn(customFinishEvent, onFinish);
        _gameplay.guildActions.RequestMissingLists(playerUpdates);
    };
    // How long to wait for the player's data. Open screens can continue with the data that they already have,
    // but the loading screen has none yet.
    constexpr float SECONDS_FOR_KNOWN = 1;
    constexpr float SECONDS_FOR_NEW = 10;
    const float seconds = _game.NetworkClient().IsPlayerLoggedIn() ? SECONDS_FOR_KNOWN : SECONDS_FOR_NEW;
    Send(Requests::PlayerInitMessage(!_appLaunchSent), _gameplay.With(&model::Root::player, finish, seconds));
}

void PlayerActions::OnLoggedIn(const std::shared_ptr<const framework::IEventData>& customFinishEvent,
                               const Callback& onFinish) {
    _appLaunchSent = true;
    _game.LocalData().StoreTokenAgain();
    _game.FinishStart();
    Call(onFinish);
    if (customFinishEvent)
        model::RaiseEvent(customFinishEvent);
    else
        model::RaiseEvent<model::GameStateEventData>(model::GameState::PlayerLoggedIn);
    if (_game.MyGuildId() > 0) _gameplay.battleActions.GetBattlesList();
    _gameplay.backgroundRequests.SendWithRetries(
        [this](const ResultCallback& onAnswer) { _gameplay.guildActions.GetInvitationList(onAnswer); });
    // The loading screen continues even if the server refuses to send its settings. A login's response often
    // contains them, too. Request them again if they are still missing.
    if (!Data().setup || ValueOf(Data().setup->energyLimit) == 0)
        _gameplay.backgroundRequests.SendWithRetries(
            [this](const ResultCallback& onAnswer) { _gameplay.gameActions.GetStartupConfig(onAnswer); });
    _gameplay.serverActions.GetServerCommands();
}

bool PlayerActions::CreatePlayer(PlatformIds ids, NeedConfirm needConfirm) {
    if (_game.LocalData().HasToken()) {
        LogError("cannot create player, token already exists");
        return false;
    }
    StopWaiting();
    const auto finish = [=, this](bool success) {
        if (!success) return;
        // Without a token, restart so that the player can choose again how to log in.
        const auto& login = Data().login;
        if (!login || ValueOf(login->token).value_or("").empty()) return _game.Restart();
        // Another player may have played on this device before.
        _game.LocalData().playerId.Set(0);
        WaitForToken(ids, needConfirm);
    };
    constexpr float SECONDS_FOR_LOGIN = 10;
    Send(Requests::CreatePlayerMessage(), _gameplay.With(&model::Root::login, finish, SECONDS_FOR_LOGIN));
    return true;
}

void PlayerActions::WaitForToken(PlatformIds ids, NeedConfirm needConfirm) {
    auto* const runner = framework::FindService<framework::ICoroutineRunner>();
    if (!runner) return;
    StopWaiting();
    framework::Services::Core()->EventsHub().Subscribe<model::GameStateEventData>(this);
    // If the connection is lost while the accounts are being linked, the game restarts and logs in on its
    // own, and the request is sent again after that. Don't log in a second time then, and don't ask the
    // player anything: the question would get in the way of the tutorial.
    const auto isWaiting = [this, start = _game.BeginStart()] { return _game.IsLastStart(start); };
    const auto logIn = [=, this](bool) {
        if (isWaiting()) _gameplay.gameActions.Start();
    };
    const auto askInTime = [=](const ResultCallback& confirm) {
        if (needConfirm && isWaiting()) return needConfirm(confirm);
        confirm(false);
    };
    _waiting = runner->Run(
        framework::CallAfter(engine::Until([this] { return _game.LocalData().HasToken(); }),
                             [=, this] { _gameplay.socialActions.SetPlatformId(ids, logIn, askInTime); }));
}

void PlayerActions::StopWaiting() {
    if (auto* const runner = framework::FindService<framework::ICoroutineRunner>()) runner->Stop(_waiting);
}

void PlayerActions::OnEvent(const model::GameStateEventData& event) {
    if (event.state == model::GameState::Startup) StopWaiting();
}

void PlayerActions::CheckPlayerName(std::string_view name, ResultCallback onFinish) {
    if (!name.empty())
        Send(Requests::CheckNameMessage(name), _gameplay.With(&model::Root::checkName, std::move(onFinish)));
}

void PlayerActions::ChangePlayerName(std::string_view name, ResultCallback onFinish) {
    Send(Requests::ChangePlayerName(name), std::move(onFinish));
}

void PlayerActions::SetPlayerLook(std::span<const std::uint64_t> lookIds, int repetitions) {
    if (lookIds.empty()) return;
    const auto look = std::make_shared<model::PlayerSkin>();
    look->Load(lookIds);
    const auto isLatest = [this, number = ++_sentLooks] { return number == _sentLooks; };
    // Updates from the server don't overwrite a look that the client already has, so errors have to be
    // corrected here.
    const auto finish = [=, this](bool success) {
        model::PlayerSkin* const skin = MySkin();
        if (!skin) return;
        // The response may not contain the look that the server has accepted, so store it as the one that the
        // server knows.
        if (success) skin->Update(*look);
        // If the player is already trying on another look, leave it alone: it will be sent, too.
        const bool isWorn = isLatest() && skin->GetRawData() == look->GetRawData();
        if (!success && isWorn) Wear(skin->GetServerLook());
    };
    const auto sendAgain = [=, this] {
        if (!isLatest()) return;
        // If a restart has reset the hero to the look that the server knows, put the new one on again.
        const model::PlayerSkin* const skin = MySkin();
        if (skin && skin->GetRawData() == skin->GetServerLook()) Wear(look->GetRawData());
        SetPlayerLook(look->GetRawData(), repetitions - 1);
    };
    Send(Requests::PlayerSetSkinMessage(lookIds),
         _gameplay.Await(finish, repetitions > 0 ? ForSamePlayer(sendAgain) : Callback()));
}

model::PlayerSkin* PlayerActions::MySkin() const {
    return Data().player ? Data().player->skin.get() : nullptr;
}

void PlayerActions::Wear(const model::IPlayerSkin::RawData& look) {
    MySkin()->Load(look);
    model::RaiseEvent(Data().player);
}

void PlayerActions::ActivateMount(std::uint64_t mountId) {
    if (mountId != 0) Send(Requests::PlayerActivateMountMessage(mountId));
}

void PlayerActions::SetPlayerInfoMessage(std::string_view message) {
    const auto sendAgain = [this, text = std::string(message)] {
        Send(Requests::PlayerSetInfoMessage(text));
    };
    if (!message.empty())
        Send(Requests::PlayerSetInfoMessage(message), _gameplay.Await({}, ForSamePlayer(sendAgain)));
}

void PlayerActions::GetHeroHistory(std::int64_t heroId, ResultCallback onFinish) {
    if (heroId <= 0) return Call(onFinish, false);
    Send(Requests::PlayerGetHistoryMessage(heroId),
         _gameplay.With(&model::Root::playersHistory, std::move(onFinish)));
}

void PlayerActions::GetPlayerProfile(std::int64_t id, ResultCallback onFinished) {
    if (id > 0)
        SendOrPostpone(Requests::PlayerGetProfileMessage(id),
                       _gameplay.With(&model::Root::playersInfo, std::move(onFinished)));
}

void PlayerActions::ClaimDailyRewards(ResultCallback onEnd) {
    Send(Requests::CollectDailyRewardsMessage(), _gameplay.With(&model::Root::player, std::move(onEnd)));
}

void PlayerActions::GetBossEventPlayersProfile(std::int64_t eventId, ResultCallback onFinished) {
    Send(Requests::GetBossEventPlayersProfileMessage(eventId),
         _gameplay.With(&model::Root::playersInfo, std::move(onFinished)));
}

}  // namespace game
