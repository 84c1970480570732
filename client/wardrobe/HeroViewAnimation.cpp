/*
 * Plays one of four lists of animations. The tweens of all four lists are killed before the next
 * list starts, because an older animation would otherwise go on moving the same view.
 */
#include "client/wardrobe/HeroViewAnimation.h"

namespace client {

void HeroViewAnimation::Describe(engine::Descriptor<HeroViewAnimation>& d) {
    using View = HeroViewAnimation;
    d.RequiredFields<&View::_normal, &View::_face, &View::_faceWithMount, &View::_mount>();
}

void HeroViewAnimation::StopCurrentAnimation() {
    for (const Animations* const animations : {&_normal, &_face, &_faceWithMount, &_mount})
        for (const auto& animation : *animations) animation->GetTween().Kill();
}

void HeroViewAnimation::Play(const Animations& animations) {
    StopCurrentAnimation();
    for (const auto& animation : animations) animation->Play();
}

}  // namespace client
