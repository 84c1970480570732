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

/// Where particles begin and where they fly to: from the node to all sides, from within a circle outwards,
/// from a base line upwards within an angle, or from anywhere in a rectangle upwards.
enum class ParticleShape { Point, Circle, Cone, Rectangle };

template <>
struct EnumNames<ParticleShape> {
    static constexpr std::pair<std::string_view, ParticleShape> VALUES[] = {
        {"point", ParticleShape::Point},
        {"circle", ParticleShape::Circle},
        {"cone", ParticleShape::Cone},
        {"rectangle", ParticleShape::Rectangle}};
};

/// The colour that particles are born with: always the same, or anything between two.
struct ParticleColor {
    Color color;
    std::optional<Color> other;

    bool operator==(const ParticleColor&) const = default;
};

/// One colour or a list of two.
template <>
struct Codec<ParticleColor> {
    static void Read(ParticleColor& value, const Json& json, DataReader& reader);
};

/// Throws out many small pictures: sparks, coins, dust. Plays when it is enabled, in the world or in a
/// canvas.
///
/// Points such as `lifetime` are a range from which each particle gets its own value.
class Particles : public WorldGraphic {
public:
    static void Describe(Descriptor<Particles>& d);

    /// Of particles to come.
    const ParticleColor& StartColor() const { return _startColor; }
    void SetStartColor(const ParticleColor& color) { _startColor = color; }
    /// Multiplies the start colour, from birth to end.
    const Gradient& ColorOverLife() const { return _colorOverLife; }
    void SetColorOverLife(const Gradient& colors);

    /// Begins from the start, unless it is playing.
    void Play();
    /// Those that are there live on.
    void Stop() { _isPlaying = false; }
    /// Removes those that are there.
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
        /// Radians, and those of a second.
        float rotation = 0;
        float spin = 0;
    };
    struct Start {
        Vec2 place;
        Vec2 direction;
    };
    /// What changes over a life, looked up rather than worked out for each particle in each frame.
    struct Moment {
        Color color;
        float size = 1;
        float speed = 1;
    };
    static constexpr std::size_t MOMENTS = 64;

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    void PrepareMoments();
    const Moment& MomentOf(const Particle& particle) const;
    void Advance(Particle& particle, float seconds) const;
    void Emit(float seconds);
    /// What falls due between two times of a round, of which the second is `late` seconds ago.
    void EmitBetween(float from, float to, float late);
    void Add(float age);
    Start FindStart();
    float Between(Vec2 range);
    /// Gravity where the particles are kept: in the scene or at the node.
    Vec2 Pull() const { return {0, -_gravity}; }
    void BuildTrails(Mesh& mesh, const Matrix& toPixels, const Color& tint) const;

    SpritePtr _sprite;
    ParticleColor _startColor;
    Gradient _colorOverLife;
    Curve _sizeOverLife;
    Curve _speedOverLife;

    float _duration = 1;
    bool _loops = false;
    float _rate = 0;
    /// Time and number.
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
    std::array<Moment, MOMENTS> _moments;
    bool _isPlaying = false;
    int _startFrame = 0;
    float _time = 0;
    /// Parts of a particle that the rate has earned so far.
    float _due = 0;
};

}  // namespace engine
