#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// The player's progress in the running tutorial, as requests report it to the server.
struct TutorialProgress {
    std::int32_t version = 0;
    std::int32_t stepNo = 0;
    std::int32_t totalSteps = 0;
    std::string stepName;
    std::optional<std::int32_t> returnToStep;
    /// The only request that reports this step to the server. If empty, all requests of a logged-in player
    /// report it.
    std::string saveOnEndpoint;
};

/// The state of the tutorials, for game rules that don't depend on the user interface.
class ITutorialStatus : public ICustomService {
public:
    virtual bool IsAnyTutorialActive() const = 0;
    /// Returns nothing if no tutorial is running.
    virtual std::optional<TutorialProgress> Progress() const { return std::nullopt; }
};

}  // namespace framework
