/*
 * Tells the engine's type registry which UI types of this folder data files may use. The types are
 * passed as template arguments, so the header of each has to be included above, and a new
 * component has to be added to a list by hand. RegisterUi keeps nothing itself: its only effect is
 * on the registry that it is given.
 */
#include "framework/ui/UiRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "framework/ui/AboveKeyboard.h"
#include "framework/ui/AnimatorRandomizer.h"
#include "framework/ui/CloseWithDelay.h"
#include "framework/ui/ColorParticles.h"
#include "framework/ui/Dropdown.h"
#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/DynamicProgressBarWithThresholds.h"
#include "framework/ui/ExecuteWhenHolding.h"
#include "framework/ui/GeneralSettings.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/HorizontalScrolledScreen.h"
#include "framework/ui/MultiSwitchAnimatorBool.h"
#include "framework/ui/MultiSwitchText.h"
#include "framework/ui/MultiSwitches.h"
#include "framework/ui/OphrinInputField.h"
#include "framework/ui/ProgressBar.h"
#include "framework/ui/ReParentClip.h"
#include "framework/ui/RecycledSlots.h"
#include "framework/ui/ResizeableRectTransform.h"
#include "framework/ui/SafeArea.h"
#include "framework/ui/SafeAreaManager.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/Slots.h"
#include "framework/ui/SoftRow.h"
#include "framework/ui/TabsViewConstantNoScroll.h"
#include "framework/ui/TabsViewConstantScrollable.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/Tooltip.h"
#include "framework/ui/TutorialBlocker.h"
#include "framework/ui/UrlOpener.h"
#include "framework/ui/VorlithButton.h"
#include "framework/ui/VorlithImage.h"

namespace framework {

void RegisterUi(engine::TypeRegistry& types) {
    // Sorted by name, with capitals before small letters, so ReParentClip comes before
    // RecycledSlots. One header can bring several of these types: VorlithImage.h also declares
    // SingleColorImage and CutoutImage. TutorialTag, TutorialMarker and TutorialManager aren't
    // listed, although TutorialBlocker is: they have virtual methods for derived classes to
    // override.
    types.Add<AboveKeyboard, AnimatorRandomizer, CloseWithDelay, ColorParticles, CutoutImage, Dropdown,
              DropdownOption, DynamicProgressBar, DynamicProgressBarWithThresholds, ExecuteWhenHolding,
              GenericTimerBehaviour, HorizontalScrolledScreen, OphrinInputField, ProgressBar, ReParentClip,
              RecycledSlots, ResizeableRectTransform, SafeArea, SafeAreaManager, ScreenArea, ScrollRectEx,
              ScrollRectSnap, ScrolledSlots, SingleColorImage, Slots, SoftRow, TabButtonGeneric,
              TabInstanceGeneric, TabViewGenericButtonSet, TabsViewConstantNoScroll,
              TabsViewConstantScrollable, TabsViewGenericTabSet, TextSetter, Tooltip, TutorialBlocker,
              UrlOpener, VorlithButton, VorlithImage>();

    // The switches have a list of their own. A template such as ValueSwitch can't be listed as it
    // is: its arguments fix the target type, the values and the field names, so a switch built on
    // it needs a concrete type that is named here.
    types.Add<MultiSwitchGameObjectActive, MultiSwitchComponentEnabled, MultiSwitchCanvasGroup,
              MultiSwitchButtonInteractable, MultiSwitchButtonNotInteractable, MultiSwitchCanvasGroupAlpha,
              MultiSwitchAnchoredPosition, MultiSwitchOffsetMin, MultiSwitchOffsetMax, MultiSwitchPivot,
              MultiSwitchAnchorPoint, MultiSwitchRectTransformDimensions, MultiSwitchLocalPosition,
              MultiSwitchWorldPosition, MultiSwitchScale, MultiSwitchParentScrollParentSnap, MultiSwitchColor,
              MultiSwitchSprite, MultiSwitchSpriteRenderedSprite, MultiSwitchSpriteRendererColor,
              MultiSwitchTrailColor, MultiSwitchParticleColorOverLifeTime, MultiSwitchParticleStartColor,
              MultiSwitchParticleStartColorRandomBetweenTwoColors, MultiSwitchColorMultipleGraphics,
              MultiSwitchSpriteRenderersEnabled, MultiSwitchAnimatorInt, MultiSwitchBroadcast,
              MultiSwitchPlatformBroadcast, MultiSwitchAnimatorBool, MultiSwitchText>();

    // Settings are added as assets, by a different call from the one for components.
    types.AddAssets<GeneralSettings>();
}

}  // namespace framework
