/*
 * Collects the logs and a screenshot for a bug report and sends them to the server as a form. The
 * screenshot travels from `TakeScreenshot` to `SendBugReport` through a file with a fixed name, so
 * it must be requested, and have been written, before the report is sent. The logs are passed in
 * by the caller as part of the report. Both the capture and the sending finish later, in callbacks
 * that don't depend on this object.
 */
#include "framework/services/reports/BugReporter.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/Packer.h"
#include "framework/core/ServiceLocator.h"
#include "platform/http/IHttp.h"

namespace framework {
namespace {

constexpr const char* SCREEN_FILE_NAME = "screenshot.png";
constexpr int LOGS_TO_READ = 2;

// Only a view: the vector must stay alive and unchanged while it is used.
std::string_view AsBytes(const std::vector<std::uint8_t>& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}  // namespace

BugReporter::BugReporter(ServiceLocator& serviceLocator, std::string serverUrl)
    : _serviceLocator(serviceLocator),
      _logger(serviceLocator.Logger().GetWrapper("BUG_REPORTER")),
      _serverUrl(std::move(serverUrl)) {}

// Joins the logs from oldest to newest, with a heading before each one.
std::string BugReporter::CollectLogs() {
    std::string logs;
    for (const std::string& text : GetLogs(LOGS_TO_READ))
        logs.append("----------------------- NEXT LOG -----------------------\n").append(text).append("\n");
    return logs;
}

std::vector<std::string> BugReporter::GetLogs(int filesAmount) {
    // Wait until the latest lines are in the file: they matter most, and a slow device may take long to write
    // them.
    constexpr std::chrono::seconds PATIENCE(2);
    _serviceLocator.Logger().Files().Flush(PATIENCE);
    ILogReader& reader = _serviceLocator.LogReader();
    std::vector<std::string> paths = reader.GetLogFilePaths();
    // The names start with the time, so this puts the latest log first.
    std::ranges::sort(paths, std::greater());
    std::vector<std::string> logs;
    for (const std::string& path : paths) {
        // Counts the logs that were read, not the files tried, so an empty or unreadable file
        // doesn't take up a place. If two are wanted and the newest of C, B, A is empty, the
        // result is A and B.
        if (static_cast<int>(logs.size()) == filesAmount) break;
        std::optional<std::string> text = reader.Read(path);
        if (text && !text->empty()) logs.push_back(*std::move(text));
    }
    // The files were read from the newest backwards. This restores the order in which they were
    // written.
    std::ranges::reverse(logs);
    return logs;
}

std::string BugReporter::GetScreenshotPath() {
    return _serviceLocator.FileStorage().GetAbsolutePath(SCREEN_FILE_NAME);
}

void BugReporter::TakeScreenshot() {
    // Removes the previous picture first. If the new capture fails, the report then has no
    // screenshot instead of an old one.
    _serviceLocator.FileStorage().RemoveFile(SCREEN_FILE_NAME);
    // Captures copies of the logger and the path, because the picture arrives after this method
    // has returned.
    const auto save = [logger = _logger, path = GetScreenshotPath()](const engine::Pixels& screen) {
        std::string error;
        if (!engine::SavePng(screen, path, &error)) logger->Warning(error);
    };
    engine::Engine::Current().Get<engine::Display>().CaptureNext(save);
}

bool BugReporter::HasScreenshot() {
    return _serviceLocator.FileStorage().FileExists(SCREEN_FILE_NAME);
}

void BugReporter::SendBugReport(const Report& report, std::function<void()> onSuccess) {
    // The logs are compressed into a single file, `log.txt`, inside the archive.
    const auto logs = Packer::CreateZip("log.txt", report.logs, Packer::CompressionLevel::Optimal);
    platform::HttpRequest request{.url = _serverUrl};
    // The server creates a ticket for the report before it replies, which may take a while.
    request.timeout = std::chrono::minutes(1);
    // The archive and the screenshot added below both use the field name `files`, and differ in
    // their file names.
    request.form = {{.name = "reporter", .value = report.reporter, .fileName = {}},
                    {.name = "title", .value = report.title, .fileName = {}},
                    {.name = "description", .value = report.description, .fileName = {}},
                    {.name = "files", .value = std::string(AsBytes(logs)), .fileName = "log_data.zip"}};
    // The screenshot is optional. If it is missing or can't be loaded, the report is sent without
    // it, and the loading error is ignored.
    if (HasScreenshot()) {
        std::exception_ptr unreadable;
        if (auto picture = _serviceLocator.FileStorage().LoadFile(SCREEN_FILE_NAME, unreadable))
            request.form->push_back(
                {.name = "files", .value = *std::move(picture), .fileName = SCREEN_FILE_NAME});
    }
    _logger->Info("sending bug request: " + _serverUrl);
    // Holds its own logger and callback, so a reply can still be handled after the reporter is
    // gone. `onSuccess` must not be empty. A failure is only logged, so the caller isn't told of
    // it.
    const auto finish = [logger = _logger,
                         onSuccess = std::move(onSuccess)](const platform::HttpResult& result) {
        if (!result.IsOk()) return logger->Error("cannot send bug report: " + result.error);
        logger->Info("Bug report sent");
        onSuccess();
    };
    engine::Engine::Current().Get<platform::IHttp>().Send(std::move(request), finish);
}

}  // namespace framework
