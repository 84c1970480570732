/*
 * Reports the current frame on the main thread and, on other threads, the frame stored by the last
 * `Tick`.
 */
#include "framework/core/FrameCountProvider.h"

#include "engine/core/Engine.h"
#include "framework/core/IMainThreadChecker.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

int FrameCountProvider::GetFrameCount() const {
    if (!Services::Initialized()) return -1;
    if (Services::Core()->MainThreadChecker().AmIOnTheMainThread())
        return engine::Engine::Current().GetClock().Frame();
    // The minus sign marks a stored count: frame 120 is returned as -120.
    return static_cast<int>(-_lastFrameCount);
}

void FrameCountProvider::Tick() {
    _lastFrameCount = engine::Engine::Current().GetClock().Frame();
}

}  // namespace framework
