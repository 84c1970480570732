#pragma once

namespace framework::FacebookFactory {

/// Registers `IFacebook`, which has to be initialised before players can log in.
void Create();

}  // namespace framework::FacebookFactory
