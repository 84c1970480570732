#pragma once

// Headers that many of the client's source files include. Changing one of them recompiles the whole client.

#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "cmake/Precompiled.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
