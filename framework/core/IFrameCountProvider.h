#pragma once

namespace framework {

/// Provides the number of the current frame, on any thread.
class IFrameCountProvider {
public:
    virtual ~IFrameCountProvider() = default;

    /// On threads other than the main one, returns the frame of the latest `ServiceLocator::Tick` as a
    /// negative number. Returns -1 if the services don't exist.
    virtual int GetFrameCount() const = 0;
};

}  // namespace framework
