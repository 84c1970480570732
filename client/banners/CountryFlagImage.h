#pragma once

#include <string>

#include "engine/canvas/Image.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Shows the flag of a country, or nothing while there is none.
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
