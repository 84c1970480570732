#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

#include "framework/core/ServiceLocator.h"
#include "framework/localdata/ILocalDataStorage.h"

namespace framework {

/// Stores its values in one JSON file. With each new frame, a background thread writes all changes so far
/// together. While the app is paused there may be no next frame, so changes are then written at once. If the
/// program crashes or the battery dies, the file contains either the old values or the new ones.
class JsonFileLocalDataStorage final : public ILocalDataStorage, public IMainThreadTicker, public WeakTarget {
public:
    /// `prefix` is put in front of every key in the file. `filePath` is relative to the framework's data
    /// folder. A damaged file is kept as a backup before a new one replaces it.
    JsonFileLocalDataStorage(ServiceLocator& services, std::string_view prefix, std::string_view filePath);
    ~JsonFileLocalDataStorage() override;

    /// Waits until all changes so far have been written, or until writing has failed.
    void Flush();

    void Delete(std::string_view tag) override;
    void SaveText(std::string_view tag, std::string_view text) override;
    std::optional<std::string> LoadText(std::string_view tag) override;

    void KeepForThisFrame(std::shared_ptr<const void> value) override;
    void RemoveBackupsWithout(std::string_view mark) override;

    void Tick() override;

private:
    void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                          const std::exception& failure) override;

    void LoadFile();
    void ParseFile(const std::string& text);
    void MakeBackupFile();
    std::string BackupPath() const;
    void OnAppQuit() { Flush(); }
    void OnAppPause(bool isPaused);

    // Call `OnChanged` and `StartWriting` with `_sync` locked.
    void OnChanged();
    void StartWriting();

    /// The main function of the writer thread.
    void WriteWhenAsked();
    /// Writes all changes. Returns false if this has failed and has to be tried again later. Unlocks `lock`
    /// while it writes.
    bool SaveChanges(std::unique_lock<std::mutex>& lock);
    bool TryWrite(const std::string& text);
    void RemoveBackups();
    std::string FixKey(std::string_view tag) const { return _prefix + std::string(tag); }

    ServiceLocator& _services;
    const std::unique_ptr<ILogger> _logger;
    const std::string _prefix;
    std::string _filePath;

    std::mutex _sync;
    OrderedMap<std::string, std::string> _values;
    bool _isSaveDue = false;
    /// Set when backups should be deleted: those that contain this string are kept.
    std::optional<std::string> _markOfKeptBackups;
    std::vector<std::shared_ptr<const void>> _replacedValues;

    /// In seconds; 0 unless the last attempt to write has failed.
    double _retryDelay = 0;
    double _nextTry = 0;

    bool _isAsleep = false;
    bool _isEnding = false;
    /// True from a request to write until there is nothing left to write, or until writing has failed.
    bool _isWriting = false;
    std::condition_variable _hasWork;
    std::condition_variable _hasWritten;
    /// Whether the existing file is unreadable and hasn't been backed up yet. Used by the writer thread.
    bool _isBadFileInPlace = false;
    std::thread _writer;
};

}  // namespace framework
