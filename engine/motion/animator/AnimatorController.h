#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Resources.h"
#include "engine/motion/animator/AnimationClip.h"
#include "engine/motion/animator/NameHash.h"

namespace engine {

/// What an Animator plays and when: in each layer one state at a time, each state with its clip, and
/// transitions that parameters set off. The README of the content folder describes the format.
class AnimatorController {
public:
    enum class ParameterKind { Bool, Int, Float, Trigger };
    struct Parameter {
        NameHash id;
        ParameterKind kind;
        /// Switches are 0 or 1.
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
        /// All must hold.
        std::vector<Condition> conditions;
        /// The share of the clip after which it may happen; at any time when there is none.
        std::optional<float> exit;
        float fade;
        /// Uses up a trigger.
        bool isTriggered;
    };

    struct State {
        NameHash id;
        std::string name;
        std::shared_ptr<const AnimationClip> clip;
        std::vector<Transition> transitions;
        float length = 0;
        bool loops = false;
        /// For each of the clip's tracks the number of its slot.
        std::vector<std::size_t> slots;
    };

    struct Layer {
        std::string name;
        /// It begins with the first.
        std::vector<State> states;
        /// From whichever state it is in.
        std::vector<Transition> any;
    };

    /// A property that some clip changes.
    struct Slot {
        std::string node;
        Property property;
        /// A bit for each number that is changed.
        unsigned mask = 0;
    };

    const std::vector<Parameter>& Parameters() const { return _parameters; }
    const std::vector<Layer>& Layers() const { return _layers; }
    const std::vector<Slot>& Slots() const { return _slots; }

private:
    friend class ControllerReader;

    /// To call when all clips are there.
    void CollectSlots();

    std::vector<Parameter> _parameters;
    std::vector<Layer> _layers;
    std::vector<Slot> _slots;
};

using AnimatorControllerPtr = std::shared_ptr<const AnimatorController>;

FinishLoading<AnimatorController> LoadAnimatorController(Resources& content, const std::string& path);

}  // namespace engine
