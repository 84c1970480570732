#pragma once

#include <functional>

namespace platform {

/// Queues work for the main thread, from any thread; what it refuses is dropped. Services don't use it any
/// more once they are destroyed.
using PostToMainThread = std::function<void(std::function<void()>)>;

}  // namespace platform
