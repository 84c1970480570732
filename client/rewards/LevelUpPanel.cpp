/*
 * Shows the gains of one or more new levels in a single popup. `Setup` resets the state and adds
 * the first level, and `OnEvent` adds the later ones. `AddLevel` sums the rewards in `_gains` and
 * keeps one `HeldValues` per level in `_held`. `Train` animates the XP, and `Collect` releases
 * what is held and closes the popup.
 */
#include "client/rewards/LevelUpPanel.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "engine/motion/tween/Tweens.h"
#include "game/model/BattleMove.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

// Shared by the number and the bar, so that both finish together.
constexpr float TRAINING_SECONDS = 1;

}  // namespace

void LevelUpPanel::Describe(engine::Descriptor<LevelUpPanel>& d) {
    using Panel = LevelUpPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_progressBar, &Panel::_gold, &Panel::_level, &Panel::_attack, &Panel::_attackAdd,
                     &Panel::_crit, &Panel::_critAdd, &Panel::_gemItem, &Panel::_energyItem,
                     &Panel::_energyAnimationStart, &Panel::_gemsAnimationStart, &Panel::_heroRenderer>();
    d.Methods<&Panel::Train, &Panel::ChangeEmotion, &Panel::Collect>();
}

HeldValues LevelUpPanel::WaitForUpdate(std::int32_t updateNumber) {
    return {updateNumber, {PlayerValue::Energy, PlayerValue::Gems}};
}

void LevelUpPanel::Setup(const LevelUpPanelConfig& config) {
    const auto* const player = GameServices::Data(&Root::player);
    HomePopup::Setup(config);
    // These must be emptied before `AddLevel`, which adds to them. Otherwise the rewards of an
    // earlier popup would count again.
    _gains = {};
    _held.clear();
    AddLevel(config);

    // An animation that is still running would overwrite the text set below.
    engine::tween::KillAll(*this);
    _hasTrained = false;
    _oldLevelXp = player ? player->PreviousCurrentLevelXp() : 0;
    // The popup starts with the old level completed: if that took 500 XP, the text gets 500 of 500
    // and the bar is full.
    _gold->SetText(_oldLevelXp, _oldLevelXp);
    _progressBar->SetupValue(1, false);
    _heroRenderer->SetupEmotion(AvatarEmotion::Normal);
}

void LevelUpPanel::OnEvent(const FurtherLevelEventData& event) {
    AddLevel(event.level);
    // Runs the animation again, because its target and the span of the level have changed. Before
    // the first `Train` there is nothing to update.
    if (_hasTrained) Train();
}

void LevelUpPanel::AddLevel(const LevelUpPanelConfig& level) {
    const auto* const rewards = level.rewards.get();
    if (rewards) {
        _gains.energy += ValueOf(rewards->energy);
        _gains.gems += ValueOf(rewards->gems);
        _gains.attack.Add(rewards->attack.get());
        _gains.crit.Add(rewards->crit.get());
    }
    _level->SetText(GameServices::Data(&Root::player, &game::model::Player::level));
    _attack->SetText(_gains.attack.before);
    _attackAdd->SetText(_gains.attack.now - _gains.attack.before);
    _crit->SetText(_gains.crit.before);
    _critAdd->SetText(_gains.crit.now - _gains.crit.before);
    const game::model::GemItemConfig gems(static_cast<std::uint64_t>(_gains.gems));
    const game::model::EnergyItemConfig energy(static_cast<std::uint64_t>(_gains.energy));
    _gemItem->Setup(&gems);
    _energyItem->Setup(&energy);
    // Each level needs its own entry, since its rewards may come with a different update. If the
    // caller already holds the values, that object is used.
    _held.push_back(level.held ? level.held : WaitForUpdate(rewards ? rewards->UpdateNumber() : 0));
}

void LevelUpPanel::Growth::Add(const game::model::LevelUpStatChange* change) {
    if (!change) return;
    // `now` is 0 until the first change is added, and `before` is meaningless until then. If 30 to
    // 35 is added first and 25 to 30 after it, `before` becomes 25 and `now` stays 35, so the
    // popup shows a growth of 10.
    before = now == 0 ? change->previous : std::min(before, change->previous);
    now = std::max(now, change->current);
}

void LevelUpPanel::Train() {
    engine::tween::KillAll(*this);
    _hasTrained = true;
    const auto* const player = GameServices::Data(&Root::player);
    // The player's XP is a running total, so the start of the level is subtracted. With 1250 XP in
    // a level from 1000 to 1500, `gained` is 250, `span` is 500 and the bar goes to 0.5.
    const std::int64_t levelStart = player ? ValueOf(player->xpForCurrentLevel) : 0;
    const std::int64_t gained = player ? ValueOf(player->xp) - levelStart : 0;
    const std::int64_t span = player ? ValueOf(player->xpForNextLevel) - levelStart : 0;
    // `span` is captured by value because the animation calls this after `Train` has returned.
    const auto show = [this, span](float xp) {
        _shownXp = xp;
        _gold->SetText(std::llround(xp), span);
    };
    engine::tween::Value<float>(
        *this, [this] { return _shownXp; }, show, static_cast<float>(gained), TRAINING_SECONDS)
        .From(static_cast<float>(_oldLevelXp));
    // The span is 0 without a player, which must not be divided by.
    const double share = span != 0 ? static_cast<double>(gained) / static_cast<double>(span) : 0;
    _progressBar->SetupValue(static_cast<float>(share), true, {}, {}, TRAINING_SECONDS);
}

void LevelUpPanel::ChangeEmotion() {
    _heroRenderer->SetupEmotion(AvatarEmotion::Happy);
}

void LevelUpPanel::Collect() {
    if (auto* const move = GameServices::Writable(&Root::battleMove)) move->wasLevelUp = false;
    // Energy and gems are released separately because each starts its flight from its own node.
    for (const HeldValues& held : _held) {
        held.Release({PlayerValue::Energy}, *_energyAnimationStart);
        held.Release({PlayerValue::Gems}, *_gemsAnimationStart);
    }
    Close();
}

void LevelUpPanel::OnDisable() {
    StopListening(this);
    // Show the rewards in the top bar, in case another screen has replaced the popup.
    _held.clear();
}

}  // namespace client
