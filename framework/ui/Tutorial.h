#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "framework/ui/TutorialStep.h"

namespace framework {

/// A script that guides the player step by step. The tutorial manager plays it.
class Tutorial {
public:
    using StepPtr = std::shared_ptr<const TutorialStep>;

    virtual ~Tutorial() = default;

    /// Sent to the server with the player's progress.
    virtual std::int32_t Version() const = 0;
    /// The index of the first step to play. Can be greater than 0 if the player continues an interrupted
    /// tutorial.
    virtual std::int32_t InitStep() const = 0;
    /// The tutorial's name in the log.
    virtual std::string Type() const = 0;
    /// A completed tutorial can't be started again.
    virtual bool IsCompleted() const = 0;
    virtual const std::vector<StepPtr>& Steps() const = 0;
    virtual std::int32_t TotalSteps() const { return static_cast<std::int32_t>(Steps().size()); }

    virtual void OnStart() {}
    virtual void OnFinish() {}

    /// Null past the end.
    StepPtr GetStep(std::int32_t index) const {
        const auto place = static_cast<std::size_t>(index);
        return place < Steps().size() ? Steps()[place] : nullptr;
    }
};

}  // namespace framework
