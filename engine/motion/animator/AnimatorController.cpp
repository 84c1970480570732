/*
 * Builds an `AnimatorController` from JSON in two steps: the document is read at once, and a
 * returned function turns it into the controller. That function copies the base controller, adds
 * parameters and layers, replaces clips and finally collects the slots. The order matters, because
 * conditions and replacement clips look up names that earlier steps have added. Transitions and
 * conditions then keep list indices instead of names. Mistakes in the data are reported to the
 * `DataReader`.
 */
#include "engine/motion/animator/AnimatorController.h"

#include <algorithm>
#include <charconv>

namespace engine {

/// Keeps a JSON member unread until the names that it refers to are known.
template <>
struct Codec<const Json*> {
    // The pointer leads into the document that is being read, so it is valid only while that
    // document exists.
    static void Read(const Json*& value, const Json& json, DataReader&) { value = &json; }
};

namespace {

using Parameter = AnimatorController::Parameter;
using ParameterKind = AnimatorController::ParameterKind;
using Comparison = AnimatorController::Comparison;
using Condition = AnimatorController::Condition;
using Transition = AnimatorController::Transition;
using State = AnimatorController::State;
using Layer = AnimatorController::Layer;

struct LayerFields {
    const Json* states = nullptr;
    const Json* any = nullptr;

    static void Describe(Descriptor<LayerFields>& d) {
        d.Field("states", &LayerFields::states);
        d.Field("any", &LayerFields::any);
    }
};

/// The fields of the first layer are members of the controller itself.
struct ControllerFields : LayerFields {
    AnimatorControllerPtr base;
    const Json* parameters = nullptr;
    const Json* layers = nullptr;
    const Json* clips = nullptr;

    static void Describe(Descriptor<ControllerFields>& d) {
        d.Base<LayerFields>();
        d.Field("base", &ControllerFields::base);
        d.Field("parameters", &ControllerFields::parameters);
        d.Field("layers", &ControllerFields::layers);
        d.Field("clips", &ControllerFields::clips);
    }
};

struct StateFields {
    const Json* clip = nullptr;
    const Json* to = nullptr;

    static void Describe(Descriptor<StateFields>& d) {
        d.Field("clip", &StateFields::clip);
        d.Field("to", &StateFields::to);
    }
};

struct TransitionFields {
    std::string state;
    std::string conditions;
    std::optional<float> exit;
    float fade = 0;

    static void Describe(Descriptor<TransitionFields>& d) {
        d.Field("state", &TransitionFields::state).Required();
        d.Field("if", &TransitionFields::conditions);
        d.Field("exit", &TransitionFields::exit);
        d.Field("fade", &TransitionFields::fade);
    }
};

/// Clips that are shorter than this, in seconds, don't loop: an empty clip would loop endlessly within one
/// frame.
constexpr float SHORTEST_LOOP = 0.001f;

// A sign that begins with another one must come before it. If "<" were tried first, "speed <= 3"
// would be split there and leave "= 3", which isn't a number.
constexpr std::pair<std::string_view, Comparison> COMPARISONS[] = {
    {"==", Comparison::Equal}, {"!=", Comparison::NotEqual},       {"<=", Comparison::LessOrEqual},
    {"<", Comparison::Less},   {">=", Comparison::GreaterOrEqual}, {">", Comparison::Greater}};

std::string_view Trim(std::string_view text) {
    const std::size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

}  // namespace

// Fills one controller, as a friend that appends directly to its private lists. Transitions and
// conditions store positions in these lists, so nothing may be removed or reordered while reading.
class ControllerReader {
public:
    ControllerReader(AnimatorController& controller, DataReader& reader)
        : _controller(controller), _reader(reader) {}

    void Read(const Json& json) {
        ControllerFields fields;
        _reader.ReadFields(json, &fields, TypeOf<ControllerFields>(), "asset");
        // This assignment replaces the whole controller, so it must come before the other steps.
        // The copied indices stay right, because those steps only append parameters and layers.
        if (fields.base) _controller = *fields.base;
        // Conditions store the index of a parameter, so the parameters must be there before a
        // layer is read.
        if (fields.parameters) ReadParameters(*fields.parameters);
        if (fields.states) ReadLayer("Base Layer", fields);
        if (fields.layers) {
            for (const auto& [name, value] : fields.layers->Members()) {
                LayerFields layer;
                _reader.ReadFields(value, &layer, TypeOf<LayerFields>());
                ReadLayer(name, layer);
            }
        }
        // Clips are assigned by state name, so all layers must exist by now. This also reaches the
        // states copied from the base.
        if (fields.clips) ReplaceClips(*fields.clips);
        // The slots copied from the base may no longer fit the clips, so they are collected anew.
        _controller.CollectSlots();
    }

private:
    void ReadParameters(const Json& json);
    void ReadLayer(const std::string& name, const LayerFields& fields);
    std::vector<Transition> ReadTransitions(const Layer& layer, const Json* json);
    void ReadConditions(Transition& transition, std::string_view text, const Json& at);
    std::shared_ptr<const AnimationClip> ReadClip(const Json& json);
    void ReplaceClips(const Json& json);

