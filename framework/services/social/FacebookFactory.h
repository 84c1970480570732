#pragma once

namespace framework::FacebookFactory {

/// Registers an `IFacebook` service. The game must then call its `Initialize`.
void Create();

}  // namespace framework::FacebookFactory
