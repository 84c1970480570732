#pragma once

#include "framework/ui/TutorialStep.h"

namespace client {

/// A step of this game's tutorials, with what the server needs to save it.
class TutorialStep final : public framework::TutorialStep {
public:
    /// The request that saves a step by default. If a step names another one, it is saved when the player's
    /// action sends that request.
    static constexpr std::string_view SAVE_REQUEST = "player/savetutorial";

    TutorialStep() { saveOnEndpoint = SAVE_REQUEST; }

    /// Returns `showHand` for the hand, and `showMarker` for the frame.
    bool ShouldActivateMarker(const framework::TutorialMarker& marker) const override;

    /// Sent with `SAVE_REQUEST`. The client itself doesn't use this number.
    std::optional<std::int32_t> restoreState;
    /// Whether the step counts in the progress that is reported to the server. If so, it is saved when it
    /// starts, unless it names another request.
    bool sendToBI = false;
    bool showHand = false;
};

}  // namespace client
