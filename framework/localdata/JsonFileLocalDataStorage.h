#pragma once

#include <mutex>

#include "framework/core/ServiceLocator.h"
#include "framework/localdata/ILocalDataStorage.h"

namespace framework {

/// Keeps its values in one JSON file. All changes of a frame are written together in the next one, the last
/// ones when the app quits. Whenever the program ends, the file holds the old values or the new ones.
class JsonFileLocalDataStorage final : public ILocalDataStorage, public IMainThreadTicker, public WeakTarget {
public:
    /// The prefix begins every key in the file, the path lies below the framework's data folder. A file that
    /// can't be read is set aside before another takes its place.
    JsonFileLocalDataStorage(ServiceLocator& services, std::string_view prefix, std::string_view filePath);
    ~JsonFileLocalDataStorage() override;

    void Delete(std::string_view tag) override;
    void SaveText(std::string_view tag, std::string_view text) override;
    std::optional<std::string> LoadText(std::string_view tag) override;

    void Tick() override;

private:
    void ReportUnreadable(std::string_view tag, const std::type_info& type, std::string_view text,
                          const std::exception& failure) override;

    void LoadFile();
    void ParseFile(const std::string& text);
    void MakeBackupFile();
    std::string BackupPath() const;
    void OnAppQuit();
    void SaveToFile();
    /// The file's new text when there is something to write.
    std::optional<std::string> TakeChanges();
    bool TryWrite(const std::string& text);
    std::string FixKey(std::string_view tag) const { return _prefix + std::string(tag); }

    ServiceLocator& _services;
    const std::unique_ptr<ILogger> _logger;
    const std::string _prefix;
    std::string _filePath;

    std::mutex _sync;
    OrderedMap<std::string, std::string> _values;
    bool _isSaveDue = false;

    // For the main thread.
    /// Not understood, and not copied either.
    bool _isBadFileInPlace = false;
    /// 0 unless the last writing failed.
    double _retryDelay = 0;
    double _nextTry = 0;
};

}  // namespace framework
