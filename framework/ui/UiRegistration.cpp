#include "framework/ui/UiRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "framework/ui/AnimatorRandomizer.h"
#include "framework/ui/CloseWithDelay.h"
#include "framework/ui/ColorParticles.h"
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
#include "framework/ui/ResizeableRectTransform.h"
#include "framework/ui/SafeArea.h"
#include "framework/ui/SafeAreaManager.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TabsViewConstantNoScroll.h"
#include "framework/ui/TabsViewConstantScrollable.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/TutorialBlocker.h"
#include "framework/ui/UrlOpener.h"
#include "framework/ui/VorlithButton.h"
#include "framework/ui/VorlithImage.h"

namespace framework {

void RegisterUi(engine::TypeRegistry& types) {
    types.Add<AnimatorRandomizer>("AnimatorRandomizer");
    types.Add<CloseWithDelay>("CloseWithDelay");
    types.Add<ColorParticles>("ColorParticles");
    types.Add<CutoutImage>("CutoutImage");
    types.Add<DynamicProgressBar>("DynamicProgressBar");
    types.Add<DynamicProgressBarWithThresholds>("DynamicProgressBarWithThresholds");
    types.Add<ExecuteWhenHolding>("ExecuteWhenHolding");
    types.Add<GenericTimerBehaviour>("GenericTimerBehaviour");
    types.Add<HorizontalScrolledScreen>("HorizontalScrolledScreen");
    types.Add<OphrinInputField>("OphrinInputField");
    types.Add<ProgressBar>("ProgressBar");
    types.Add<ReParentClip>("ReParentClip");
    types.Add<ResizeableRectTransform>("ResizeableRectTransform");
    types.Add<SafeArea>("SafeArea");
    types.Add<SafeAreaManager>("SafeAreaManager");
    types.Add<ScreenArea>("ScreenArea");
    types.Add<ScrollRectEx>("ScrollRectEx");
    types.Add<ScrollRectSnap>("ScrollRectSnap");
    types.Add<ScrolledSlots>("ScrolledSlots");
    types.Add<SingleColorImage>("SingleColorImage");
    types.Add<Slots>("Slots");
    types.Add<TabButtonGeneric>("TabButtonGeneric");
    types.Add<TabInstanceGeneric>("TabInstanceGeneric");
    types.Add<TabViewGenericButtonSet>("TabViewGenericButtonSet");
    types.Add<TabsViewConstantNoScroll>("TabsViewConstantNoScroll");
    types.Add<TabsViewConstantScrollable>("TabsViewConstantScrollable");
    types.Add<TabsViewGenericTabSet>("TabsViewGenericTabSet");
    types.Add<TextSetter>("TextSetter");
    types.Add<TutorialBlocker>("TutorialBlocker");
    types.Add<UrlOpener>("UrlOpener");
    types.Add<VorlithButton>("VorlithButton");
    types.Add<VorlithImage>("VorlithImage");

    types.Add<MultiSwitchGameObjectActive>("MultiSwitchGameObjectActive");
    types.Add<MultiSwitchComponentEnabled>("MultiSwitchComponentEnabled");
    types.Add<MultiSwitchCanvasGroup>("MultiSwitchCanvasGroup");
    types.Add<MultiSwitchButtonInteractable>("MultiSwitchButtonInteractable");
    types.Add<MultiSwitchButtonNotInteractable>("MultiSwitchButtonNotInteractable");
    types.Add<MultiSwitchCanvasGroupAlpha>("MultiSwitchCanvasGroupAlpha");
    types.Add<MultiSwitchAnchoredPosition>("MultiSwitchAnchoredPosition");
    types.Add<MultiSwitchOffsetMin>("MultiSwitchOffsetMin");
    types.Add<MultiSwitchOffsetMax>("MultiSwitchOffsetMax");
    types.Add<MultiSwitchPivot>("MultiSwitchPivot");
    types.Add<MultiSwitchAnchorPoint>("MultiSwitchAnchorPoint");
    types.Add<MultiSwitchRectTransformDimensions>("MultiSwitchRectTransformDimensions");
    types.Add<MultiSwitchLocalPosition>("MultiSwitchLocalPosition");
    types.Add<MultiSwitchWorldPosition>("MultiSwitchWorldPosition");
    types.Add<MultiSwitchScale>("MultiSwitchScale");
    types.Add<MultiSwitchParentScrollParentSnap>("MultiSwitchParentScrollParentSnap");
    types.Add<MultiSwitchColor>("MultiSwitchColor");
    types.Add<MultiSwitchSprite>("MultiSwitchSprite");
    types.Add<MultiSwitchSpriteRenderedSprite>("MultiSwitchSpriteRenderedSprite");
    types.Add<MultiSwitchSpriteRendererColor>("MultiSwitchSpriteRendererColor");
    types.Add<MultiSwitchTrailColor>("MultiSwitchTrailColor");
    types.Add<MultiSwitchParticleColorOverLifeTime>("MultiSwitchParticleColorOverLifeTime");
    types.Add<MultiSwitchParticleStartColor>("MultiSwitchParticleStartColor");
    types.Add<MultiSwitchParticleStartColorRandomBetweenTwoColors>(
        "MultiSwitchParticleStartColorRandomBetweenTwoColors");
    types.Add<MultiSwitchColorMultipleGraphics>("MultiSwitchColorMultipleGraphics");
    types.Add<MultiSwitchSpriteRenderersEnabled>("MultiSwitchSpriteRenderersEnabled");
    types.Add<MultiSwitchAnimatorInt>("MultiSwitchAnimatorInt");
    types.Add<MultiSwitchBroadcast>("MultiSwitchBroadcast");
    types.Add<MultiSwitchPlatformBroadcast>("MultiSwitchPlatformBroadcast");
    types.Add<MultiSwitchAnimatorBool>("MultiSwitchAnimatorBool");
    types.Add<MultiSwitchText>("MultiSwitchText");

    types.AddAsset<GeneralSettings>("GeneralSettings");
}

}  // namespace framework
