#pragma once

#include "framework/ui/TutorialStep.h"

namespace client {

/// A step of this game's tutorials, whose progress the server keeps.
class TutorialStep final : public framework::TutorialStep {
public:
    /// Steps that name another request are saved by that one, when the player's action sends it.
    static constexpr std::string_view SAVE_REQUEST = "player/savetutorial";

    TutorialStep() { saveOnEndpoint = SAVE_REQUEST; }

    /// The hand and the frame are shown each on their own.
    bool ShouldActivateMarker(const framework::TutorialMarker& marker) const override;

    /// Tells the server what the player has by now.
    std::optional<std::int32_t> restoreState;
    /// Whether it counts among the steps that the server knows, and is saved when it starts.
    bool sendToBI = false;
    bool showHand = false;
};

}  // namespace client
