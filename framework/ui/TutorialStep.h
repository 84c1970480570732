#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace framework {

class TutorialMarker;

/// One step of a tutorial. It ends at once, unless its start action lets the manager wait: for a tap on the
/// element that has the step's tag, or for the game to say that it is over.
class TutorialStep {
public:
    virtual ~TutorialStep() = default;

    virtual bool ShouldActivateMarker(const TutorialMarker& /*marker*/) const { return showMarker; }

    /// Of the element that the step points at; empty for none.
    std::string tag;
    bool showMarker = false;
    /// In real seconds.
    float showMarkerDelay = 0;
    /// Whether only the tagged element takes taps.
    bool blockInput = false;

    /// What the server keeps of it.
    std::string name;
    std::optional<std::int32_t> returnToStep;
    /// The one request that reports this step; empty when all of them do.
    std::string saveOnEndpoint;

    std::function<void()> onStart;
    std::function<void()> onFinish;
};

}  // namespace framework
