/*
 * Sends a staggered stream of pieces from one node to another and adds 1 to the counter for each
 * arrival. Play launches them all at once, but each flight begins with its own delay, then pops
 * out, flies along a path and ends in Arrive.
 */
#include "tests/client/gallery/GalleryFlight.h"

#include <cmath>
#include <numbers>

#include "engine/data/Instantiate.h"
#include "engine/motion/tween/Sequence.h"
#include "engine/motion/tween/Tweens.h"

namespace client {
namespace {

constexpr float SECONDS_BETWEEN_COINS = 0.06f;
constexpr float BUMP = 1.35f;

/// Returns an offset within the upper half of a circle. The offsets of successive pieces look random.
engine::Vec3 Scatter(int index) {
    // Multiplying by 0.618 and keeping the fraction spreads the angles without a visible pattern.
    // Piece 1 gets 0.618 of a half circle, about 111 degrees, at reach 60: roughly (-22, 56).
    const float share = std::fmod(static_cast<float>(index) * 0.618f, 1.0f);
    const float angle = share * std::numbers::pi_v<float>;
    const float reach = index % 2 == 0 ? 92.0f : 60.0f;
    return {std::cos(angle) * reach, std::sin(angle) * reach, 0};
}

}  // namespace

void GalleryFlight::Describe(engine::Descriptor<GalleryFlight>& d) {
    d.Field("piece", &GalleryFlight::_piece).Required();
    d.Field("count", &GalleryFlight::_count);
    d.Field("from", &GalleryFlight::_from).Required();
    d.Field("to", &GalleryFlight::_to).Required();
    d.Field("counter", &GalleryFlight::_counter).Required();
    d.Methods<&GalleryFlight::Play>();
}

void GalleryFlight::Play() {
    for (int i = 0; i < _count; ++i) Launch(i);
}

void GalleryFlight::Launch(int index) {
    engine::Node& piece = engine::Instantiate(*_piece, &Owner());
    // The tweens need local positions, so the piece is placed at each node briefly to convert its
    // world position.
    piece.SetWorldPosition(_to->WorldPosition());
    const engine::Vec3 end = piece.LocalPosition();
    piece.SetWorldPosition(_from->WorldPosition());
    const engine::Vec3 out = piece.LocalPosition() + Scatter(index);
    // The piece first swings away from the counter, and then flies up to it in an arc.
    const engine::Vec3 swing = out + engine::Vec3{-26, -22, 0};
    const engine::Vec3 arc = out + (end - out) * 0.5f + engine::Vec3{0, 46, 0};
    // Keeps the piece invisible during its delay.
    piece.SetLocalScale(0);

    engine::Sequence flight(piece);
    // Piece 7 waits 0.42 s and arrives after 0.42 + 0.32 + 0.55 = 1.29 s.
    flight.AppendInterval(static_cast<float>(index) * SECONDS_BETWEEN_COINS);
    flight.Append(engine::tween::LocalPosition(piece, out, 0.32f).SetEase(engine::Ease::OutBack));
    flight.Join(engine::tween::Scale(piece, 1, 0.32f).SetEase(engine::Ease::OutBack));
    flight.Append(engine::tween::LocalPath(piece, {swing, arc, end}, 0.55f).SetEase(engine::Ease::InQuad));
    flight.Join(engine::tween::Scale(piece, 0.8f, 0.55f).SetEase(engine::Ease::InQuad));
    flight.AppendCall([this, &piece] { Arrive(piece); });
}

void GalleryFlight::Arrive(engine::Node& piece) {
    engine::Destroy(piece);
    _counter->Add(1);
    // Pieces arrive 0.06 s apart but a bump lasts 0.35 s, so the previous one must stop before the
    // scale is set again.
    engine::tween::KillAll(*_to);
    _to->SetLocalScale(BUMP);
    engine::tween::Scale(*_to, 1, 0.35f).SetEase(engine::Ease::OutBack);
}

}  // namespace client
