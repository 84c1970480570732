/*
 * Turns a pull by the player into a call of `_onPulled` and shows one of three texts. Once the
 * callback returns true, `_isUpdating` blocks further pulls until UpdateFinished. `_moreLoaded`
 * only chooses the text and doesn't stop a pull.
 */
#include "client/chat/PullScrollBehaviour.h"

namespace client {

void PullScrollBehaviour::Describe(engine::Descriptor<PullScrollBehaviour>& d) {
    using Pull = PullScrollBehaviour;
    d.RequiredFields<&Pull::_scrollRect, &Pull::_pullText, &Pull::_updatingText, &Pull::_noMoreText>();
}

void PullScrollBehaviour::UpdateFinished(bool moreLoaded) {
    _moreLoaded = moreLoaded;
    _isUpdating = false;
    UpdateTexts();
}

void PullScrollBehaviour::OnEnable() {
    UpdateTexts();
    _scrollRect->OnPullStart().Subscribe<&PullScrollBehaviour::OnPullBegan>(this);
    _scrollRect->OnPullEnd().Subscribe<&PullScrollBehaviour::OnPulled>(this);
}

void PullScrollBehaviour::OnDisable() {
    _scrollRect->OnPullStart().Unsubscribe<&PullScrollBehaviour::OnPullBegan>(this);
    _scrollRect->OnPullEnd().Unsubscribe<&PullScrollBehaviour::OnPulled>(this);
}

void PullScrollBehaviour::OnPullBegan() {
    // The velocity counts too, because a list that was flung can pass its beginning after the
    // finger has let go.
    _isByPlayer = _scrollRect->IsDragged() || _scrollRect->Velocity().y != 0;
}

void PullScrollBehaviour::OnPulled() {
    if (_isUpdating || !_isByPlayer) return;
    // UpdateFinished must come after the callback has returned true, as this assignment would
    // otherwise set the flag again.
    if (_onPulled) _isUpdating = _onPulled();
    UpdateTexts();
}

void PullScrollBehaviour::UpdateTexts() {
    _pullText->SetActive(!_isUpdating && _moreLoaded);
    _updatingText->SetActive(_isUpdating);
    _noMoreText->SetActive(!_isUpdating && !_moreLoaded);
}

}  // namespace client
