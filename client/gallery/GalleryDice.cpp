/*
 * Throws dice whose faces are settled before the animation starts, so the animators only act out a
 * known result. A throw locks the buttons, sets the dice off in turn and waits until Land has been
 * called for each of them; then the sum appears and the buttons unlock. Dice and faces are matched
 * by index, so every die needs a face.
 */
#include "client/gallery/GalleryDice.h"

#include <numeric>

namespace client {
namespace {

constexpr float SECONDS_BETWEEN = 0.16f;
constexpr engine::NameHash FACE("face");
constexpr engine::NameHash ROLL("roll");

}  // namespace

void GalleryDice::Describe(engine::Descriptor<GalleryDice>& d) {
    d.Field("dice", &GalleryDice::_dice).Required();
    d.Field("faces", &GalleryDice::_faces).Required();
    d.Field("result", &GalleryDice::_result).Required();
    d.Field("buttons", &GalleryDice::_buttons).Required();
    d.Method("Roll", &GalleryDice::Roll);
    d.Method("RollTo", &GalleryDice::RollTo);
    d.Method("Land", &GalleryDice::Land);
}

void GalleryDice::Roll() {
    for (int& face : _faces) face = std::uniform_int_distribution(1, 6)(_random);
    Throw();
}

void GalleryDice::RollTo(int face) {
    std::ranges::fill(_faces, face);
    Throw();
}

void GalleryDice::Land() {
    // With three dice, the first two calls leave 2 and 1 and return; the third reaches 0 and ends
    // the throw.
    if (--_rolling > 0) return;
    ShowResult();
    SetInteractable(true);
}

void GalleryDice::OnEnable() {
    // Animators forget their parameters while they are away.
    for (std::size_t i = 0; i < _dice.size(); ++i) _dice[i]->SetInt(FACE, _faces[i]);
    ShowResult();
}

void GalleryDice::OnDisable() {
    // Dice that are still waiting must not start once the component is disabled. The buttons are
    // unlocked here because the remaining landings can't be relied on.
    _throws.Kill();
    _rolling = 0;
    SetInteractable(true);
}

void GalleryDice::Throw() {
    SetInteractable(false);
    _result->SetText("...");
    _rolling = static_cast<int>(_dice.size());
    _throws = engine::Sequence(*this);
    for (std::size_t i = 0; i < _dice.size(); ++i) {
        _throws.InsertCall(static_cast<float>(i) * SECONDS_BETWEEN, [this, i] {
            // The face is set before the trigger, so that the roll it starts already finds the new
            // value.
            _dice[i]->SetInt(FACE, _faces[i]);
            _dice[i]->SetTrigger(ROLL);
        });
    }
}

void GalleryDice::ShowResult() {
    const int sum = std::accumulate(_faces.begin(), _faces.end(), 0);
    _result->SetText(std::to_string(sum) + (sum == 1 ? " point" : " points"));
}

void GalleryDice::SetInteractable(bool isInteractable) {
    for (const auto& button : _buttons) button->SetInteractable(isInteractable);
}

}  // namespace client
