/*
 * Reads animation clips from JSON and evaluates them. The codec for tracks goes through the nodes
 * of a clip and appends a track for each property entry that has keys, and the codec for events
 * resolves a text such as "Dice.Land" to a component type and a method. `Apply`, `Length` and
 * `Call` rely on what reading guarantees: a track has at least one key, keys and events are sorted
 * by time, and a kept event has a method.
 */
#include "engine/motion/animator/AnimationClip.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Log.h"
#include "engine/motion/Mix.h"

namespace engine {

namespace {

/// Reads the tracks of one node in a clip.
class TrackReader {
public:
    TrackReader(std::vector<AnimationTrack>& tracks, const std::string& node, DataReader& reader)
        : _tracks(tracks), _node(node), _reader(reader) {}

    void ReadNode(const Json& json) {
        if (!json.Is(Json::Kind::Object))
            return _reader.Error(json, "expected an object with the properties to change");
        for (const auto& [name, value] : json.Members()) {
            // A name with a capital first letter is a component type, whose value holds the
            // properties of that component. Other names are properties of the node itself.
            if (name.empty() || !std::isupper(static_cast<unsigned char>(name.front()))) {
                ReadTrack(nullptr, name, value);
            } else if (const ComponentType* const type = _reader.FindType(value, name)) {
                for (const auto& [field, keys] : value.Members()) ReadTrack(type, field, keys);
            }
        }
    }

private:
    /// Reads the keys of one property. `name` can start with "+", to add to the property's normal value, and
    /// end with the letter of one of its numbers: "+position.x", "color.a".
    void ReadTrack(const ComponentType* type, std::string_view name, const Json& json) {
        const bool isOffset = name.starts_with('+');
        const std::size_t dot = name.find('.');
        // For "+position.x" the dot is at 9, so this takes 8 characters from index 1: "position".
        // Without a dot, `npos` minus 1 is still longer than the name, and the whole rest is
        // taken.
        const auto property = Property::Find(type, name.substr(isOffset, dot - isOffset));
        if (!property)
            return _reader.Error(json,
                                 (type ? type->name : "a node") + " has no \"" + std::string(name) + '"');

        AnimationTrack track{_node, *property};
        track.isOffset = isOffset;
        track.count = static_cast<std::size_t>(property->NumberCount());
        if (dot != std::string_view::npos) {
            constexpr std::string_view LETTERS = "xyzwrgba";
            // Two sets of four letters share the indices 0 to 3: "a" is found at 7, and 7 % 4
            // gives 3. The size check below admits just one character after the dot; without it,
            // "xy" would be found at 0 and pass as "x".
            const std::size_t letter = LETTERS.find(name.substr(dot + 1));
            track.first = letter % 4;
            if (name.size() != dot + 2 || letter == std::string_view::npos || track.first >= track.count)
                return _reader.Error(json, "the property has no such number: \"" + std::string(name) + '"');
            track.count = 1;
        }
        if (isOffset && track.count == 0)
            return _reader.Error(json, "\"+\" works only with numbers: \"" + std::string(name) + '"');
        ReadKeys(track, json);
        // A list with nothing but faulty keys leaves no track, because `Apply` and `Length` access
        // a key without checking.
        if (!track.keys.empty()) _tracks.push_back(std::move(track));
    }

    /// Reads a list of keys, `[time, value]` or `[time, value, ease]`, or a single constant value.
    void ReadKeys(AnimationTrack& track, const Json& json) {
        const auto& items = json.Items();
        // A plain list of numbers such as [1, 2, 3] is one constant value, because its first item
        // isn't a list itself. It becomes a single key at time 0, which `Apply` holds for the
        // whole clip.
        if (items.empty() || !items.front().Is(Json::Kind::List)) {
            track.keys.push_back({0, ReadValue(track, json), {}});
            return;
        }
        for (const Json& item : items) {
            const auto& parts = item.Items();
            if (parts.size() < 2 || parts.size() > 3) {
                _reader.Error(item, "expected a key [time, value] or [time, value, ease]");
                continue;
            }
            AnimationTrack::Key key{0, ReadValue(track, parts[1]), Ease::InOutSine};
            Codec<float>::Read(key.time, parts[0], _reader);
            if (parts.size() == 3) Codec<Easing>::Read(key.ease, parts[2], _reader);
            track.keys.push_back(std::move(key));
        }
        // Stable, so that keys with equal times keep their written order. With the value 0 at time
        // 0, 5 at 1 and 8 at 1, the property moves toward 5 and jumps to 8 at time 1.
        std::ranges::stable_sort(track.keys, {}, &AnimationTrack::Key::time);
    }

