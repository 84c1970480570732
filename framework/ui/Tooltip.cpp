/*
 * Lets one tooltip at a time be open: opening one closes the one remembered in `openTooltip`,
 * which all tooltips share. An open tooltip watches for presses and closes itself if one lands
 * outside its opener.
 */
#include "framework/ui/Tooltip.h"

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/HitTest.h"
#include "engine/core/Engine.h"

namespace framework {
namespace {

engine::Ref<Tooltip> openTooltip;

}  // namespace

void Tooltip::Describe(engine::Descriptor<Tooltip>& d) {
    d.RequiredFields<&Tooltip::_bubble>();
    d.Fields<&Tooltip::_opener>();
    d.Methods<&Tooltip::Open, &Tooltip::Close, &Tooltip::Toggle>();
}

void Tooltip::Open() {
    if (openTooltip && openTooltip != this) openTooltip->Close();
    openTooltip = this;
    _bubble->SetState(1);
}

void Tooltip::Close() {
    _bubble->SetState(0);
}

void Tooltip::Update() {
    const auto* const events = GetEngine().Find<engine::EventSystem>();
    if (!IsOpen() || !events || !events->WentDown(engine::PointerButton::Left)) return;
    const engine::Node& opener = _opener ? *_opener : Owner();
    const engine::Node* const hit = engine::HitTest(events->PointerPosition());
    // Presses on the opener are left alone: if they closed the tooltip here, a `Toggle` from the
    // same tap would open it again.
    if (!hit || (hit != &opener && !hit->IsBelow(opener))) Close();
}

}  // namespace framework
