#pragma once

#include <mutex>
#include <set>

#include "framework/core/ILogger.h"
#include "framework/localdata/ILocalDataStorage.h"
#include "platform/keystore/IKeyStore.h"

namespace framework {

/// A view of another storage for secrets: seals (encrypts) each string before storing it, unless it is empty,
/// and opens (decrypts) it when loading. The tags are the same as in the other storage.
///
/// If a secret can't be sealed, it isn't stored and the previous one is kept. If a stored secret couldn't be
/// opened and another one replaces it, the old one is kept under its tag with "_unopened" appended: it may be
/// the only remaining access to an account.
class SealedLocalDataStorage final : public ILocalDataStorage {
public:
    SealedLocalDataStorage(ILogger& logger, ILocalDataStorage& storage, platform::IKeyStore& keyStore);

    void Delete(std::string_view tag) override { _storage.Delete(tag); }
    void SaveText(std::string_view tag, std::string_view text) override;
    void KeepForThisFrame(std::shared_ptr<const void> value) override {
        _storage.KeepForThisFrame(std::move(value));
    }
    void RemoveBackupsWithout(std::string_view mark) override { _storage.RemoveBackupsWithout(mark); }
    /// Also seals a secret that an earlier version has stored unencrypted.
    std::optional<std::string> LoadText(std::string_view tag) override;

    /// Whether opening the secret under this tag has failed in this run, and no other secret has replaced it
    /// since.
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
    /// Tags of secrets that couldn't be opened at some point in this run and haven't been replaced since. A
    /// tag stays here even if its secret can be opened later.
    std::set<std::string, std::less<>> _unopened;
};

}  // namespace framework
