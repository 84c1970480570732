#pragma once

#include <filesystem>
#include <mutex>

#include "platform/keystore/IKeyStore.h"

namespace platform {

/// Keeps its key in a file that only the user may read, for systems without a key store of their own.
class FileKeyStore final : public IKeyStore {
public:
    /// The file is made when it is first needed. It belongs outside the folder that holds the sealed texts,
    /// so that a copy of one is no use without the other.
    explicit FileKeyStore(std::filesystem::path keyFile) : _keyFile(std::move(keyFile)) {}

    std::string Seal(std::string_view text) override;
    std::string Open(std::string_view sealed) override;

private:
    /// Makes one only where `mayCreate`, also in place of a damaged one: a new key opens nothing.
    std::string Key(bool mayCreate);

    const std::filesystem::path _keyFile;
    std::mutex _sync;
    std::string _key;
};

}  // namespace platform
