#pragma once

#include <memory>

#include "client/core/PanelType.h"
#include "framework/core/ICustomService.h"
#include "framework/ui/Tutorial.h"

namespace client {

/// Knows the tutorial with which new players begin.
class IFirstTutorial : public framework::ICustomService {
public:
    virtual std::shared_ptr<framework::Tutorial> Create() = 0;
    /// Whether it is running and would lose the player to this panel.
    virtual bool KeepsAway(PanelType type) const = 0;
    /// Whether it is running and the player has yet to win this skin in it.
    virtual bool IsStillToBeWon(std::uint64_t skin) const = 0;
};

}  // namespace client
