/*
 * Runs a loop on a background thread that picks one stored record at a time, has it sent on the
 * main thread and waits for the outcome. `_isSending` hands `_sendingFilePath` back and forth
 * between the two threads. A record's file is deleted when it has been sent, skipped or found
 * unreadable; otherwise it stays and gets another turn after the others.
 */
#include "framework/services/errors/ErrorSender.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/errors/ErrorLogger.h"

namespace framework {

// The delay is converted to milliseconds and is at least one second: 2 becomes 2000, and 0 becomes
// 1000, so the loop can't spin. In the editor, sending is off at first.
ErrorSender::ErrorSender(ServiceLocator& services, int errorLogCheckDelaySeconds,
                         ErrorLoggerSendDelegate send)
    : _services(services),
      _fileStorage(services.FileStorage()),
      _logger(services.Logger().GetWrapper("ERROR_SENDER")),
      _checkDelay(std::max(errorLogCheckDelaySeconds, 1) * 1000),
      _send(std::move(send)),
      _sendErrors(!DeviceInfo::IsEditor) {}

void ErrorSender::Start() {
    // The task owns a reference to the sender, which keeps it alive while the loop runs. The
    // sender must therefore be held by a `shared_ptr` before `Start` is called.
    _services.BackgroundWorker().TryExecuteOnBackgroundThread(
        [self = shared_from_this()](IDispatcher& dispatcher, IThreadRun& run) { self->Run(dispatcher, run); },
        "Error Sender");
}

void ErrorSender::Run(IDispatcher& dispatcher, IThreadRun& run) {
    const auto wait = [&] { return run.Wait(_checkDelay) && !dispatcher.IsAppShuttingDown(); };
    while (wait()) {
        const std::optional<ErrorInfo> record = TryGetLogData();
        if (!record) continue;
        // Must be set before the dispatch. If `Finish` ran first, its reset would be overwritten
        // and the loop would wait for a result that has already come.
        _isSending = true;
        dispatcher.TryExecuteOnMainThread([&] { Send(*record); });
        while (_isSending)
            if (!wait()) return;
    }
}

std::optional<ErrorInfo> ErrorSender::TryGetLogData() {
    _sendingFilePath = ChooseFile();
    if (_sendingFilePath.empty()) return std::nullopt;
    std::exception_ptr failure;
    const std::optional<std::string> text = _fileStorage.LoadFile(_sendingFilePath, failure);
    if (!text) {
        // A file that can't be loaded may only be locked, so it is kept, unlike one with broken
        // content.
        _logger->Info("Cannot load file in ErrorSender, possible lock, trying in next time. Message: " +
                      engine::log::Describe(failure));
        return std::nullopt;
    }
    try {
        const Json json = Json::Parse(*text);
        ErrorInfo record;
        StoredValue::Read(json, record);
        // The text `null` is valid JSON but contains no record, so it is treated like a broken
        // file.
        if (!json.IsNull()) return record;
        _logger->Warning("cannot deserialize error file, removing it");
    } catch (const std::exception&) {
        // Delete the record: files are never visible half-written, so this one will never become readable.
    }
    _fileStorage.RemoveFile(_sendingFilePath);
    return std::nullopt;
}

// For files a, b and c, the choice after b is c, and after c it is a again. The previous file
// needn't exist any more, because only its place in the order counts.
std::string ErrorSender::ChooseFile() const {
    std::vector<std::string> files = _fileStorage.GetAllFilesInDirectory(ErrorLogger::DIR, false);
    if (files.empty()) return {};
    std::ranges::sort(files);
    // Take the next file in order, so that a record that can't be sent doesn't block the others.
    const auto next = std::ranges::upper_bound(files, _sendingFilePath);
    return next == files.end() ? files.front() : *next;
}

void ErrorSender::Send(const ErrorInfo& record) {
    if (!_sendErrors) return Skip(record);
    // The answer may come after the sender has been destroyed, so the callback holds only a weak
    // reference.
    _send(record, [weak = weak_from_this()](bool isSuccess) {
        if (const auto self = weak.lock()) self->Finish(isSuccess);
    });
}

// Takes a copy, so that the long logs can be cut from what is printed. Finishing with true deletes
// the file.
void ErrorSender::Skip(ErrorInfo record) {
    constexpr int INDENT = 2;
    record.logs = "<removed>";
    record.fullLogsCompressed.reset();
    _logger->Info("[ERROR LOGGER] skipping error send, file: " + _sendingFilePath + "\n" +
                  StoredValue::Write(record).Write(INDENT));
    Finish(true);
}

void ErrorSender::Finish(bool isDone) {
    if (isDone) _fileStorage.RemoveFile(_sendingFilePath);
    _logger->Info(isDone ? "error info sent with custom delegate" : "error while sending error info\n");
    // Must stay last: from here on the background thread may change `_sendingFilePath`.
    _isSending = false;
}

}  // namespace framework
