#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace framework {

class TutorialMarker;

/// One step of a tutorial. It ends right after its start action, unless that action makes the manager wait:
/// for a tap on the element with the step's tag, or until the game lets the manager continue.
class TutorialStep {
public:
    virtual ~TutorialStep() = default;

    virtual bool ShouldActivateMarker(const TutorialMarker& /*marker*/) const { return showMarker; }

    /// The tag of the element that the step points at; empty for none.
    std::string tag;
    bool showMarker = false;
    /// In seconds of real time.
    float showMarkerDelay = 0;
    /// Whether only the tagged element takes taps.
    bool blockInput = false;

    /// `name` and `returnToStep` are stored on the server as the player's progress.
    std::string name;
    std::optional<std::int32_t> returnToStep;
    /// The endpoint of the only request that reports this step to the server. If empty, all requests of a
    /// logged-in player do.
    std::string saveOnEndpoint;

    std::function<void()> onStart;
    std::function<void()> onFinish;
};

}  // namespace framework
