#include "client/guild/members/GuildMasterTips.h"

#include "engine/motion/tween/Tweens.h"

namespace client {

void GuildMasterTips::Describe(engine::Descriptor<GuildMasterTips>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildMasterTips::_cutout, &GuildMasterTips::_steps>();
    d.Fields<&GuildMasterTips::_tipsStepSwitch>();
    d.Methods<&GuildMasterTips::NextStep>();
}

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
    if (step >= _config.cutoutPositions.size()) return;
    const engine::Vec3 place = _config.cutoutPositions[step];
    engine::tween::KillAll(*_cutout);
    if (Owner().IsActiveSelf())
        engine::tween::WorldPosition(*_cutout, place, SECONDS).SetEase(engine::Ease::InOutCubic);
    else
        _cutout->SetWorldPosition(place);
}

}  // namespace client
