#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/animator/Property.h"
#include "engine/motion/tween/Ease.h"

namespace engine {

/// How one property of one node changes during a clip.
struct AnimationTrack {
    struct Key {
        float time;
        Property::Value value;
        /// On the way to this key.
        Easing ease;
    };

    /// Puts what the clip says about this time into a value. `rest` is the one that the property has by
    /// itself.
    void Apply(float time, const Property::Value& rest, Property::Value& value) const;

    std::string node;
    Property property;
    /// The numbers that it changes.
    std::size_t first = 0;
    std::size_t count = 0;
    /// Whether the numbers are added to those at rest.
    bool isOffset = false;
    std::vector<Key> keys;
};

/// A call at a certain time of a clip: `[0.5, "Dice.ShowReward"]` or `[0.5, "Body:Sounds.Play", "hit"]`.
struct AnimationEvent {
    float time = 0;
    /// The path from the animated node to where the component is looked for, there and above.
    std::string node;
    const ComponentType* type = nullptr;
    const MethodInfo* method = nullptr;
    std::shared_ptr<const void> argument;

    /// Reports what goes wrong.
    void Call(Node& animated) const;
};

/// A movement, drawn as changes of described fields over time. The README of the content folder describes the
/// format.
class AnimationClip {
public:
    struct Tracks {
        std::vector<AnimationTrack> all;
    };

    static void Describe(Descriptor<AnimationClip>& d);

    /// Until the last key and event, unless data says more.
    float Length() const;
    bool Loops() const { return _loops; }
    const std::vector<AnimationTrack>& GetTracks() const { return _tracks.all; }
    /// By time.
    const std::vector<AnimationEvent>& Events() const { return _events; }

private:
    void SetEvents(std::vector<AnimationEvent> events);

    float _length = 0;
    bool _loops = false;
    Tracks _tracks;
    std::vector<AnimationEvent> _events;
};

template <>
struct Codec<AnimationClip::Tracks> {
    static void Read(AnimationClip::Tracks& value, const Json& json, DataReader& reader);
};

template <>
struct Codec<AnimationEvent> {
    static void Read(AnimationEvent& value, const Json& json, DataReader& reader);
};

}  // namespace engine
