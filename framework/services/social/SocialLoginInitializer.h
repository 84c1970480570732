#pragma once

namespace framework {

class ISocialLoginStorage;

namespace SocialLoginInitializer {

/// Registers an `ISocialLoginManager` service. `storage` must outlive it.
void Create(ISocialLoginStorage* storage);

}  // namespace SocialLoginInitializer
}  // namespace framework
