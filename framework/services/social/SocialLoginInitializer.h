#pragma once

namespace framework {

class ISocialLoginStorage;

namespace SocialLoginInitializer {

/// Registers the `ISocialLoginManager`. The storage has to stay for as long as that is there.
void Create(ISocialLoginStorage* storage);

}  // namespace SocialLoginInitializer
}  // namespace framework
