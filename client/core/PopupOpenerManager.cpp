/*
 * Asks a list of openers in turn until one reports an opened popup, and starts over from the first
 * when that popup closes. Each start is a routine that waits for a quiet moment and then checks
 * the state again. Openers answer through numbered callbacks, so late answers can be dropped.
 */
#include "client/core/PopupOpenerManager.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Season.h"

namespace client {
namespace {

/// How many frames to wait after the event that starts the opening, so that all its listeners have received
/// it.
constexpr int FRAMES_BEFORE_OPENING = 2;

}  // namespace

void PopupOpenerManager::Describe(engine::Descriptor<PopupOpenerManager>& d) {
    d.Fields<&PopupOpenerManager::_popupOpeners>();
    d.Methods<&PopupOpenerManager::StartOpening>();
}

void PopupOpenerManager::StartOpening() {
    StartRoutine(OpenWhenQuiet());
}

void PopupOpenerManager::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state != game::model::GameState::SoftReloadStarted) return;
    _isReloading = true;
    // Start again, because an opener may be waiting for a response that got lost with the old connection.
    if (_state != State::Opening) return;
    SetClosed();
    StartOpening();
}

void PopupOpenerManager::OnEnable() {
    Listen(this);
    // A refresh event that came while this component was disabled went unheard, so an old flag
    // could keep `OpenWhenQuiet` waiting.
    _isReloading = false;
    SetClosed();
    StartOpening();
}

void PopupOpenerManager::OnDisable() {
    StopListening(this);
}

engine::Routine PopupOpenerManager::OpenWhenQuiet() {
    co_await engine::Frames(FRAMES_BEFORE_OPENING);
    while (_isReloading) co_await engine::NextFrame();
    co_await HomePopupOpener::AwaitTurn();
    // Several routines can wait at once. When one has set the state to `Opening` or `Opened`, the
    // others end here.
    if (!IsEnabled() || _state != State::Closed || GameServices::IsAnyTutorialActive()) co_return;
    Open(0);
}

void PopupOpenerManager::Open(std::size_t index) {
    if (index >= _popupOpeners.size()) return SetClosed();
    _state = State::Opening;
    _index = index;
    // Both callbacks keep this call's number. If opener 0 has number 5 and declines, `Open(1)`
    // raises `_latestCall` to 6, and further answers from opener 0 are ignored.
    const auto ifLatest = [this, call = ++_latestCall](auto act) {
        return framework::Bind(this, [this, call, act](auto... arguments) {
            if (call == _latestCall) (this->*act)(arguments...);
        });
    };
    _popupOpeners[index]->OpenPopup(ifLatest(&PopupOpenerManager::OnPopupOpened),
                                    ifLatest(&PopupOpenerManager::OnPopupClosed));
}

void PopupOpenerManager::OnPopupOpened(bool isOpened) {
    if (isOpened)
        _state = State::Opened;
    else
        Open(_index + 1);
}

void PopupOpenerManager::OnPopupClosed() {
    SetClosed();
    StartOpening();
}

void PopupOpenerManager::SetClosed() {
    _state = State::Closed;
    ++_latestCall;
}

}  // namespace client
