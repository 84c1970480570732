#pragma once

#include "framework/core/ICustomService.h"

namespace client {

/// Measures how long the game takes to start.
class IGameLoadingTimer : public framework::ICustomService {
public:
    virtual void BeginGameLoading() = 0;
    virtual void EndGameLoading() = 0;
};

}  // namespace client
