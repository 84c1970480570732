#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

#include "framework/core/ServiceLocator.h"
#include "framework/localdata/ILocalDataStorage.h"

namespace framework {

/// Keeps its values in one JSON file, which is written beside the main thread: from the next frame on, all
/// changes so far together. An app that falls asleep may never see that frame, so changes don't wait for it
/// then. Whenever the program or the battery dies, the file holds old values or new ones.
class JsonFileLocalDataStorage final : public ILocalDataStorage, public IMainThreadTicker, public WeakTarget {
public:
    /// The prefix begins every key in the file, the path lies below the framework's data folder. A file that
    /// can't be read is set aside before another takes its place.
    JsonFileLocalDataStorage(ServiceLocator& services, std::string_view prefix, std::string_view filePath);
    ~JsonFileLocalDataStorage() override;

    /// Returns when all changes so far are written, or can't be.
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

    // With the lock.
    void OnChanged();
    void StartWriting();

    /// The writer's whole life.
    void WriteWhenAsked();
    /// False when it has to be tried again later. Others have the lock meanwhile.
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
    /// Set while backups are to go.
    std::optional<std::string> _markOfKeptBackups;
    std::vector<std::shared_ptr<const void>> _replacedValues;

    /// 0 unless the last writing failed.
    double _retryDelay = 0;
    double _nextTry = 0;

    bool _isAsleep = false;
    bool _isEnding = false;
    /// From the wish to write until nothing is left, or nothing can be written.
    bool _isWriting = false;
    std::condition_variable _hasWork;
    std::condition_variable _hasWritten;
    /// Not understood, and not copied either. For the writer.
    bool _isBadFileInPlace = false;
    std::thread _writer;
};

}  // namespace framework
