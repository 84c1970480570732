/*
 * Shows a sign for a network error after a delay and takes it away as soon as another status
 * arrives. OnEvent starts ShowLater and keeps its handle, so that a later event can still stop it.
 */
#include "client/notices/NetworkNotifier.h"

#include "client/core/GameServices.h"
#include "game/model/GameSettings.h"

namespace client {
namespace {

constexpr float USUAL_DELAY_SECONDS = 1;

}  // namespace

void NetworkNotifier::Describe(engine::Descriptor<NetworkNotifier>& d) {
    d.RequiredFields<&NetworkNotifier::_switch>();
}

void NetworkNotifier::OnEvent(const game::NetworkStatusEvent& event) {
    const bool isError = event.status == game::NetworkStatusEvent::StatusType::Error;
    // Each failed attempt to connect raises another error. Only the first one starts the delay.
    if (isError && _isErrorState) return;
    _isErrorState = isError;
    // If the connection returns before the delay ends, this cancels the routine, and a short loss
    // doesn't appear on the screen.
    StopRoutine(_showing);
    if (isError)
        _showing = StartRoutine(ShowLater());
    else
        _switch->SetState(0);
}

engine::Routine NetworkNotifier::ShowLater() {
    const auto* const settings = GameServices::GetService<game::model::GameSettings>();
    co_await engine::Seconds(settings ? static_cast<float>(settings->showNetworkErrorDelaySec)
                                      : USUAL_DELAY_SECONDS);
    _switch->SetState(1);
}

}  // namespace client
