#pragma once

namespace client::AppTrackingFactory {

/// Registers the `IAppTracking` of this platform.
void Create();

}  // namespace client::AppTrackingFactory
