/*
 * Remembers which hero and emotion to show and requests the picture from HeroAvatarRenderer, which
 * fills in the image later. Requests are made only while the node is active; enabling it makes the
 * one that was held back.
 */
#include "client/heroes/HeroImage.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroAvatarRenderer.h"
#include "game/model/Player.h"

namespace client {

void HeroImage::Describe(engine::Descriptor<HeroImage>& d) {
    d.RequiredFields<&HeroImage::_image>();
    d.Fields<&HeroImage::_showMount>();
}

void HeroImage::Setup(std::int64_t heroId, AvatarEmotion emotion) {
    if (heroId == _currentHeroId && emotion == _emotion) return;
    // Don't show the previous hero while the new one is loading.
    if (heroId != _currentHeroId) _image->SetEnabled(false);
    _currentHeroId = heroId;
    _emotion = emotion;
    if (Owner().IsActive()) GetRenderTexture();
}

void HeroImage::OnEnable() {
    GetRenderTexture();
}

void HeroImage::GetRenderTexture() {
    auto* const pictures = GameServices::GetService<HeroAvatarRenderer>();
    if (!pictures) return;
    // Otherwise a picture requested earlier could still appear in the emptied image.
    if (_currentHeroId == 0) return pictures->Forget(_image.Get());
    pictures->GetAvatar(_currentHeroId, _image.Get(), _showMount, _emotion);
}

void MyHeroImage::OnEvent(const game::model::Player& player) {
    Setup(ValueOf(player.id));
}

void MyHeroImage::OnEnable() {
    HeroImage::OnEnable();
    Listen(this);
    // Catches a change of player that happened while this wasn't listening.
    Setup(MyId());
}

void MyHeroImage::OnDisable() {
    StopListening(this);
}

}  // namespace client
