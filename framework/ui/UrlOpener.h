#pragma once

#include <string>
#include <string_view>

#include "engine/data/Descriptor.h"

namespace framework {

/// Opens a web page. Its address is a text of the server's, or a fixed one where that is no good.
class UrlOpener : public engine::Component {
public:
    static void Describe(engine::Descriptor<UrlOpener>& d);

    /// Whether it is a whole address of a web page.
    static bool IsValidUrl(std::string_view path);

    void OpenUrl();

private:
    std::string _urlTag;
    std::string _urlDefault;
};

}  // namespace framework
