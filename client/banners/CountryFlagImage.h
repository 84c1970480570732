#pragma once

#include <string>

#include "engine/canvas/Image.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Shows a country's flag. Stays empty until the flag has been loaded, and if there is none.
class CountryFlagImage final : public engine::Component {
public:
    static void Describe(engine::Descriptor<CountryFlagImage>& d) {
        d.RequiredFields<&CountryFlagImage::_image>();
    }

    void Setup(const std::string& countryCode);

private:
    engine::Ref<engine::Image> _image;
    std::string _countryCode;
};

}  // namespace client