    Property::Value ReadValue(const AnimationTrack& track, const Json& json) {
        if (track.count == static_cast<std::size_t>(track.property.NumberCount()))
            return track.property.Read(json, _reader);
        // A track for one letter reads a plain number and puts it at that letter's index, where
        // `Apply` looks for it. The other numbers aren't used.
        Property::Value value;
        Codec<float>::Read(value.numbers[track.first], json, _reader);
        return value;
    }

    std::vector<AnimationTrack>& _tracks;
    const std::string& _node;
    DataReader& _reader;
};

}  // namespace

void AnimationTrack::Apply(float time, const Property::Value& rest, Property::Value& value) const {
    // Finds the first key after `time`. With 10 at 0 s and 20 at 2 s, time 0.5 gives a share of
    // 0.25, which makes 12.5 if the ease is linear. Before the first key and from the last one on,
    // both ends are the same key, so its value holds.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    const Key& from = next == keys.begin() ? *next : *std::prev(next);
    // Values without numbers can't be mixed. They change at once when the time of a key is
    // reached.
    if (count == 0) {
        value.other = from.value.other;
        return;
    }
    const Key& to = next == keys.end() ? from : *next;
    const float span = to.time - from.time;
    // The span is 0 when both ends are the same key. A share of 1 then avoids a division by 0.
    const float share = span > 0 ? to.ease.At((time - from.time) / span) : 1;
    for (std::size_t i = first; i < first + count; ++i)
        value.numbers[i] =
            Mix(from.value.numbers[i], to.value.numbers[i], share) + (isOffset ? rest.numbers[i] : 0);
}

void AnimationEvent::Call(Node& animated) const {
    Component* const target = FindAbove(animated.Find(node), *type);
    if (!target) return log::Error("an animation event can't find its " + type->name, &animated);
    try {
        // An event written without an argument passes null, which the codec accepts only for
        // methods without parameters.
        const void* const arguments[] = {argument.get()};
        method->Call(target, arguments);
    } catch (...) {
        log::Exception(std::current_exception(),
                       type->name + "." + method->Name() + ", called by an animation", target);
    }
}

void AnimationClip::Describe(Descriptor<AnimationClip>& d) {
    d.Field("length", &AnimationClip::_length);
    d.Field("loops", &AnimationClip::_loops);
    d.Field("parts", &AnimationClip::_tracks);
    d.Property("events", &AnimationClip::Events, &AnimationClip::SetEvents);
}

float AnimationClip::Length() const {
    float length = _length;
    for (const AnimationTrack& track : _tracks.all) length = std::max(length, track.keys.back().time);
    return _events.empty() ? length : std::max(length, _events.back().time);
}

void AnimationClip::SetEvents(std::vector<AnimationEvent> events) {
    std::ranges::stable_sort(events, {}, &AnimationEvent::time);
    // An event that couldn't be read still has its null method, which `Call` would dereference.
    std::erase_if(events, [](const AnimationEvent& event) { return !event.method; });
    _events = std::move(events);
}

void Codec<AnimationClip::Tracks>::Read(AnimationClip::Tracks& value, const Json& json, DataReader& reader) {
    if (!json.Is(Json::Kind::Object))
        return reader.Error(json, "expected an object that maps paths to parts");
    value.all.clear();
    for (const auto& [path, part] : json.Members()) TrackReader(value.all, path, reader).ReadNode(part);
}

void Codec<AnimationEvent>::Read(AnimationEvent& value, const Json& json, DataReader& reader) {
    const auto& parts = json.Items();
    const std::string* const call = parts.size() == 2 || parts.size() == 3 ? parts[1].AsText() : nullptr;
    // The last dot separates the method: "Body:Sounds.Play" gives the node "Body", the type
    // "Sounds" and the method "Play".
    const std::size_t dot = call ? call->rfind('.') : std::string::npos;
    if (dot == std::string::npos)
        return reader.Error(json,
                            "expected an event such as [0.5, \"Dice.Land\"] or [0.5, \"Dice.Show\", 3]");
    // Compared with the count at the end, so that `value` is replaced only by an event that was
    // read without errors.
    const int errors = reader.ErrorCount();
    AnimationEvent event;
    Codec<float>::Read(event.time, parts[0], reader);

    std::string_view type = std::string_view(*call).substr(0, dot);
    if (const std::size_t colon = type.find(':'); colon != std::string_view::npos) {
        event.node = type.substr(0, colon);
        type.remove_prefix(colon + 1);
    }
    event.type = reader.FindType(parts[1], type);
    if (!event.type) return;
    event.method = event.type->info.FindMethod(std::string_view(*call).substr(dot + 1));
    if (!event.method)
        return reader.Error(parts[1], event.type->name + " has no method " + call->substr(dot + 1));
    if (parts.size() == 3) {
        event.argument = event.method->ReadArgument(parts[2], reader);
    } else if (!event.method->Parameters().empty()) {
        reader.Error(json, *call + " needs an argument");
    }
    if (reader.ErrorCount() == errors) value = std::move(event);
}

}  // namespace engine
