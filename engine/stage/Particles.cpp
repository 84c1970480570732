/*
 * Simulates particles on the CPU and draws them as one quad each, with optional trails. Each frame
 * first moves and removes the old particles, then emits new ones that are brought forward to the
 * end of the frame, so that emission doesn't depend on the frame rate. Particles live in the
 * node's space if they follow it, otherwise in scene space, and Build picks the matching matrix.
 * Curves over a particle's life are read from a table, which must be prepared before particles use
 * it.
 */
#include "engine/stage/Particles.h"

#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "engine/stage/Ribbon.h"

namespace engine {
namespace {

// The points divide a trail evenly by time: with 5, they lie at 0, 1/4, 1/2, 3/4 and 1 of its
// duration.
constexpr std::size_t TRAIL_POINTS = 5;

// The mean scale of a matrix, as the root of its area factor: scales of 2 and 8 give 4. The
// absolute value allows for mirrored nodes.
float SizeOf(const Matrix& matrix) {
    return std::sqrt(std::abs(matrix.Determinant()));
}

}  // namespace

void Codec<ParticleColor>::Read(ParticleColor& value, const Json& json, DataReader& reader) {
    if (!json.Is(Json::Kind::List)) {
        // The value may still hold a second colour from before, which would keep the random blend
        // going.
        value.other.reset();
        Codec<Color>::Read(value.color, json, reader);
    } else if (json.Items().size() == 2) {
        Codec<Color>::Read(value.color, json.Items()[0], reader);
        Codec<Color>::Read(value.other.emplace(), json.Items()[1], reader);
    } else {
        reader.Error(json, "expected one colour or a list of two");
    }
}

void Particles::Describe(Descriptor<Particles>& d) {
    d.Base<WorldGraphic>();
    d.Field("sprite", &Particles::_sprite);
    d.Property("startColor", &Particles::StartColor, &Particles::SetStartColor);
    d.Property("colorOverLife", &Particles::ColorOverLife, &Particles::SetColorOverLife);
    d.Field("sizeOverLife", &Particles::_sizeOverLife);
    d.Field("speedOverLife", &Particles::_speedOverLife);
    d.Field("duration", &Particles::_duration);
    d.Field("loops", &Particles::_loops);
    d.Field("rate", &Particles::_rate);
    d.Field("bursts", &Particles::_bursts);
    d.Field("maxCount", &Particles::_maxCount);
    d.Field("shape", &Particles::_shape);
    d.Field("radius", &Particles::_radius);
    d.Field("angle", &Particles::_angle);
    d.Field("area", &Particles::_area);
    d.Field("lifetime", &Particles::_lifetime);
    d.Field("speed", &Particles::_speed);
    d.Field("size", &Particles::_size);
    d.Field("rotation", &Particles::_rotation);
    d.Field("spin", &Particles::_spin);
    d.Field("gravity", &Particles::_gravity);
    d.Field("trailSeconds", &Particles::_trailSeconds);
    d.Field("trailColors", &Particles::_trailColors);
    d.Field("followsNode", &Particles::_followsNode);
    d.Field("realTime", &Particles::_isRealTime);
    d.Field("seed", &Particles::_seed);
    d.Methods<&Particles::Play, &Particles::Stop, &Particles::Clear>();
}

void Particles::SetColorOverLife(const Gradient& colors) {
    _colorOverLife = colors;
    // Renews the table at once, so that particles already in flight change colour, too.
    PrepareLifeValues();
    SetDirty();
}

void Particles::Play() {
    // Calling this while the emission runs changes nothing. It doesn't restart the effect.
    if (_isPlaying || !IsActiveAndEnabled()) return;
    _isPlaying = true;
    _startFrame = GetEngine().GetClock().Frame();
    _time = 0;
    _due = 0;
    // A fixed seed gives the same sequence of random numbers at each start, while 0 gives a
    // different seed each time.
    _random.seed(_seed != 0 ? static_cast<unsigned>(_seed) : std::random_device()());
    PrepareLifeValues();
}

void Particles::Clear() {
    _particles.clear();
    SetDirty();
}

void Particles::OnEnable() {
    WorldGraphic::OnEnable();
    Play();
}

void Particles::OnDisable() {
    Stop();
    Clear();
}

void Particles::LateUpdate() {
    const Clock& clock = GetEngine().GetClock();
    const float seconds = _isRealTime ? clock.RealDelta() : clock.Delta();
    // After the emission has ended, the updates go on until the last particle is gone.
    if (seconds <= 0 || (!_isPlaying && _particles.empty())) return;
    // Must come before Emit. New particles have already been moved to the end of this frame, so
    // moving them here as well would age them twice.
    for (Particle& particle : _particles) Advance(particle, seconds);
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    // The time of the first frame passed before the particles were started, so it doesn't count.
    if (_isPlaying && clock.Frame() != _startFrame) Emit(seconds);
    SetDirty();
}

void Particles::PrepareLifeValues() {
    for (std::size_t i = 0; i < LIFE_STEPS; ++i) {
        // Runs from 0 to 1 inclusive, so the table holds both ends of each curve. A size or speed
        // curve without keys counts as 1.
        const float share = static_cast<float>(i) / (LIFE_STEPS - 1);
        _lifeValues[i] = {_colorOverLife.At(share),
                          _sizeOverLife.Keys().empty() ? 1 : _sizeOverLife.At(share),
                          _speedOverLife.Keys().empty() ? 1 : _speedOverLife.At(share)};
    }
}

const Particles::LifeValues& Particles::LifeValuesOf(const Particle& particle) const {
    // The limit of 1 keeps the index within the table, and adding 0.5 below rounds to the nearest
    // step. The lifetime can't be zero because Add gives it a minimum.
    const float share = std::min(particle.age / particle.lifetime, 1.0f);
    return _lifeValues[static_cast<std::size_t>(share * (LIFE_STEPS - 1) + 0.5f)];
}

void Particles::Advance(Particle& particle, float seconds) const {
    // Uses the mean velocity of the time step, which is exact for constant gravity. From rest with
    // a gravity of -10, one second moves a particle by -5 and leaves a velocity of -10. The speed
    // curve scales only the movement, never the stored velocity.
    const Vec2 gravity = Gravity();
    particle.place +=
        (particle.velocity + gravity * (seconds / 2)) * (seconds * LifeValuesOf(particle).speed);
    particle.velocity += gravity * seconds;
    particle.rotation += particle.spin * seconds;
    particle.age += seconds;
}

void Particles::Emit(float seconds) {
    // After a long frame, skips the loops whose particles have all disappeared by now.
    const float round = std::max(_duration, 0.01f);
    // The minimum for `round` also matters to the loop below: with a duration of 0, a looping
    // effect would use up no time there and never finish.
    if (_loops) seconds = std::min(seconds, round + std::max(_lifetime.x, _lifetime.y));
    while (seconds > 0 && _isPlaying) {
        // Splits the frame where a loop ends. With a duration of 1, a time of 0.9 and a frame of
        // 0.3 seconds, a looping effect emits from 0.9 to 1, which ended 0.2 seconds ago, and then
        // from 0 to 0.2.
        const float end = std::min(_time + seconds, round);
        seconds -= end - _time;
        EmitBetween(_time, end, std::max(seconds, 0.0f));
        _time = end;
        if (end < round) return;
        _time = 0;
        _isPlaying = _loops;
    }
}

// Emits what falls between two times of a loop. `late` is how long ago `to` was at the end of the
// frame, and it is added to each particle's age.
void Particles::EmitBetween(float from, float to, float late) {
    for (const Vec2 burst : _bursts) {
        // The start is included and the end is not, so a burst on the border between two frames
        // fires once.
        if (burst.x < from || burst.x >= to) continue;
        for (int i = 0; i < static_cast<int>(burst.y); ++i) Add(to - burst.x + late);
    }
    if (_rate <= 0) return;
    // `_due` carries fractions over to the next frame. At a rate of 10, 0.25 seconds add 2.5: two
    // particles start with ages of 0.15 and 0.05, and 0.5 remains. This spaces them evenly even
    // within a long frame.
    for (_due += (to - from) * _rate; _due >= 1; --_due) Add((_due - 1) / _rate + late);
}

void Particles::Add(float age) {
    if (Count() >= _maxCount) return;
    Start start = FindStart();
    float scale = 1;
    // Particles that don't follow the node are converted to scene space once, at birth, and later
    // movements of the node leave them behind. The converted direction carries the node's scale,
    // so the speed grows with it.
    if (!_followsNode) {
        const Matrix& toScene = Owner().ToWorld();
        scale = SizeOf(toScene);
        start = {toScene.Point(start.place), toScene.Direction(start.direction)};
    }
    // The initialisers run in the written order, and each draws from the same random sequence.
    // Reordering them changes what a given seed looks like.
    Particle particle{.place = start.place,
                      .velocity = start.direction * Between(_speed),
                      .color = _startColor.color,
                      .lifetime = std::max(Between(_lifetime), 0.01f),
                      .size = Between(_size) * scale,
                      .rotation = Between(_rotation) * DEGREE,
                      .spin = Between(_spin) * DEGREE};
    if (_startColor.other) particle.color = Color::Lerp(particle.color, *_startColor.other, Between({0, 1}));
    Advance(particle, age);
    // After a long frame, a particle may have outlived its time before it was ever shown.
    if (particle.age < particle.lifetime) _particles.push_back(particle);
}

Particles::Start Particles::FindStart() {
    switch (_shape) {
        case ParticleShape::Point:
            return {{}, DirectionAt(Between({0, 360}))};
        case ParticleShape::Circle: {
            const Vec2 direction = DirectionAt(Between({0, 360}));
            // The square root spreads the particles evenly over the circle.
            return {direction * (_radius * std::sqrt(Between({0, 1}))), direction};
        }
        case ParticleShape::Cone: {
            const float share = Between({-1, 1});
            // One random number sets both place and tilt, so directions fan outwards. With an
            // angle of 30, the right end points to 60 degrees, the middle straight up and the left
            // end to 120.
            return {{share * _radius, 0}, DirectionAt(90 - share * _angle)};
        }
        case ParticleShape::Rectangle:
            return {_area * Vec2{Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f})}, {0, 1}};
    }
    return {};
}

