/*
 * Runs a tour step by step and moves the highlight between the places it explains. `Setup` and
 * each tap go through `NextStep`, which either advances or ends the tour. A tween carries the
 * highlight to a new place, and `LateUpdate` holds it there once the tween has stopped.
 */
#include "client/guild/members/GuildMasterTips.h"

#include "client/core/PanelsManager.h"
#include "engine/motion/tween/Tweens.h"

namespace client {

void GuildMasterTips::Describe(engine::Descriptor<GuildMasterTips>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildMasterTips::_cutout, &GuildMasterTips::_steps>();
    d.Fields<&GuildMasterTips::_tipsStepSwitch>();
    d.Methods<&GuildMasterTips::NextStep>();
}

void GuildMasterTips::Offer(PanelType tour, const std::vector<engine::Ref<engine::Node>>& places,
                            game::LocalDataManager::Setting<bool>& wasSeen) {
    if (wasSeen.Get()) return;
    // The reference stays valid, because settings live as long as the game.
    const auto onFinished = [&wasSeen] { wasSeen.Set(true); };
    PanelsManager::Show(tour, GuildMasterTipsConfig{.cutoutPositions = places, .onFinished = onFinished});
}

// With `_steps` at 3, a new tour goes from 0 to 1 in `Setup`, two taps lead to 2 and 3, and the
// third tap finishes it.
void GuildMasterTips::NextStep() {
    const bool isOver = _step >= _steps;
    if (!isOver) ++_step;
    if (_tipsStepSwitch) _tipsStepSwitch->SetState(isOver ? 0 : _step);
    if (!isOver) return MoveCutout();
    if (_config.onFinished) _config.onFinished();
    ForceClose();
}

void GuildMasterTips::Setup(const GuildMasterTipsConfig& config) {
    _config = config;
    NextStep();
}

void GuildMasterTips::MoveCutout() {
    constexpr float SECONDS = 0.3f;
    const auto step = static_cast<std::size_t>(_step);
    // A step without a place leaves the highlight where it was. Three steps need four entries, as
    // entry 0 is skipped.
    if (step >= _config.cutoutPositions.size()) return;
    _target = _config.cutoutPositions[step];
    _flight.Kill();
    if (!_target || !Owner().IsActiveSelf()) return;
    _flight = engine::tween::WorldPosition(*_cutout, _target->WorldPosition(), SECONDS);
    _flight.SetEase(engine::Ease::InOutCubic);
}

void GuildMasterTips::LateUpdate() {
    // Waits for the tween, since both set the same position. The tween's destination is fixed when
    // it starts, so this also corrects for a target that has moved meanwhile.
    if (_target && !_flight.IsPlaying()) _cutout->SetWorldPosition(_target->WorldPosition());
}

}  // namespace client
