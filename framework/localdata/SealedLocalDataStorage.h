#pragma once

#include "framework/core/ILogger.h"
#include "framework/localdata/ILocalDataStorage.h"
#include "platform/keystore/IKeyStore.h"

namespace framework {

/// A view of a storage for secrets: what goes through it is stored sealed and read as it was. Tags are those
/// of the storage below.
///
/// A secret that can't be sealed isn't stored, and leaves the one from before. One that can't be opened reads
/// as absent and stays until another is saved.
class SealedLocalDataStorage final : public ILocalDataStorage {
public:
    SealedLocalDataStorage(ILogger& logger, ILocalDataStorage& storage, platform::IKeyStore& keyStore);

    void Delete(std::string_view tag) override { _storage.Delete(tag); }
    void SaveText(std::string_view tag, std::string_view text) override;
    /// Seals what an earlier version left in the clear.
    std::optional<std::string> LoadText(std::string_view tag) override;

private:
    void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                          const std::exception& failure) override;
    void SaveSealed(std::string_view tag, std::string_view text);

    const std::unique_ptr<ILogger> _logger;
    ILocalDataStorage& _storage;
    platform::IKeyStore& _keyStore;
};

}  // namespace framework