// The ends may come in either order, which the standard distribution wouldn't allow if it got them
// directly.
float Particles::Between(Vec2 range) {
    return std::uniform_real_distribution<float>(0, 1)(_random) * (range.y - range.x) + range.x;
}

void Particles::Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) {
    const Matrix& toScene = Owner().ToWorld();
    // A node scaled to zero has no inverse, which the next step may need.
    if (_particles.empty() || toScene.Determinant() == 0) return;
    // For particles in scene space, the inverse cancels the node's own transform, which is part of
    // `toPixels`.
    const Matrix place = _followsNode ? toPixels : toPixels * toScene.Inverse();
    // Trails come first, so that the particles lie on top of them.
    if (_trailSeconds > 0) BuildTrails(mesh, place, tint);

    const auto [texture, uvMin, uvMax] = _sprite ? _sprite->Region() : TextureRegion();
    // The particle's size applies to the sprite's longer side: a sprite of 40 x 80 gives 0.5 x 1,
    // so a size of 10 is drawn as 5 x 10.
    const Vec2 shape = _sprite ? _sprite->size / std::max(_sprite->size.x, _sprite->size.y) : Vec2{1, 1};
    mesh.Use(texture);
    // Taken after the trails were added, because AddQuads must turn only the vertices from here on
    // into quads.
    const std::size_t first = mesh.vertices.size();
    mesh.vertices.reserve(first + _particles.size() * 4);
    mesh.indices.reserve(mesh.indices.size() + _particles.size() * 6);
    for (const Particle& particle : _particles) {
        const LifeValues& values = LifeValuesOf(particle);
        const Color32 color(particle.color * values.color * tint);
        const float half = particle.size * values.size / 2;
        const Vec2 turn = Vec2{std::cos(particle.rotation), std::sin(particle.rotation)} * half;
        const Vec2 right = place.Direction(turn * shape.x);
        const Vec2 up = place.Direction(Vec2{-turn.y, turn.x} * shape.y);
        const Vec2 center = place.Point(particle.place);
        mesh.vertices.push_back({center - right + up, color, uvMin});
        mesh.vertices.push_back({center + right + up, color, {uvMax.x, uvMin.y}});
        mesh.vertices.push_back({center + right - up, color, uvMax});
        mesh.vertices.push_back({center - right - up, color, {uvMin.x, uvMax.y}});
    }
    mesh.AddQuads(first);
}

