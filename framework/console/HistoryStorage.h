#pragma once

#include <memory>

#include "framework/console/IHistory.h"
#include "framework/core/IFileStorage.h"

namespace framework {

/// Stores the commands in a text file, one per line. At each start only the latest lines are kept.
class HistoryStorage final : public IHistoryStorage {
public:
    /// If `fileStorage` is null, nothing is stored.
    HistoryStorage(IFileStorage* fileStorage, std::size_t maxHistoryStored);

    void StoreCommand(const std::string& command) override;
    std::vector<std::string> Load() override;

private:
    std::unique_ptr<IFileStream> _fileStream;
};

}  // namespace framework