    AnimatorController& _controller;
    DataReader& _reader;
};

void ControllerReader::ReadParameters(const Json& json) {
    for (const auto& [name, value] : json.Members()) {
        if (const auto isOn = value.AsBool()) {
            _controller._parameters.push_back({name, ParameterKind::Bool, *isOn ? 1.0 : 0.0});
        } else if (value.IsNumber()) {
            const bool isInt = value.Is(Json::Kind::Integer);
            _controller._parameters.push_back(
                {name, isInt ? ParameterKind::Int : ParameterKind::Float, *value.AsFloat()});
        } else if (value.AsText() && *value.AsText() == "trigger") {
            _controller._parameters.push_back({name, ParameterKind::Trigger, 0});
        } else {
            _reader.Error(value,
                          "expected a parameter's initial value: true, false, a number or \"trigger\"");
        }
    }
}

void ControllerReader::ReadLayer(const std::string& name, const LayerFields& fields) {
    Layer layer{name, {}, {}};
    // A layer starts in its first state, so one without states isn't added.
    if (!fields.states || fields.states->Members().empty()) return;
    // All states are created first, because transitions can lead to later ones.
    for (const auto& state : fields.states->Members())
        layer.states.push_back({state.name, state.name, {}, {}});
    // Both lists have the same order, because the loop above has added one state per member.
    for (std::size_t i = 0; i < layer.states.size(); ++i) {
        StateFields state;
        _reader.ReadFields(fields.states->Members()[i].value, &state, TypeOf<StateFields>());
        if (state.clip) layer.states[i].clip = ReadClip(*state.clip);
        layer.states[i].transitions = ReadTransitions(layer, state.to);
    }
    layer.any = ReadTransitions(layer, fields.any);
    _controller._layers.push_back(std::move(layer));
}

std::vector<Transition> ControllerReader::ReadTransitions(const Layer& layer, const Json* json) {
    std::vector<Transition> transitions;
    if (!json) return transitions;
    if (!json->Is(Json::Kind::List)) _reader.Error(*json, "expected a list of transitions");
    for (const Json& item : json->Items()) {
        TransitionFields fields;
        _reader.ReadFields(item, &fields, TypeOf<TransitionFields>());
        const auto state = std::ranges::find(layer.states, fields.state, &State::name);
        // An unknown target drops this transition, but the rest of the list is still read.
        if (state == layer.states.end()) {
            _reader.Error(item, "there is no state \"" + fields.state + '"');
            continue;
        }
        Transition transition{
            static_cast<std::size_t>(state - layer.states.begin()), {}, fields.exit, fields.fade, false};
        ReadConditions(transition, fields.conditions, item);
        // Without conditions or an exit time, the transition happens at the end of the clip.
        if (transition.conditions.empty() && !transition.exit) transition.exit = 1;
        transitions.push_back(std::move(transition));
    }
    return transitions;
}

/// Reads conditions such as "run", "!run" and "attack & emotion == 3".
void ControllerReader::ReadConditions(Transition& transition, std::string_view text, const Json& at) {
    while (!Trim(text).empty()) {
        // For "attack & emotion == 3", `end` is 7: the name becomes "attack", and 8 characters are
        // removed. The next search finds no "&", so `end` is the size of the text. The second
        // `min` then keeps `remove_prefix` within the text, which becomes empty and ends the loop.
        const std::size_t end = std::min(text.find('&'), text.size());
        std::string_view name = Trim(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));

        // Without a sign, the condition is "not equal to 0", so "run" holds while the parameter is
        // set. A leading "!" turns this into "equal to 0".
        Condition condition{0, Comparison::NotEqual, 0};
        if (name.starts_with('!')) {
            condition.comparison = Comparison::Equal;
            name = Trim(name.substr(1));
        }
        for (const auto& [sign, comparison] : COMPARISONS) {
            const std::size_t place = name.find(sign);
            if (place == std::string_view::npos) continue;
            const std::string_view number = Trim(name.substr(place + sign.size()));
            const char* const numberEnd = number.data() + number.size();
            // The number must reach to the end, so "3x" is an error. Empty text needs its own
            // test, because `from_chars` then returns the start, which is also the end.
            if (std::from_chars(number.data(), numberEnd, condition.value).ptr != numberEnd || number.empty())
                return _reader.Error(at, "expected a number after \"" + std::string(sign) + '"');
            condition.comparison = comparison;
            name = Trim(name.substr(0, place));
            break;
        }
        const auto parameter = std::ranges::find(_controller._parameters, NameHash(name), &Parameter::id);
        if (parameter == _controller._parameters.end())
            return _reader.Error(at, "there is no parameter \"" + std::string(name) + '"');
        condition.parameter = static_cast<std::size_t>(parameter - _controller._parameters.begin());
        transition.conditions.push_back(condition);
        // One trigger among the conditions is enough, wherever it stands, so the flag is
        // accumulated and not overwritten.
        transition.isTriggered |= parameter->kind == ParameterKind::Trigger;
    }
}

/// Reads a clip that is given by its path or defined in place.
std::shared_ptr<const AnimationClip> ControllerReader::ReadClip(const Json& json) {
    std::shared_ptr<const AnimationClip> clip;
    if (json.Is(Json::Kind::Object)) {
        auto read = std::make_shared<AnimationClip>();
        Codec<AnimationClip>::Read(*read, json, _reader);
        clip = std::move(read);
    } else {
        Codec<std::shared_ptr<const AnimationClip>>::Read(clip, json, _reader);
    }
    return clip;
}

// Gives states other clips by name but leaves their transitions alone, so a controller can reuse
// the logic of its base with different animations. The same name may occur in several layers; all
// those states then share one clip.
void ControllerReader::ReplaceClips(const Json& json) {
    for (const auto& [name, value] : json.Members()) {
        const std::shared_ptr<const AnimationClip> clip = ReadClip(value);
        bool isThere = false;
        for (Layer& layer : _controller._layers) {
            for (State& state : layer.states) {
                if (state.name != name) continue;
                state.clip = clip;
                isThere = true;
            }
        }
        if (!isThere) _reader.Error(value, "there is no state \"" + name + '"');
    }
}

// Gives each distinct pair of node and property one slot, which all states and layers share.
// `state.slots` runs parallel to the clip's tracks: its entry 2 is the slot of track 2. The lists
// are cleared first, because a controller with a base starts with copies of the old ones.
void AnimatorController::CollectSlots() {
    _slots.clear();
    for (Layer& layer : _layers) {
        for (State& state : layer.states) {
            state.slots.clear();
            if (!state.clip) continue;
            state.length = state.clip->Length();
            state.loops = state.clip->Loops() && state.length >= SHORTEST_LOOP;
            for (const AnimationTrack& track : state.clip->GetTracks()) {
                auto slot = std::ranges::find_if(_slots, [&](const Slot& s) {
                    return s.node == track.node && s.property == track.property;
                });
                // Inserting can move the list to new memory, so the iterator is taken from
                // `insert`. For the same reason, states store indices.
                if (slot == _slots.end()) slot = _slots.insert(slot, {track.node, track.property});
                // A track with `first` 1 and `count` 2 gives (4 - 1) << 1 = 6, which are bits 1
                // and 2. The masks of all tracks of the slot are combined, so the slot covers
                // every number that at least one clip changes.
                slot->mask |= ((1u << track.count) - 1) << track.first;
                state.slots.push_back(static_cast<std::size_t>(slot - _slots.begin()));
            }
        }
    }
}

FinishLoading<AnimatorController> LoadAnimatorController(Resources& content, const std::string& path) {
    auto json = content.ReadJson(path);
    if (!json) return {};
    // The function shares ownership of the document, which keeps the raw JSON pointers valid while
    // the reader works. `content` is captured by reference, so it must still exist when the
    // function is called.
    return [&content, json = std::make_shared<const Json>(std::move(*json))] {
        auto controller = std::make_shared<AnimatorController>();
        DataReader reader(content);
        ControllerReader(*controller, reader).Read(*json);
        return controller;
    };
}

}  // namespace engine
