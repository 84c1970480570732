#pragma once

#include "framework/core/IEventData.h"

namespace framework {

/// A new list of files has come. Whoever shows an asset that wasn't known before asks for it again.
struct AssetsListedEventData : IEventData {};

}  // namespace framework