void Particles::BuildTrails(Mesh& mesh, const Matrix& toPixels, const Color& tint) const {
    const float scale = SizeOf(toPixels);
    std::array<RibbonPoint, TRAIL_POINTS> points;
    for (const Particle& particle : _particles) {
        const LifeValues& values = LifeValuesOf(particle);
        // A young particle's trail reaches back no further than its birth.
        const float length = std::min(_trailSeconds, particle.age);
        for (std::size_t i = 0; i < TRAIL_POINTS; ++i) {
            // Goes back along the particle's path, to where it was `before` seconds ago.
            const float share = static_cast<float>(i) / (TRAIL_POINTS - 1);
            const float before = share * length;
            // Reverses the motion from Advance: the place `before` seconds ago differs by gravity
            // * before² / 2 - velocity * before. Without gravity, a velocity of 10 and 0.1 seconds
            // lead 1 unit back. The present speed factor stands in for the whole way.
            const Vec2 way = (Gravity() * (before / 2) - particle.velocity) * (before * values.speed);
            // The width is in pixels, hence `scale`, and narrows from half the particle's size at
            // its centre to nothing at the tail.
            points[i] = {toPixels.Point(particle.place + way),
                         particle.size * values.size * scale * (1 - share) / 2,
                         Color32(particle.color * values.color * _trailColors.At(share) * tint)};
        }
        AddRibbon(mesh, points);
    }
}

}  // namespace engine
