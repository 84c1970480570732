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
        /// The ease of the change from the previous key to this one.
        Easing ease;
    };

    /// Writes the track's value at `time` into `value`. `rest` is the property's value without the animation.
    void Apply(float time, const Property::Value& rest, Property::Value& value) const;

    std::string node;
    Property property;
    /// The track changes `count` of the property's numbers, from index `first` on. `count` is 0 if the value
    /// isn't made of numbers.
    std::size_t first = 0;
    std::size_t count = 0;
    /// Whether the track's numbers are added to the property's value without the animation, instead of
    /// replacing it.
    bool isOffset = false;
    std::vector<Key> keys;
};

/// A method call at a certain time of a clip: `[0.5, "Dice.ShowReward"]` or `[0.5, "Body:Sounds.Play",
/// "hit"]`.
struct AnimationEvent {
    float time = 0;
    /// A path relative to the animator's node. The component is searched for on the node at this path, then
    /// on its ancestors.
    std::string node;
    const ComponentType* type = nullptr;
    const MethodInfo* method = nullptr;
    std::shared_ptr<const void> argument;

    /// Logs all errors instead of throwing them.
    void Call(Node& animated) const;
};

/// An animation: property values that change over time, and method calls at certain times. The README of the
/// content folder describes the format.
class AnimationClip {
public:
    struct Tracks {
        std::vector<AnimationTrack> all;
    };

    static void Describe(Descriptor<AnimationClip>& d);

    /// The time of the last key or event, or the length set in data if that is longer.
    float Length() const;
    bool Loops() const { return _loops; }
    const std::vector<AnimationTrack>& GetTracks() const { return _tracks.all; }
    /// Sorted by time.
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
