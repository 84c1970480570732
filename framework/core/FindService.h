#pragma once

#include <concepts>

#include "framework/core/ICustomService.h"
#include "framework/core/Services.h"

namespace framework {

/// Returns the service registered as `TService`. Null, without an error, if it isn't registered or the
/// services don't exist.
template <std::derived_from<ICustomService> TService>
TService* FindService() {
    return static_cast<TService*>(Services::Find(typeid(TService)));
}

}  // namespace framework
