#pragma once

#include <array>
#include <optional>
#include <random>
#include <vector>

#include "engine/data/Curve.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Gradient.h"
#include "engine/stage/WorldGraphic.h"

namespace engine {

/// Where particles start, and in which direction they fly. Point: from the node in all directions. Circle:
/// from anywhere in a circle, outwards. Cone: upwards from a horizontal line, spreading by an angle.
/// Rectangle: straight up from anywhere in a rectangle.
enum class ParticleShape { Point, Circle, Cone, Rectangle };

template <>
struct EnumNames<ParticleShape> {
    static constexpr std::pair<std::string_view, ParticleShape> VALUES[] = {
        {"point", ParticleShape::Point},
        {"circle", ParticleShape::Circle},
        {"cone", ParticleShape::Cone},
        {"rectangle", ParticleShape::Rectangle}};
};

/// The colour of new particles: always the same, or a random mix of two colours.
struct ParticleColor {
    Color color;
    std::optional<Color> other;

    bool operator==(const ParticleColor&) const = default;
};

/// Written as one colour or a list of two.
template <>
struct Codec<ParticleColor> {
    static void Read(ParticleColor& value, const Json& json, DataReader& reader);
};

/// Emits many small pictures, such as sparks, coins or dust. Starts when it is enabled, and works in the
/// world and in canvases.
///
/// The fields `lifetime`, `speed`, `size`, `rotation` and `spin` are ranges, from which each particle gets a
/// random value.
class Particles : public WorldGraphic {
public:
    static void Describe(Descriptor<Particles>& d);

    /// The colour of new particles. Existing ones don't change.
    const ParticleColor& StartColor() const { return _startColor; }
    void SetStartColor(const ParticleColor& color) { _startColor = color; }
    /// Multiplies the start colour, over each particle's life.
    const Gradient& ColorOverLife() const { return _colorOverLife; }
    void SetColorOverLife(const Gradient& colors);

    /// Starts emitting from the beginning, unless the effect is already playing or is disabled.
    void Play();
    /// Stops emitting. Existing particles remain until the end of their lives.
    void Stop() { _isPlaying = false; }
    /// Removes all existing particles.
    void Clear();

    int Count() const { return static_cast<int>(_particles.size()); }

    void Build(Mesh& mesh, const Matrix& toPixels, const Color& tint) override;
    void ListPictures(std::vector<PicturePtr>& pictures) const override {
        if (_sprite) pictures.push_back(_sprite->picture);
    }

private:
    struct Particle {
        Vec2 place;
        Vec2 velocity;
        Color color;
        float age = 0;
        float lifetime = 1;
        float size = 1;
        /// In radians.
        float rotation = 0;
        /// In radians per second.
        float spin = 0;
    };
    struct Start {
        Vec2 place;
        Vec2 direction;
    };
    /// Factors that depend on a particle's age. A table of them is calculated in advance.
    struct LifeValues {
        Color color;
        float size = 1;
        float speed = 1;
    };
    static constexpr std::size_t LIFE_STEPS = 64;

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    void PrepareLifeValues();
    const LifeValues& LifeValuesOf(const Particle& particle) const;
    void Advance(Particle& particle, float seconds) const;
    void Emit(float seconds);
    /// Emits the particles that are due between the times `from` and `to` of the loop. `late` is how many
    /// seconds ago `to` was.
    void EmitBetween(float from, float to, float late);
    void Add(float age);
    Start FindStart();
    float Between(Vec2 range);
    /// The gravity in the particles' coordinates: those of the node if `_followsNode` is set, otherwise those
    /// of the scene.
    Vec2 Gravity() const { return {0, -_gravity}; }
    void BuildTrails(Mesh& mesh, const Matrix& toPixels, const Color& tint) const;

    SpritePtr _sprite;
    ParticleColor _startColor;
    Gradient _colorOverLife;
    Curve _sizeOverLife;
    Curve _speedOverLife;

    float _duration = 1;
    bool _loops = false;
    float _rate = 0;
    /// The time of each burst in seconds, and its number of particles.
    std::vector<Vec2> _bursts;
    int _maxCount = 1000;

    ParticleShape _shape = ParticleShape::Point;
    float _radius = 0;
    float _angle = 30;
    Vec2 _area;

    Vec2 _lifetime{1, 1};
    Vec2 _speed{100, 100};
    Vec2 _size{16, 16};
    Vec2 _rotation;
    Vec2 _spin;
    float _gravity = 0;

    float _trailSeconds = 0;
    Gradient _trailColors;

    bool _followsNode = false;
    bool _isRealTime = false;
    int _seed = 0;

    std::minstd_rand _random;
    std::vector<Particle> _particles;
    std::array<LifeValues, LIFE_STEPS> _lifeValues;
    bool _isPlaying = false;
    int _startFrame = 0;
    float _time = 0;
    /// The fraction of the next particle that `_rate` has already produced.
    float _due = 0;
};

}  // namespace engine
