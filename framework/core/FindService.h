#pragma once

#include <concepts>

#include "framework/core/ICustomService.h"
#include "framework/core/Services.h"

namespace framework {

/// Null, without an error, when nobody has registered the service yet or there are no services at all.
template <std::derived_from<ICustomService> TService>
TService* FindService() {
    return static_cast<TService*>(Services::Find(typeid(TService)));
}

}  // namespace framework
