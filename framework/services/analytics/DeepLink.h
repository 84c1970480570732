#pragma once

#include <string>
#include <utility>

namespace framework {

/// What attribution last told of one kind of link.
class DeepLink {
public:
    explicit DeepLink(std::string networkTag) : networkTag(std::move(networkTag)) {}

    void SetData(std::string data) {
        _data = std::move(data);
        _hasChanged = true;
    }
    /// Whether there is something that nobody has read.
    bool HasChanged() const { return _hasChanged; }
    const std::string& DeepLinkData() {
        _hasChanged = false;
        return _data;
    }

    const std::string networkTag;

private:
    std::string _data;
    bool _hasChanged = false;
};

}  // namespace framework
