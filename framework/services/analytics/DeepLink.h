#pragma once

#include <string>
#include <utility>

namespace framework {

/// The attribution service's latest data about one kind of link, such as the link that opened the app.
class DeepLink {
public:
    explicit DeepLink(std::string networkTag) : networkTag(std::move(networkTag)) {}

    void SetData(std::string data) {
        _data = std::move(data);
        _hasChanged = true;
    }
    /// Whether there is new data that hasn't been read yet.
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
