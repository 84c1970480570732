#pragma once

#include "framework/core/ICustomService.h"

namespace client {

/// Measures how long the battle screen takes to load.
class IBattleLoadingTimer : public framework::ICustomService {
public:
    virtual void BeginBattleLoading(bool isPanelInCache) = 0;
    virtual void EndBattleLoading() = 0;
};

}  // namespace client
