#include "client/banners/CountryFlagImage.h"

#include "client/banners/CountryFlags.h"
#include "client/core/GameServices.h"
#include "framework/core/Bind.h"

namespace client {

void CountryFlagImage::Setup(const std::string& countryCode) {
    if (countryCode == _countryCode && _image->IsEnabled()) return;
    _countryCode = countryCode;
    _image->SetEnabled(false);
    auto* const flags = GameServices::GetService<CountryFlags>();
    if (!flags) return;
    const auto show = [this, countryCode](const engine::SpritePtr& flag) {
        // The image may show another country by now, because the rows of lists are reused.
        if (countryCode != _countryCode || !_image) return;
        _image->SetSprite(flag);
        _image->SetEnabled(flag != nullptr);
    };
    flags->GetFlag(countryCode, framework::Bind(this, show));
}

}  // namespace client
