/*
 * Holds four rider animations and picks one by gender and by whether the hero is in battle.
 */
#include "client/heroes/MountBehaviour.h"

#include "engine/core/Node.h"

namespace client {

void MountBehaviour::Describe(engine::Descriptor<MountBehaviour>& d) {
    d.RequiredFields<&MountBehaviour::_name>();
    d.Fields<&MountBehaviour::_defaultAnimation, &MountBehaviour::_defaultBattleAnimation,
             &MountBehaviour::_defaultAnimationFemale, &MountBehaviour::_defaultBattleAnimationFemale>();
}

const engine::AnimatorControllerPtr& MountBehaviour::GetAnimation(game::model::PlayerGender gender,
                                                                  bool isBattle) const {
    if (gender == game::model::PlayerGender::Male)
        return isBattle ? _defaultBattleAnimation : _defaultAnimation;
    // Every gender value other than `Male` ends up here.
    return isBattle ? _defaultBattleAnimationFemale : _defaultAnimationFemale;
}

void MountBehaviour::Awake() {
    // Clips find nodes by name, so the node takes the expected one whatever it was called when it
    // was created.
    Owner().SetName(_name);
}

}  // namespace client
