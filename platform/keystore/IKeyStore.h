#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Seals (encrypts) small secrets, such as a login, with a key that never leaves the device and survives
/// updates of the app. Available through `Engine::Find` as long as the scene has any objects. Can be used on
/// any thread.
class IKeyStore {
public:
    /// The beginning of every sealed string. Sealed strings contain only printable characters.
    static constexpr std::string_view SEALED_PREFIX = "sealed:1:";

    virtual ~IKeyStore() = default;

    /// Returns a different string each time. Throws if no key can be read or created. If the system's key
    /// store is only busy, tries again before throwing.
    virtual std::string Seal(std::string_view text) = 0;
    /// Returns the original string. Throws if the key can't be read, or if `sealed` was changed or was sealed
    /// with another key.
    virtual std::string Open(std::string_view sealed) = 0;

    static bool IsSealed(std::string_view text) { return text.starts_with(SEALED_PREFIX); }
};

}  // namespace platform
