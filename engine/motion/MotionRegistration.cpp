/*
 * Makes the tween and animator components and the clip and controller assets known to data, and
 * sets the function that loads controllers from resources.
 */
#include "engine/motion/MotionRegistration.h"

#include "engine/data/Resources.h"
#include "engine/data/TypeRegistry.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/TweenAnimation.h"

namespace engine {

void RegisterMotion(TypeRegistry& types) {
    types.Add<TweenAnimation, Animator>();
    types.AddAssets<AnimationClip, AnimatorController>();
}

void AddMotionLoaders(Resources& resources) {
    resources.AddLoader<AnimatorController>(LoadAnimatorController, true);
}

}  // namespace engine
