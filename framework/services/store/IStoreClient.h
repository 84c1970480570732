#pragma once

#include <string>

#include "framework/core/ICustomService.h"

namespace framework {

/// The platform's store.
class IStoreClient : public framework::ICustomService {
public:
    /// Of the player's account there; empty when it isn't known.
    virtual std::string CountryCode() const = 0;
};

}  // namespace framework
