#include "framework/databinding/Bridge.h"

namespace framework {

bool Bridge::Update(const Bridge& other, bool keepDeleted) {
    return UpdateBy([&] { return UpdateInternal(other, keepDeleted); });
}

const std::vector<Bridge::Updated>& Bridge::GetLastUpdated() const {
    static const std::vector<Updated> NONE;
    return _lastUpdated ? *_lastUpdated : NONE;
}

void Bridge::UseLastUpdatedFields() {
    if (!_lastUpdated) _lastUpdated = std::make_unique<std::vector<Updated>>();
}

void Bridge::AddToLastUpdated(Updated updated) {
    if (_lastUpdated) _lastUpdated->push_back(std::move(updated));
}

void Bridge::ForgetLastUpdated() {
    _lastUpdated->clear();
}

}  // namespace framework
