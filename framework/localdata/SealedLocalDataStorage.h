#pragma once

#include <mutex>
#include <set>

#include "framework/core/ILogger.h"
#include "framework/localdata/ILocalDataStorage.h"
#include "platform/keystore/IKeyStore.h"

namespace framework {

/// A view of a storage for secrets: what goes through it is stored sealed and read as it was. Tags are those
/// of the storage below.
///
/// A secret that can't be sealed isn't stored, and leaves the one from before. One that couldn't be opened is
/// kept under its tag and "_unopened" when another takes its place: it may be all that is left of an account.
class SealedLocalDataStorage final : public ILocalDataStorage {
public:
    SealedLocalDataStorage(ILogger& logger, ILocalDataStorage& storage, platform::IKeyStore& keyStore);

    void Delete(std::string_view tag) override { _storage.Delete(tag); }
    void SaveText(std::string_view tag, std::string_view text) override;
    void KeepForThisFrame(std::shared_ptr<const void> value) override {
        _storage.KeepForThisFrame(std::move(value));
    }
    void RemoveBackupsWithout(std::string_view mark) override { _storage.RemoveBackupsWithout(mark); }
    /// Seals what an earlier version left in the clear.
    std::optional<std::string> LoadText(std::string_view tag) override;

    /// Whether this run has met a secret there that the key doesn't open, and nothing has taken its place.
    bool HasUnopened(std::string_view tag) const;

private:
    void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                          const std::exception& failure) override;
    void SaveSealed(std::string_view tag, std::string_view text);
    bool IsKnown(std::string_view tag, std::string_view text);
    void SetAsideUnopened(std::string_view tag);

    const std::unique_ptr<ILogger> _logger;
    ILocalDataStorage& _storage;
    platform::IKeyStore& _keyStore;

    mutable std::mutex _sync;
    /// Tags whose secret couldn't be opened in this run, even if it can be now.
    std::set<std::string, std::less<>> _unopened;
};

}  // namespace framework
