#pragma once

#include <filesystem>
#include <mutex>

#include "platform/keystore/IKeyStore.h"

namespace platform {

/// A key store for systems that don't have one of their own. Keeps its key in a file that only the user may
/// read.
class FileKeyStore final : public IKeyStore {
public:
    /// The key file is created when it is first needed. Keep it outside the folder with the sealed secrets,
    /// so that a copy of one is useless without the other.
    explicit FileKeyStore(std::filesystem::path keyFile) : _keyFile(std::move(keyFile)) {}

    std::string Seal(std::string_view text) override;
    std::string Open(std::string_view sealed) override;

private:
    /// Returns the key. If it is missing or damaged, creates a new one only if `mayCreate` is set, since a
    /// new key can't open existing secrets.
    std::string Key(bool mayCreate);

    const std::filesystem::path _keyFile;
    std::mutex _sync;
    std::string _key;
};

}  // namespace platform
