#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// The developers' console while its window is open. The panels check for it and leave the back key to it.
class IConsoleWindow : public ICustomService {};

}  // namespace framework
