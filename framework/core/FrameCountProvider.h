/*
 * Declares a frame counter that can also be asked from other threads.
 */
#pragma once

#include "framework/core/ConcurrentValues.h"
#include "framework/core/IFrameCountProvider.h"
#include "framework/core/IMainThreadTicker.h"

namespace framework {

class FrameCountProvider final : public IFrameCountProvider, public IMainThreadTicker {
public:
    int GetFrameCount() const override;
    void Tick() override;

private:
    // Written by `Tick` and read by `GetFrameCount` off the main thread.
    ConcurrentLong _lastFrameCount{0};
};

}  // namespace framework
