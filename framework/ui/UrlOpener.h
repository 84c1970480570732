#pragma once

#include <string>
#include <string_view>

#include "engine/data/Descriptor.h"

namespace framework {

/// Opens a web page. Its address is the translation of `_urlTag` or, if that isn't valid, `_urlDefault`.
class UrlOpener : public engine::Component {
public:
    static void Describe(engine::Descriptor<UrlOpener>& d);

    /// Returns whether `path` is the complete address of a web page.
    static bool IsValidUrl(std::string_view path);

    void OpenUrl();

private:
    std::string _urlTag;
    std::string _urlDefault;
};

}  // namespace framework
