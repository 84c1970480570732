/*
 * Puts the component classes of the visual folder into the type registry that the caller passes
 * in. It keeps no state of its own, so a new component needs just its header included here and its
 * class named in one of the `Add` calls.
 */
#include "client/core/Registration.h"

#include "client/visual/Anima2DSkinner.h"
#include "client/visual/CameraSettings.h"
#include "client/visual/DotDotDot.h"
#include "client/visual/ExecuteOnEnable.h"
#include "client/visual/HideWithDelay.h"
#include "client/visual/ParallaxBehaviour.h"
#include "client/visual/PreferredHeightAsScreen.h"
#include "client/visual/RenderTextureProvider.h"
#include "client/visual/ScreenPositioning.h"
#include "client/visual/TouchEffect.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterVisual(engine::TypeRegistry& types) {
    types.Add<TweenScreenPositioner, RectTransformPositioner, HideWithDelay, ExecuteOnEnable>();
    types.Add<RenderTextureProvider, CameraScaler, CameraClearColorChanger, TouchEffect>();
    types.Add<ParallaxObject, ParallaxBehaviour, DotDotDot, PreferredHeightAsScreen>();
    types.Add<Anima2DSkinner, Anima2DSkinnerList, Anima2DSpriteSwapper>();
}

}  // namespace client
