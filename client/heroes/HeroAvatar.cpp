/*
 * Fills in a hero's picture and name: HeroAvatar from the values it's given, MyHeroName from the
 * player's data.
 */
#include "client/heroes/HeroAvatar.h"

#include "client/core/GameServices.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void HeroAvatar::Describe(engine::Descriptor<HeroAvatar>& d) {
    d.RequiredFields<&HeroAvatar::_heroImage>();
    d.Fields<&HeroAvatar::_heroName>();
}

void HeroAvatar::Setup(std::int64_t id, const std::string& heroName, AvatarEmotion emotion) {
    _heroImage->Setup(id, emotion);
    // The label is optional, unlike the image, so the name is dropped if there is none.
    if (_heroName) _heroName->SetText(heroName);
}

void MyHeroName::Describe(engine::Descriptor<MyHeroName>& d) {
    d.RequiredFields<&MyHeroName::_heroName>();
}

void MyHeroName::Refresh() {
    using game::model::Player;
    // Clears the label while there is no player data.
    _heroName->SetText(GameServices::Data(&game::model::Root::player, &Player::name).value_or(""));
}

}  // namespace client
