#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// Raised when more assets may be available than before: a new list of files has arrived, or downloads work
/// again after a failure. Components that lack an asset should request it again.
struct AssetsAvailableEventData : IEventData {};

}  // namespace framework
