#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// More assets may be had than before: a new list of files has come, or a network that failed may be back.
/// Whoever lacks one asks for it again.
struct AssetsListedEventData : IEventData {};

}  // namespace framework
