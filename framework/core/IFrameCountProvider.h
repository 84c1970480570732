#pragma once

namespace framework {

/// The number of the frame, on any thread.
class IFrameCountProvider {
public:
    virtual ~IFrameCountProvider() = default;

    /// On other threads than the main one the last ticked frame, negated; -1 while there are no services.
    virtual int GetFrameCount() const = 0;
};

}  // namespace framework
