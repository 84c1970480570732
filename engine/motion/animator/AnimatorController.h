#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Resources.h"
#include "engine/motion/animator/AnimationClip.h"
#include "engine/motion/animator/NameHash.h"

namespace engine {

/// Defines what an `Animator` plays. Each layer is in one state at a time. A state can play a clip, and its
/// transitions to other states depend on parameters and on the clip's progress. The README of the content
/// folder describes the format.
class AnimatorController {
public:
    enum class ParameterKind { Bool, Int, Float, Trigger };
    struct Parameter {
        NameHash id;
        ParameterKind kind;
        /// Bools and triggers are 0 or 1.
        double value;
    };

    enum class Comparison { Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };
    struct Condition {
        std::size_t parameter;
        Comparison comparison;
        double value;
    };

    struct Transition {
        std::size_t state;
        /// All must be true.
        std::vector<Condition> conditions;
        /// The fraction of the clip after which the transition can happen; in a looping clip, only exactly
        /// there. If empty, it can happen at any time.
        std::optional<float> exit;
        float fade;
        /// Whether the conditions include a trigger, which the transition then resets.
        bool isTriggered;
    };

    struct State {
        NameHash id;
        std::string name;
        std::shared_ptr<const AnimationClip> clip;
        std::vector<Transition> transitions;
        float length = 0;
        bool loops = false;
        /// The index in `Slots()` for each of the clip's tracks.
        std::vector<std::size_t> slots;
    };

    struct Layer {
        std::string name;
        /// The layer starts in the first state.
        std::vector<State> states;
        /// Transitions that are possible from every state. Only those with a trigger can restart the current
        /// state.
        std::vector<Transition> any;
    };

    /// A property that at least one clip changes.
    struct Slot {
        std::string node;
        Property property;
        /// One bit for each of the property's numbers that a clip changes.
        unsigned mask = 0;
    };

    const std::vector<Parameter>& Parameters() const { return _parameters; }
    const std::vector<Layer>& Layers() const { return _layers; }
    const std::vector<Slot>& Slots() const { return _slots; }

private:
    friend class ControllerReader;

    /// Collects the properties that the clips change. Call this when all clips are set.
    void CollectSlots();

    std::vector<Parameter> _parameters;
    std::vector<Layer> _layers;
    std::vector<Slot> _slots;
};

using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

FinishLoading<AnimatorController> LoadAnimatorController(Resources& content, const std::string& path);

}  // namespace engine
