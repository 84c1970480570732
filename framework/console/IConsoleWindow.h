#pragma once

#include "framework/core/ICustomService.h"

namespace framework {

/// Registered as a service while the developer console's window is open. The panels then ignore the back key,
/// which closes the console.
class IConsoleWindow : public ICustomService {};

}  // namespace framework
