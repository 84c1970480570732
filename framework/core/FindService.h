#pragma once

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

/// Null, without an error, when nobody has registered the service yet or there are no services at all.
template <std::derived_from<ICustomService> TService>
TService* FindService() {
    return Services::Initialized() ? Services::Core()->TryGetService<TService>() : nullptr;
}

}  // namespace framework
