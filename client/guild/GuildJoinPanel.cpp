/*
 * Compares the player's guild with the one to join and carries out the join. Join raises the
 * blocker and starts the hero's run, and the end of the run calls SendJoin. Reset takes the panel
 * back to the choice before each run, after a failure and in a critical game state. Separately,
 * ShowWhetherBlocked decides whether the player sees a countdown or a warning about leaving the
 * current guild.
 */
#include "client/guild/GuildJoinPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using game::model::GameState;
using game::model::Root;

void GuildJoinPanel::Describe(engine::Descriptor<GuildJoinPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildJoinPanel::_currentGuildName, &GuildJoinPanel::_otherGuildName,
                     &GuildJoinPanel::_currentGuildBannerSwitch, &GuildJoinPanel::_currentGuildBanner,
                     &GuildJoinPanel::_otherGuildBanner, &GuildJoinPanel::_currentCountryFlag,
                     &GuildJoinPanel::_otherCountryFlag, &GuildJoinPanel::_hero,
                     &GuildJoinPanel::_startPosition, &GuildJoinPanel::_endPosition,
                     &GuildJoinPanel::_heroRenderer, &GuildJoinPanel::_blocker,
                     &GuildJoinPanel::_leavesGuildSwitch, &GuildJoinPanel::_guildBlockedSwitch,
                     &GuildJoinPanel::_blockedTimer>();
    d.Fields<&GuildJoinPanel::_animationDuration, &GuildJoinPanel::_tutorialTag>();
    d.Methods<&GuildJoinPanel::Join>();
}

// While the blocker is up, the back button does nothing, so it can't close the panel in the middle
// of a join.
void GuildJoinPanel::OnAndroidBackButton() {
    if (_blocker->State() <= 0) GamePanel::OnAndroidBackButton();
}

void GuildJoinPanel::Join() {
    if (_config.guildId == 0) return;
    // Ends a former run and puts the hero back, so that each run covers the whole way. The blocker
    // has to be raised after this, because Reset lowers it.
    Reset();
    _blocker->SetState(1);
    _heroRenderer->Run(true);
    _run = engine::tween::LocalPosition(*_hero, _endPosition->LocalPosition(), _animationDuration);
    _run.SetEase(engine::Ease::Linear);
    _run.OnComplete(this, [this] { SendJoin(); });
}

void GuildJoinPanel::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == GameState::Critical) Reset();
}

void GuildJoinPanel::Setup(const GuildJoinPanelConfig& config) {
    _config = config;
    const std::int64_t ownGuild = MyGuildId();
    _currentGuildName->SetText(GuildNameOf(ownGuild));
    _currentGuildBannerSwitch->SetState(ownGuild > 0);
    _currentGuildBanner->Setup(ownGuild);
    _currentCountryFlag->Setup(ownGuild);
    _otherGuildName->SetText(GuildNameOf(config.guildId));
    _otherGuildBanner->Setup(config.guildId);
    _otherCountryFlag->Setup(config.guildId);
    // A successful join leaves the blocker up, so it must be lowered before the panel is used
    // again.
    Reset();
    ShowWhetherBlocked();
}

void GuildJoinPanel::OnDisable() {
    StopListening(this);
    // The tween's callback uses this panel, so the run must not go on after the panel is disabled.
    _run.Kill();
}

// A block takes precedence over the warning: for a blocked guild, a player who is in another guild
// sees only the countdown.
void GuildJoinPanel::ShowWhetherBlocked() {
    const auto* const left = GameServices::Data(&Root::guildsLeft);
    const auto block =
        left ? left->GetBlockedInfo(_config.guildId, GameServices::GetCurrentTimestamp()) : nullptr;
    _guildBlockedSwitch->SetState(block != nullptr);
    _leavesGuildSwitch->SetState(!block && MyGuildId() > 0);
    // The timer runs until one second after the block's end and then calls this method again. If
    // the block ends at 1000, the next check happens at 1001, when the block is over.
    if (block)
        _blockedTimer->SetTimer(GameServices::GetCurrentTimestamp, block->BlockEndTimestamp() + 1,
                                framework::Bind<&GuildJoinPanel::ShowWhetherBlocked>(this));
    else
        _blockedTimer->StopAndHideTimer();
}

void GuildJoinPanel::SendJoin() {
    _heroRenderer->Run(false);
    auto* const game = GameServices::Gameplay();
    if (!game) return Reset();
    const auto onFinish = [this](bool success) {
        // On success the blocker stays up, so the player can't join a second time.
        if (!success) return Reset();
        if (_tutorialTag) _tutorialTag->OnClick();
    };
    // This callback gets no result, so it works one out: the join succeeded if the player is now
    // in the requested guild. The id is copied because the config may change before the callback
    // runs.
    const auto onLost = [onFinish, id = _config.guildId] { onFinish(MyGuildId() == id); };
    game->guildActions.JoinGuild(_config.guildId, _config.invitationId,
                                 game->Await(framework::Bind(this, onFinish), framework::Bind(this, onLost)),
                                 true);
}

void GuildJoinPanel::Reset() {
    _run.Kill();
    _blocker->SetState(0);
    _heroRenderer->Run(false);
    _hero->SetLocalPosition(_startPosition->LocalPosition());
}

}  // namespace client
