#include "client/battle/scene/BattleHero.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"

namespace client {

using game::model::PlayerGender;

void BattleHero::Describe(engine::Descriptor<BattleHero>& d) {
    d.RequiredFields<&BattleHero::_heroAnimator, &BattleHero::_attackSpot, &BattleHero::_offScreenDisabler,
                     &BattleHero::_isPlayerHeroSwitch>();
}

void BattleHero::Setup(const Fighter* fighter, std::int32_t position, bool initialSetup,
                       AvatarEmotion emotion) {
    const std::int64_t id = fighter ? fighter->id : 0;
    if (!initialSetup && id == FighterId() && position == PositionIndex() &&
        emotion == _heroAnimator->Emotion())
        return;
    auto* const looks = GameServices::GetService<HeroLooks>();
    const HeroLooks::Skin skin = looks ? looks->GetSkin(id) : nullptr;
    _offScreenDisabler->SetGender(skin ? skin->GetGender() : PlayerGender::Male);
    const std::int64_t me = MyId();
    _isPlayerHeroSwitch->SetState(id != 0 && id == me);
    if (!fighter) _offScreenDisabler->ForceDisable();
    _heroAnimator->Setup(fighter, position, emotion);
    if (fighter) _offScreenDisabler->ClearForced();
}

void BattleHero::SetupInitialPosition(const engine::Node& place) {
    engine::Node& node = Owner();
    node.SetAnchors(place.AnchorMin(), place.AnchorMax());
    node.SetAnchoredPosition(place.AnchoredPosition());
    // Whoever is mirrored stays so.
    const float size = place.LocalScale().x;
    node.SetLocalScale({node.LocalScale().x < 0 ? -size : size, size, 1});
}

void BattleBoss::Describe(engine::Descriptor<BattleBoss>& d) {
    d.RequiredFields<&BattleBoss::_animator, &BattleBoss::_attackSpot>();
}

void BattleBoss::GetHit() {
    constexpr engine::NameHash HIT("hit");
    _animator->ResetTrigger(HIT);
    _animator->SetTrigger(HIT);
}

}  // namespace client
