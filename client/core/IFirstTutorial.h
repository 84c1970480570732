#pragma once

#include <memory>

#include "client/core/PanelType.h"
#include "framework/core/ICustomService.h"
#include "framework/ui/Tutorial.h"

namespace client {

/// Access to the tutorial that new players begin with.
class IFirstTutorial : public framework::ICustomService {
public:
    virtual std::shared_ptr<framework::Tutorial> Create() = 0;
    /// Whether the tutorial is running and this panel must not open, because it would lead the player away.
    virtual bool BlocksPanel(PanelType type) const = 0;
    /// Whether the tutorial is running and the player will only win this skin later in it.
    virtual bool IsWonLater(std::uint64_t skin) const = 0;
};

}  // namespace client
