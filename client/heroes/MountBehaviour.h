#pragma once

#include "engine/motion/animator/Animator.h"
#include "game/model/PlayerGender.h"

namespace client {

/// Provides the animations of heroes who ride this mount. Belongs on the top node of every mount.
class MountBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<MountBehaviour>& d);

    /// Returns null if the mount has no animation for this case.
    const engine::AnimatorControllerPtr& GetAnimation(game::model::PlayerGender gender, bool isBattle) const;

private:
    void Awake() override;

    /// The name that animation clips use for the mount's node.
    std::string _name;
    engine::AnimatorControllerPtr _defaultAnimation;
    engine::AnimatorControllerPtr _defaultBattleAnimation;
    engine::AnimatorControllerPtr _defaultAnimationFemale;
    engine::AnimatorControllerPtr _defaultBattleAnimationFemale;
};

}  // namespace client
