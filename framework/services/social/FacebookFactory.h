#pragma once

namespace framework::FacebookFactory {

/// Registers an `IFacebook` service. Players can log in once its `Initialize` has been called.
void Create();

}  // namespace framework::FacebookFactory
