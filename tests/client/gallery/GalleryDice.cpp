/*
 * Plays a roll whose outcome is fixed before the first die moves. The ways to roll meet in the
 * RollTo that takes faces and points: it stores both, locks the buttons and schedules the throws.
 * Each die's animation then reports back through Land, and the last report shows the points and
 * unlocks the buttons.
 */
#include "tests/client/gallery/GalleryDice.h"

#include <numeric>

namespace client {
namespace {

constexpr float SECONDS_BETWEEN = 0.16f;
constexpr engine::NameHash FACE("face");
constexpr engine::NameHash ROLL("roll");

int Sum(const std::vector<int>& faces) {
    return std::accumulate(faces.begin(), faces.end(), 0);
}

}  // namespace

void GalleryDice::Describe(engine::Descriptor<GalleryDice>& d) {
    d.Field("dice", &GalleryDice::_dice).Required();
    d.Field("faces", &GalleryDice::_faces).Required();
    d.Field("result", &GalleryDice::_result).Required();
    d.Field("buttons", &GalleryDice::_buttons).Required();
    d.Methods<&GalleryDice::Roll>();
    d.Method<static_cast<void (GalleryDice::*)(int)>(&GalleryDice::RollTo)>("RollTo");
    d.Methods<&GalleryDice::Land>();
}

void GalleryDice::Roll() {
    std::vector<int> faces(_dice.size());
    for (int& face : faces) face = std::uniform_int_distribution(1, 6)(_random);
    RollFaces(std::move(faces));
}

void GalleryDice::RollTo(int face) {
    RollFaces(std::vector<int>(_dice.size(), face));
}

void GalleryDice::RollTo(std::vector<int> faces, std::int64_t points) {
    // Missing faces become 1 and extra ones are dropped: {3, 5} for three dice becomes {3, 5, 1}.
    // The points are not recalculated.
    faces.resize(_dice.size(), 1);
    _faces = std::move(faces);
    _points = points;
    SetInteractable(false);
    _result->SetText("...");
    _rolling = static_cast<int>(_dice.size());
    _throws = engine::Sequence(*this);
    for (std::size_t i = 0; i < _dice.size(); ++i) {
        // Die 0 starts at once, die 1 after 0.16 s and die 2 after 0.32 s. The face is set before
        // the trigger, so the animation starts with the right one.
        _throws.InsertCall(static_cast<float>(i) * SECONDS_BETWEEN, [this, i] {
            _dice[i]->SetInt(FACE, _faces[i]);
            _dice[i]->SetTrigger(ROLL);
        });
    }
}

void GalleryDice::Land() {
    if (--_rolling > 0) return;
    _result->SetText(_points);
    SetInteractable(true);
}

void GalleryDice::Awake() {
    _points = Sum(_faces);
}

// After an interrupted roll, this shows its final faces and points, since both were stored at the
// start.
void GalleryDice::OnEnable() {
    // Set the faces again, because animators lose their parameters when they are deactivated.
    for (std::size_t i = 0; i < _dice.size(); ++i) _dice[i]->SetInt(FACE, _faces[i]);
    _result->SetText(_points);
}

void GalleryDice::OnDisable() {
    // Dice not yet thrown must not start later, and the buttons must not stay locked, as the
    // remaining landings may never be reported.
    _throws.Kill();
    _rolling = 0;
    SetInteractable(true);
}

void GalleryDice::RollFaces(std::vector<int> faces) {
    // Has to be added up before the faces are moved away.
    const int points = Sum(faces);
    RollTo(std::move(faces), points);
}

void GalleryDice::SetInteractable(bool isInteractable) {
    for (const auto& button : _buttons) button->SetInteractable(isInteractable);
}

}  // namespace client
