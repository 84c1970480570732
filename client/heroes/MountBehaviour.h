#pragma once

#include "engine/motion/animator/Animator.h"
#include "game/model/PlayerGender.h"

namespace client {

/// On the top node of every mount: how heroes move who ride it.
class MountBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<MountBehaviour>& d);

    /// May be null.
    const engine::AnimatorControllerPtr& GetAnimation(game::model::PlayerGender gender, bool isBattle) const;

private:
    void Awake() override;

    /// By which the clips know the mount's node.
    std::string _name;
    engine::AnimatorControllerPtr _defaultAnimation;
    engine::AnimatorControllerPtr _defaultBattleAnimation;
    engine::AnimatorControllerPtr _defaultAnimationFemale;
    engine::AnimatorControllerPtr _defaultBattleAnimationFemale;
};

}  // namespace client
