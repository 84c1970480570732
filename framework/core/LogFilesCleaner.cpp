#include "framework/core/LogFilesCleaner.h"

#include <algorithm>

namespace framework {

int LogFilesCleaner::CleanUp(std::size_t keepLogsAmount) {
    std::vector<std::string> paths = _logIo.GetLogFilePaths();
    std::erase(paths, _logIo.CurrentLogPath());
    if (paths.size() <= keepLogsAmount) return 0;
    // The names contain the time, so this sorts the files by age.
    std::ranges::sort(paths);
    paths.resize(paths.size() - keepLogsAmount);
    return static_cast<int>(
        std::ranges::count_if(paths, [this](const auto& path) { return _logIo.RemoveLogFile(path); }));
}

}  // namespace framework
