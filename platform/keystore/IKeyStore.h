#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Protects small secrets, such as a login, with a key that never leaves the device and outlives updates of
/// the app. Found through the engine as long as there is a scene. For any thread.
class IKeyStore {
public:
    /// Begins every sealed text, which is printable.
    static constexpr std::string_view SEALED_PREFIX = "sealed:1:";

    virtual ~IKeyStore() = default;

    /// Gives another text each time. Throws when there is no key to be had, but not because the system's key
    /// store is busy: it tries again first.
    virtual std::string Seal(std::string_view text) = 0;
    /// Throws when the text was changed or sealed with another key.
    virtual std::string Open(std::string_view sealed) = 0;

    static bool IsSealed(std::string_view text) { return text.starts_with(SEALED_PREFIX); }
};

}  // namespace platform
