/*
 * Cuts the stored history to its latest lines, then holds the file open as a stream that takes new
 * commands and gives back the old ones. The cut has to come before the stream is opened, because
 * it loads and rewrites the whole file through the file storage. Without a stream, storing does
 * nothing and loading returns an empty list.
 */
#include "framework/console/HistoryStorage.h"

#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

const std::filesystem::path HISTORY_FILE = std::filesystem::path("vorlith") / "console" / "history";

void CutHistory(IFileStorage& files, std::size_t maxHistoryStored) {
    if (!files.FileExists(HISTORY_FILE)) return;
    std::exception_ptr unreadable;
    const std::vector<std::string> lines =
        StringExtensions::SplitByNewLine(files.LoadFile(HISTORY_FILE, unreadable).value_or(""));
    if (lines.size() <= maxHistoryStored) return;
    std::string kept;
    // With 103 lines and a limit of 100 the loop starts at index 3, so the three oldest lines drop
    // out. The check above keeps the subtraction from wrapping around.
    for (std::size_t i = lines.size() - maxHistoryStored; i < lines.size(); ++i)
        kept += lines[i] + (i + 1 < lines.size() ? "\n" : "");
    files.SaveFile(HISTORY_FILE, kept);
}

}  // namespace

HistoryStorage::HistoryStorage(IFileStorage* fileStorage, std::size_t maxHistoryStored) {
    if (!fileStorage) return;
    try {
        CutHistory(*fileStorage, maxHistoryStored);
    } catch (const std::exception&) {
        // The file storage has logged the error. A history that is too long does no harm.
    }
    _fileStream = fileStorage->GetFileStream(HISTORY_FILE, FileMode::OpenOrCreate, FileAccess::ReadWrite);
}

void HistoryStorage::StoreCommand(const std::string& command) {
    if (!_fileStream || command.empty()) return;
    _fileStream->Write(command + "\n");
    _fileStream->Flush();
}

std::vector<std::string> HistoryStorage::Load() {
    return _fileStream ? StringExtensions::SplitByNewLine(_fileStream->ReadString())
                       : std::vector<std::string>();
}

}  // namespace framework
