#include "client/battle/scene/BattleHero.h"

#include <cmath>

#include "client/core/PeopleLookup.h"

namespace client {

namespace {

constexpr float WALK_SECONDS = 0.35f;

}  // namespace

void BattleHero::Describe(engine::Descriptor<BattleHero>& d) {
    d.RequiredFields<&BattleHero::_heroAnimator, &BattleHero::_attackSpot, &BattleHero::_offScreenDisabler,
                     &BattleHero::_isPlayerHeroSwitch>();
}

void BattleHero::Setup(const Fighter* fighter, std::int32_t position, bool initialSetup,
                       AvatarEmotion emotion) {
    if (!fighter && !initialSetup && _successor) return;
    _successor = nullptr;
    const bool isPresent = !initialSetup && (fighter ? fighter->id : 0) == FighterId();
    const Stance stance = CurrentStance();
    if (fighter) TakePlace();
    if (!isPresent || position != PositionIndex())
        Show(fighter, position, emotion);
    else
        _heroAnimator->SetupEmotion(emotion);
    if (fighter && isPresent) WalkFrom(stance);
}

void BattleHero::SetupInitialPosition(engine::Node& place) {
    OwnPlace().node = &place;
    TakePlace();
}

void BattleHero::ExchangePlaces(BattleHero& other) {
    std::swap(OwnPlace(), other.OwnPlace());
}

void BattleHero::Run(bool value) {
    _isTeamRunning = value;
    _heroAnimator->Run(value || _walk.IsPlaying());
}

void BattleHero::PerformAttack(std::int32_t positionIndex, engine::Vec3 targetPosition,
                               std::function<void()> onFinish) {
    // The animator stores the target relative to the figure's place. So take that place first, even if the
    // fighter is still walking there.
    const Stance stance = CurrentStance();
    TakePlace();
    _heroAnimator->PerformAttack(positionIndex, targetPosition, std::move(onFinish));
    WalkFrom(stance);
}

void BattleHero::Update() {
    // Stop showing the fighter when the successor has appeared and a running attack has ended, or when the
    // successor was removed before that.
    if (!_successor) return;
    const bool isReady = !_successor->_heroAnimator->IsAppearing() && !_heroAnimator->IsAway();
    if (_successor->FighterId() != 0 && !isReady) return;
    _successor = nullptr;
    Setup(nullptr, 0, false, AvatarEmotion::Normal);
}

void BattleHero::Show(const Fighter* fighter, std::int32_t position, AvatarEmotion emotion) {
    const std::int64_t id = fighter ? fighter->id : 0;
    _isPlayerHeroSwitch->SetState(id != 0 && id == MyId());
    if (!fighter) _offScreenDisabler->ForceDisable();
    _heroAnimator->Setup(fighter, position, emotion);
    if (fighter) _offScreenDisabler->ClearForced();
}

BattleHero::Place& BattleHero::OwnPlace() {
    if (!_place) _place = {.isMirrored = Owner().LocalScale().x < 0, .order = _heroAnimator->Order()};
    return *_place;
}

void BattleHero::TakePlace() {
    if (_walk.IsPlaying()) {
        // Stop running, too: the figure may already be at its place, and then it doesn't walk on.
        _walk.Kill();
        Run(_isTeamRunning);
    }
    const Place& place = OwnPlace();
    if (!place.node) return;
    engine::Node& node = Owner();
    node.SetAnchors(place.node->AnchorMin(), place.node->AnchorMax());
    node.SetAnchoredPosition(place.node->AnchoredPosition());
    const float size = place.node->LocalScale().x;
    node.SetLocalScale({place.isMirrored ? -size : size, size, 1});
    _heroAnimator->SetOrder(place.order);
}

BattleHero::Stance BattleHero::CurrentStance() const {
    return {Owner().WorldPosition(), Owner().LocalScale(), _heroAnimator->Order()};
}

void BattleHero::WalkFrom(const Stance& stance) {
    engine::Node& node = Owner();
    if (node.WorldPosition() == stance.position) return;
    _walk = engine::Sequence(node);
    _walk.Append(engine::tween::AnchoredPosition(node, node.AnchoredPosition(), WALK_SECONDS))
        .Join(engine::tween::Scale(node, node.LocalScale(), WALK_SECONDS));
    _walk.OnComplete(this, [this] {
        _heroAnimator->SetOrder(OwnPlace().order);
        _heroAnimator->Run(_isTeamRunning);
    });
    node.SetWorldPosition(stance.position);
    // Fighters who face the other way at their new place turn round before they walk.
    node.SetLocalScale({std::copysign(stance.size.x, node.LocalScale().x), stance.size.y, 1});
    // Fighters who walk to the back pass in front of those who are already there.
    _heroAnimator->SetOrder(std::max(stance.order, OwnPlace().order));
    _heroAnimator->Run(true);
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
