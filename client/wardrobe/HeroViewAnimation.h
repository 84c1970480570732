#pragma once

#include <vector>

#include "engine/motion/tween/TweenAnimation.h"

namespace client {

/// Moves the view of a hero to the part that the player is changing.
class HeroViewAnimation final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroViewAnimation>& d);

    void ShowNormal() { Play(_normal); }
    void ShowFace(bool withMount) { Play(withMount ? _faceWithMount : _face); }
    void ShowMountStats() { Play(_mount); }
    void StopCurrentAnimation();

private:
    using Animations = std::vector<engine::Ref<engine::TweenAnimation>>;

    void Play(const Animations& animations);

    Animations _normal;
    Animations _face;
    Animations _faceWithMount;
    Animations _mount;
};

}  // namespace client
