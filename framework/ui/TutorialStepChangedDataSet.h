#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// A step of a tutorial has begun.
struct TutorialStepChangedDataSet final : IEventData {};

}  // namespace framework
