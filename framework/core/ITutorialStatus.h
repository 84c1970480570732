#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// How far the player is in the tutorial that runs, as the server keeps it.
struct TutorialProgress {
    std::int32_t version = 0;
    std::int32_t stepNo = 0;
    std::int32_t totalSteps = 0;
    std::string stepName;
    std::optional<std::int32_t> returnToStep;
    /// The one request that reports this step; empty when all of them do.
    std::string saveOnEndpoint;
};

/// What rules without pictures ask of the tutorials.
class ITutorialStatus : public ICustomService {
public:
    virtual bool IsAnyTutorialActive() const = 0;
    /// Nothing outside a step.
    virtual std::optional<TutorialProgress> Progress() const { return std::nullopt; }
};

}  // namespace framework
