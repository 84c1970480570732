#include "client/gallery/GalleryDice.h"

#include "engine/core/Engine.h"

namespace client {
namespace {

constexpr float SECONDS = 0.9f;
constexpr float FACE_SECONDS = 0.08f;
constexpr float TURNS = 1;

}  // namespace

void GalleryDice::Describe(engine::Descriptor<GalleryDice>& d) {
    d.Field("dice", &GalleryDice::_dice).Required();
    d.Field("faces", &GalleryDice::_faces).Required();
    d.Field("result", &GalleryDice::_result).Required();
    d.Field("button", &GalleryDice::_button).Required();
    d.Method("Roll", &GalleryDice::Roll);
}

void GalleryDice::Roll() {
    _random.seed(std::random_device()());
    StartRoutine(Tumble());
}

engine::Routine GalleryDice::Tumble() {
    _button->SetInteractable(false);
    int sum = 0;
    float nextFace = 0;
    for (float time = 0; time < SECONDS; time += GetEngine().GetClock().Delta()) {
        const float left = 1 - time / SECONDS;
        for (const auto& die : _dice) {
            die->Owner().SetLocalRotation(-360 * TURNS * left * left);
            die->Owner().SetLocalScale(1 + 0.25f * left * (1 - left) * 4);
        }
        if (time >= nextFace) {
            nextFace += FACE_SECONDS;
            sum = 0;
            for (const auto& die : _dice) {
                const std::size_t face = _random() % _faces.size();
                die->SetSprite(_faces[face]);
                sum += static_cast<int>(face) + 1;
            }
        }
        co_await engine::NextFrame();
    }
    _result->SetText(std::to_string(sum) + " points");
    Rest();
}

void GalleryDice::Rest() {
    for (const auto& die : _dice) {
        die->Owner().SetLocalRotation(0);
        die->Owner().SetLocalScale(1);
    }
    _button->SetInteractable(true);
}

}  // namespace client
