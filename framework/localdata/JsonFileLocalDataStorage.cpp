/*
 * Keeps all values in memory and writes them together to one JSON file on a background thread. A
 * change only marks a save as due; the next tick, a flush, a pause or the destructor then wakes
 * the writer through `_isWriting`. `_sync` guards the values and flags, but is released during
 * file access, so that other threads don't wait for the disk. After a failed write the save stays
 * due and is tried again after a growing delay. An existing file that couldn't be loaded is set
 * aside before new data replaces it.
 */
#include "framework/localdata/JsonFileLocalDataStorage.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Object.h"
#include "framework/core/IFileStorage.h"

namespace framework {

namespace {

constexpr double FIRST_RETRY_SECONDS = 1;
constexpr double LONGEST_RETRY_SECONDS = 60;
constexpr const char* BACKUP_SUFFIX = "_backup_";

}  // namespace

JsonFileLocalDataStorage::JsonFileLocalDataStorage(ServiceLocator& services, std::string_view prefix,
                                                   std::string_view filePath)
    : _services(services), _logger(services.Logger().GetWrapper("JSON_STORAGE")), _prefix(prefix) {
    std::string name(filePath);
    if (name.empty()) {
        _logger->Error("file path cannot be empty!, setting random file");
        name = std::to_string(services.UnixTimeProvider().GetUnixTimeSeconds());
    }
    // The path must be relative, since `operator/` drops the folder in front of an absolute one.
    _filePath = (std::filesystem::path("vorlith") / name).string();
    // Loading sets the values and `_isBadFileInPlace` without a lock, so it has to finish before
    // the writer thread starts.
    LoadFile();
    _writer = std::thread(&JsonFileLocalDataStorage::WriteWhenAsked, this);
    services.AddTicker(this);
    services.ApplicationController().AddOnApplicationQuit(Bind<&JsonFileLocalDataStorage::OnAppQuit>(this));
    services.ApplicationController().AddOnApplicationPause(Bind<&JsonFileLocalDataStorage::OnAppPause>(this));
}

JsonFileLocalDataStorage::~JsonFileLocalDataStorage() {
    _services.RemoveTicker(this);
    {
        const std::lock_guard lock(_sync);
        _isEnding = true;
        // Asks for a last write. The writer serves `_isWriting` first and ends at its next check,
        // when only `_isEnding` is set. If this write fails, it isn't repeated.
        StartWriting();
    }
    _writer.join();
}

void JsonFileLocalDataStorage::Flush() {
    std::unique_lock lock(_sync);
    // Ignores the retry delay, so a save that failed before is tried again at once.
    StartWriting();
    _hasWritten.wait(lock, [this] { return !_isWriting; });
}

void JsonFileLocalDataStorage::Delete(std::string_view tag) {
    const std::lock_guard lock(_sync);
    if (_values.Remove(FixKey(tag))) OnChanged();
}

void JsonFileLocalDataStorage::SaveText(std::string_view tag, std::string_view text) {
    std::string key = FixKey(tag);
    const std::lock_guard lock(_sync);
    const std::string* const known = _values.Find(key);
    // Saving an unchanged value causes no write to the file.
    if (known && *known == text) return;
    _values.Set(std::move(key), std::string(text));
    OnChanged();
}

std::optional<std::string> JsonFileLocalDataStorage::LoadText(std::string_view tag) {
    if (tag.empty()) return std::nullopt;
    const std::lock_guard lock(_sync);
    const std::string* const text = _values.Find(FixKey(tag));
    // Returns a copy, because another thread may change or remove the stored string once the lock
    // is released.
    return text ? std::optional(*text) : std::nullopt;
}

void JsonFileLocalDataStorage::KeepForThisFrame(std::shared_ptr<const void> value) {
    const std::lock_guard lock(_sync);
    _replacedValues.push_back(std::move(value));
}

void JsonFileLocalDataStorage::RemoveBackupsWithout(std::string_view mark) {
    const std::lock_guard lock(_sync);
    _markOfKeptBackups = mark;
    // Marks a save as due although no value has changed, since backups are only deleted after a
    // successful write.
    OnChanged();
}

void JsonFileLocalDataStorage::Tick() {
    const std::lock_guard lock(_sync);
    _replacedValues.clear();
    // A failed save stays due, so without this check each tick would start another attempt.
    const bool isTooEarly =
        _retryDelay > 0 && _services.TimestampGenerator().GetSecondsFromStartup() < _nextTry;
    if (_isSaveDue && !isTooEarly) StartWriting();
}

void JsonFileLocalDataStorage::ReportUnreadable(std::string_view tag, const std::type_info& type,
                                                std::string_view text, const std::exception& failure) {
    _logger->Warning("cannot load setting " + FixKey(tag) + " of type " + engine::TypeName(type),
                     {"serialized value: " + std::string(text), failure.what()});
}

void JsonFileLocalDataStorage::LoadFile() {
    IFileStorage& files = _services.FileStorage();
    if (!files.FileExists(_filePath)) return;
    std::exception_ptr failure;
    const std::optional<std::string> text = files.LoadFile(_filePath, failure);
    if (text && !text->empty()) return ParseFile(*text);

    if (failure) _logger->Exception(failure);
    _logger->Error("storage file is empty: " + _filePath);
    // A file that couldn't be read may still hold data, so it must be moved away before the first
    // write. An empty one has nothing to keep.
    _isBadFileInPlace = !text;
}

void JsonFileLocalDataStorage::ParseFile(const std::string& text) {
    // Don't log the text itself: it can contain secrets.
    const std::string length = "length: " + std::to_string(text.size());
    try {
        const Json json = Json::Parse(text);
        if (json.IsNull()) {
            _logger->Error("data deserialized, but it is null: " + _filePath, {length});
            return MakeBackupFile();
        }
        if (!json.Is(Json::Kind::Object)) throw engine::DataError("expected an object");
        // Collected separately, so that an error halfway leaves no partial data: with {"a": "1",
        // "b": 2}, "a" isn't loaded either.
        OrderedMap<std::string, std::string> values;
        for (const auto& [key, value] : json.Members()) {
            const std::string* const stored = value.AsText();
            if (!stored) throw engine::DataError(value.Place() + ": expected a string");
            // An empty string counts as missing after a restart.
            if (!stored->empty()) values.Set(key, *stored);
        }
        _values = std::move(values);
    } catch (const engine::DataError& failure) {
        _logger->Error("cannot deserialize json storage: " + _filePath, {length, failure.what()});
        MakeBackupFile();
    }
}

void JsonFileLocalDataStorage::MakeBackupFile() {
    // The original stays in place until the next write. If the copy fails, the flag makes
    // `TryWrite` move the file away first.
    _isBadFileInPlace = !_services.FileStorage().CopyFile(_filePath, BackupPath(), true);
}

std::string JsonFileLocalDataStorage::BackupPath() const {
    // `RemoveBackups` recognizes backups by this beginning of the name, so the two have to match.
    return _filePath + BACKUP_SUFFIX + std::to_string(_services.UnixTimeProvider().GetUnixTimeSeconds());
}

void JsonFileLocalDataStorage::OnAppPause(bool isPaused) {
    {
        // The lock must end before `Flush`, which locks the same non-recursive mutex. The flag is
        // set first, so that a change made after the flush still starts a write.
        const std::lock_guard lock(_sync);
        _isAsleep = isPaused;
    }
    if (isPaused) Flush();
}

void JsonFileLocalDataStorage::OnChanged() {
    _isSaveDue = true;
    if (_isAsleep) StartWriting();
}

void JsonFileLocalDataStorage::StartWriting() {
    // The writer checks this flag before it waits, so a request isn't lost if it arrives while the
    // writer is busy.
    _isWriting = true;
    _hasWork.notify_one();
}

void JsonFileLocalDataStorage::WriteWhenAsked() {
    std::unique_lock lock(_sync);
    const auto isAsked = [&] {
        _hasWork.wait(lock, [this] { return _isWriting || _isEnding; });
        return _isWriting;
    };
    while (isAsked()) {
        // Changes made during a write set `_isSaveDue` again and lead to another pass. A failure
        // ends the loop with the save still due, so that `Flush` doesn't wait forever.
        while (_isSaveDue && SaveChanges(lock)) {
        }
        _isWriting = false;
        _hasWritten.notify_all();
    }
}

bool JsonFileLocalDataStorage::SaveChanges(std::unique_lock<std::mutex>& lock) {
    // Reset before the values are copied to text: a change made while the lock is released sets it
    // again and isn't lost.
    _isSaveDue = false;
    const std::string text = StoredValue::Write(_values).Write(2);
    lock.unlock();
    _logger->Info("saving json on current thread");
    const bool isSaved = TryWrite(text);
    // Has to run while `lock` is released, because it locks `_sync` itself.
    if (isSaved) RemoveBackups();
    lock.lock();
    // Repeated failures give delays of 1, 2, 4, 8, 16, 32 and then 60 seconds; a success resets
    // the delay to 0.
    _retryDelay = isSaved ? 0 : std::clamp(2 * _retryDelay, FIRST_RETRY_SECONDS, LONGEST_RETRY_SECONDS);
    _nextTry = _services.TimestampGenerator().GetSecondsFromStartup() + _retryDelay;
    _isSaveDue = _isSaveDue || !isSaved;
    return isSaved;
}

bool JsonFileLocalDataStorage::TryWrite(const std::string& text) {
    IFileStorage& files = _services.FileStorage();
    // If the unreadable file can't be moved away, nothing is written, so that its content isn't
    // overwritten.
    if (_isBadFileInPlace && files.FileExists(_filePath) && !files.MoveFile(_filePath, BackupPath(), true))
        return false;
    _isBadFileInPlace = false;
    // An exception that left the writer thread would end the whole program.
    try {
        files.SaveFileToDisk(_filePath, text);
        return true;
    } catch (const std::exception&) {
        // The file storage has already logged the error.
        return false;
    }
}

void JsonFileLocalDataStorage::RemoveBackups() {
    std::optional<std::string> mark;
    {
        const std::lock_guard lock(_sync);
        // Takes the request out, so that it is served once. If the write fails, this isn't reached
        // and the request remains for the next attempt.
        mark.swap(_markOfKeptBackups);
    }
    if (!mark) return;
    IFileStorage& files = _services.FileStorage();
    for (const std::string& file :
         files.GetAllFilesInDirectory(std::filesystem::path(_filePath).parent_path(), false)) {
        if (!file.starts_with(_filePath + BACKUP_SUFFIX)) continue;
        std::exception_ptr unreadable;
        const std::optional<std::string> text = files.LoadFile(file, unreadable);
        // A backup that can't be read is kept, since it might contain the mark.
        if (text && text->find(*mark) == std::string::npos) files.RemoveFile(file);
    }
}

}  // namespace framework
