#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// The open window of the developers' console, for those who have to make way for it.
class IConsoleWindow : public ICustomService {};

}  // namespace framework
