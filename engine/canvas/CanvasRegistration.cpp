/*
 * Adds the canvas components to the registry that the caller passes in, grouped by purpose, and
 * keeps no state of its own. The includes supply the full definition of each type named in the
 * lists.
 */
#include "engine/canvas/CanvasRegistration.h"

#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasHits.h"
#include "engine/canvas/ClipRect.h"
#include "engine/canvas/ContentFitter.h"
#include "engine/canvas/GridGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/SideScroll.h"
#include "engine/canvas/StackGroup.h"
#include "engine/canvas/Toggle.h"
#include "engine/canvas/ToggleGroup.h"
#include "engine/canvas/WorldRoot.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

// A new canvas component needs its header above and its name in one of these lists to be
// registered here.
void RegisterCanvas(TypeRegistry& types) {
    types.Add<Canvas, CanvasHits, CanvasGroup, ClipRect, Mask, WorldRoot>();

    types.Add<Image, RawImage, Label>();

    types.Add<HorizontalGroup, VerticalGroup, GridGroup, LayoutElement, ContentFitter, AspectFitter>();

    types.Add<Button, Toggle, ToggleGroup, ScrollRect, SideScroll, InputField>();
}

}  // namespace engine
