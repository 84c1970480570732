#include "framework/localdata/SealedLocalDataStorage.h"

#include "engine/core/Object.h"

namespace framework {

SealedLocalDataStorage::SealedLocalDataStorage(ILogger& logger, ILocalDataStorage& storage,
                                               platform::IKeyStore& keyStore)
    : _logger(logger.GetWrapper("SEALED_STORAGE")), _storage(storage), _keyStore(keyStore) {}

void SealedLocalDataStorage::SaveText(std::string_view tag, std::string_view text) {
    if (text.empty()) {
        // An empty string replaces the secret on purpose, as when the player logs out.
        const std::lock_guard lock(_sync);
        _unopened.erase(std::string(tag));
        return _storage.SaveText(tag, text);
    }
    // Sealing an unchanged secret again would give a different result, and the file would be written for
    // nothing.
    if (!IsKnown(tag, text)) SaveSealed(tag, text);
}

std::optional<std::string> SealedLocalDataStorage::LoadText(std::string_view tag) {
    std::optional<std::string> stored = _storage.LoadText(tag);
    if (!stored || stored->empty()) return stored;
    if (!platform::IKeyStore::IsSealed(*stored)) {
        SaveSealed(tag, *stored);
        return stored;
    }
    try {
        return _keyStore.Open(*stored);
    } catch (const std::exception&) {
        const std::lock_guard lock(_sync);
        if (_unopened.emplace(tag).second)
            _logger->Exception(std::current_exception(), {"cannot open " + std::string(tag)});
        throw;
    }
}

bool SealedLocalDataStorage::HasUnopened(std::string_view tag) const {
    const std::lock_guard lock(_sync);
    return _unopened.contains(tag);
}

void SealedLocalDataStorage::ReportUnreadable(std::string_view tag, const std::type_info& type,
                                              std::string_view, const std::exception& failure) {
    _logger->Warning("cannot load setting " + std::string(tag) + " of type " + engine::TypeName(type),
                     {failure.what()});
}

void SealedLocalDataStorage::SaveSealed(std::string_view tag, std::string_view text) {
    try {
        const std::string sealed = _keyStore.Seal(text);
        SetAsideUnopened(tag);
        _storage.SaveText(tag, sealed);
        // Earlier versions stored secrets unencrypted, and backups of damaged files may still contain them.
        // Delete all backups in which nothing is sealed.
        _storage.RemoveBackupsWithout(platform::IKeyStore::SEALED_PREFIX);
    } catch (const std::exception&) {
        _logger->Exception(std::current_exception(), {"cannot seal " + std::string(tag)});
    }
}

bool SealedLocalDataStorage::IsKnown(std::string_view tag, std::string_view text) {
    try {
        return LoadText(tag) == text;
    } catch (const std::exception&) {
        return false;
    }
}

void SealedLocalDataStorage::SetAsideUnopened(std::string_view tag) {
    const std::lock_guard lock(_sync);
    if (_unopened.erase(std::string(tag)) == 0) return;
    if (const auto unopened = _storage.LoadText(tag); unopened && !unopened->empty())
        _storage.SaveText(std::string(tag) + "_unopened", *unopened);
}

}  // namespace framework
