#pragma once

#include <memory>

#include "framework/core/ICustomService.h"
#include "framework/ui/Tutorial.h"

namespace client {

/// Knows the tutorial with which new players begin.
class IFirstTutorial : public framework::ICustomService {
public:
    virtual std::shared_ptr<framework::Tutorial> Create() = 0;
};

}  // namespace client
