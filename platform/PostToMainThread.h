#pragma once

#include <functional>

namespace platform {

/// Queues a function to run on the main thread. Can be called on any thread. The function may be dropped, for
/// example when the app shuts down. Objects to which this is passed don't call it after they have been
/// destroyed.
using PostToMainThread = std::function<void(std::function<void()>)>;

}  // namespace platform
