#pragma once

#include <memory>

#include "framework/console/IHistory.h"
#include "framework/core/IFileStorage.h"

namespace framework {

/// A text file with a line for each command, cut to its latest lines at every start.
class HistoryStorage final : public IHistoryStorage {
public:
    /// Without a file storage nothing is kept.
    HistoryStorage(IFileStorage* fileStorage, std::size_t maxHistoryStored);

    void StoreCommand(const std::string& command) override;
    std::vector<std::string> Load() override;

private:
    std::unique_ptr<IFileStream> _fileStream;
};

}  // namespace framework
