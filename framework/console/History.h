#pragma once

#include <algorithm>
#include <memory>

#include "framework/console/IHistory.h"

namespace framework {

class History final : public IHistory {
public:
    explicit History(std::unique_ptr<IHistoryStorage> storage)
        : _storage(std::move(storage)), _data(_storage->Load()) {
        ResetToLatest();
    }

    /// Empty lines are only kept until the end of this run.
    void Add(std::string command) {
        _storage->StoreCommand(command);
        _data.push_back(std::move(command));
        ResetToLatest();
    }
    void ResetToLatest() { _currentIndex = _data.size(); }

    std::optional<std::string> GetCurrent() const override {
        return _currentIndex < _data.size() ? std::optional(_data[_currentIndex]) : std::nullopt;
    }
    void MoveToNext() override { _currentIndex = std::min(_currentIndex + 1, _data.size()); }
    void MoveToPrevious() override { _currentIndex -= _currentIndex > 0; }

private:
    const std::unique_ptr<IHistoryStorage> _storage;
    std::vector<std::string> _data;
    /// The current position in `_data`. `_data.size()` is the position after the newest line.
    std::size_t _currentIndex = 0;
};

}  // namespace framework
