#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// Raised when a tutorial step has begun, or when its element has to be found again.
struct TutorialStepChangedDataSet final : IEventData {};

}  // namespace framework
